#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "ui/framework/lists/item_pool.h"

/// Shows what the town hall's next level unlocks: a notice in the upgrade panel, and the list of buildings that it
/// opens.

class CanvasGroup;
class Image;
class Label;
class RectTransform;
class ScrollView;
class Sprite;

struct UnlockedUnitParams {
    Ref<const ::Sprite> Sprite;
    std::string Title;
    int Sid = 0;
};

class UnlockedUnit : public Component {
public:
    void Initialize(const UnlockedUnitParams& params);
    static void Describe(Fields<UnlockedUnit>& f);

private:
    Ref<Image> _image;
    Ref<Label> _title;
};

/// The list of buildings that the town hall's next level unlocks. It slides up over the whole window.
class UnlockNewUnitsPanel : public Component {
public:
    struct Params {
        std::vector<UnlockedUnitParams> UnlockedUnits;
    };
    /// Shows the list of unlocked buildings, unless it is empty.
    void Initialize(const Params& params);
    void HideAnimation();
    void CleanUp();
    static void Describe(Fields<UnlockNewUnitsPanel>& f);

private:
    void ShowAnimation();

    Ref<CanvasGroup> _backgroundUiBlur;
    Ref<Object> _arrowButton;
    Ref<RectTransform> _scrollUnitsRectTransform;
    Ref<ScrollView> _scrollRect;
    ItemPool<UnlockedUnit> _newUnits;
    float _showPosition = 200, _hidePosition = -300, _animTime = 1;
    Sequence _sequence;
    bool _isHidding = false;
};

/// The notice that the town hall's next level unlocks buildings or a zone of land.
class UnlockedInfrastructurePanel : public Component {
public:
    static constexpr int NoZone = -1;
    struct Params {
        std::string Description;
        int TerritorySid = NoZone;
        Ref<const Sprite> Image;
        std::vector<UnlockedUnitParams> UnlockUnits;
    };
    void Initialize(const std::optional<Params>& params);
    void CleanUp() { _overlay->CleanUp(); }
    /// Leads the player to the zone of land that the town hall's next level unlocks, and closes the window.
    void OnFindButtonClick();
    void OnInfoButtonClick() { _overlay->Initialize({_newUnits}); }
    static void Describe(Fields<UnlockedInfrastructurePanel>& f);

private:
    Ref<Label> _description;
    Ref<Image> _image;
    Ref<Object> _unlockUnitsDescriptionPanel, _searchButton;
    Ref<UnlockNewUnitsPanel> _overlay;
    std::vector<UnlockedUnitParams> _newUnits;
    int _zoneSid = NoZone;
};

/// Says why something in a building's window is locked, with a button that leads the player to what unlocks it.
class LockedReasonPanel : public Component {
public:
    struct Params {
        std::function<void()> OnSearch;
    };
    void Initialize(const std::optional<Params>& params);
    void OnSearchButtonAction();
    static void Describe(Fields<LockedReasonPanel>& f);

private:
    std::function<void()> _onSearchButtonAction;
};
