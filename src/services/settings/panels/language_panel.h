#pragma once
#include <functional>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "gamedata/texts/language.h"

class Atlas;

/// Nine flags over the settings; a tap on one changes the game's language at once.
class LanguagePanel : public Component {
public:
    /// Returns the number of a language's flag in the panel, from 0; also 0 for a language without a flag.
    static int GetIndexByLang(SystemLanguage language);
    static SystemLanguage GetLangByIndex(int langIndex);

    /// Prepares the panel once. `refreshMainPanel` is called after each change of the language.
    void InitialInitialize(std::function<void()> refreshMainPanel);
    void LoadDependency(const Atlas& flagAtlas);
    void Initialize();
    void CleanUp();
    const Sprite* CurrentFlag() const;

    static void Describe(Fields<LanguagePanel>& f);

private:
    void ChangeLanguage(int indexLang);
    void ShowIcon(Object& icon);
    void HideIcon(Object& icon);

    Ref<Image> _subFadeBackground;
    Ref<Object> _content;
    std::vector<Ref<Object>> _cards;  // by index, each with its "flag" and its "mark"
    std::function<void()> _refreshMainPanel;
    Sequence _sequencePanel, _sequenceShow, _sequenceHide;
};
