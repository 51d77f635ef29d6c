#pragma once
#include <string>

#include "engine/motion/sequence.h"
#include "foundation/pool/pool_objects_manager.h"

class SpriteRenderer;
class TextRenderer;

/// A few words with a material's icon that rise from a place in the city and fade. `RewardService` shows them.
class PopUpTextBase : public Component, public IPoolObject {
public:
    /// Lets the text rise from a place in the city, with the icon of the material `sid`, or none for 0.
    void StartAnimation(Vec2 position, int sid, const std::string& text);

    void InitialInitialize() override;
    void Initialize() override;
    void DestroyObject() override;
    static void Describe(Fields<PopUpTextBase>& f);

private:
    Ref<TextRenderer> _text;
    Ref<SpriteRenderer> _icon;
    float _iconSize = 1;
    Sequence _sequence;
};

// Texts of gains and of losses have a class each, since the pool keeps its objects by class.
class IncomePopUpText : public PopUpTextBase {
public:
    static void Describe(Fields<IncomePopUpText>& f) { f.Base<PopUpTextBase>(); }
};
class ExpensePopUpText : public PopUpTextBase {
public:
    static void Describe(Fields<ExpensePopUpText>& f) { f.Base<PopUpTextBase>(); }
};
