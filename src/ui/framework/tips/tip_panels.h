#pragma once
#include "content/addressables/addressable_manager.h"
#include "ui/framework/fields/income_panels.h"
#include "ui/framework/tips/floating_tip.h"

/// The two tips that `TipHandler` shows under a held finger, and their parts.

/// Shows how much of a material the player has: "x15/200".
class CountPanel : public Component {
public:
    struct Params {
        std::string Count;
        Ref<const ::Sprite> Sprite;
    };
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<CountPanel>& f);

private:
    Ref<Image> _icon;
    Ref<Label> _count;
};

/// Shows an avatar, frame or banner as the profile would show it.
class CustomProfileTipPreview : public Component {
public:
    struct Params {
        std::string Avatar, Frame, Banner;  // names of sprites, empty for none
    };
    Routine LoadDependency();
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<CustomProfileTipPreview>& f);

private:
    Ref<Image> _avatar, _banner, _frame;
    AssetReference _avatarsReference, _bannersReference, _framesReference;
    Ref<const Atlas> _avatars, _banners, _frames;
};

/// A tip that explains a material, a kind of building, or an avatar, banner or frame of the profile.
class TipPanelV2 : public FloatingTip {
public:
    struct Params {
        std::string Title, Description;
        std::optional<CountPanel::Params> CountPanelParams;
        std::optional<IncomePanel::Params> IncomePanelParams;
        std::optional<CustomProfileTipPreview::Params> CustomProfileTipPreviewParams;
    };
    Routine LoadDependency() { return _customProfileTip->LoadDependency(); }
    /// Shows at `source` the tip for the material, building or other thing with this sid. For an icon of the main
    /// screen (`isInterface`) the tip has only words, and hangs below it.
    void Initialize(int sid, bool isInterface, RectTransform& source);
    static void Describe(Fields<TipPanelV2>& f);

protected:
    void SetPosition(const Rect& target) override;

private:
    Ref<Label> _title, _description;
    Ref<CountPanel> _countPanel;
    Ref<IncomePanel> _incomePanel;
    Ref<CustomProfileTipPreview> _customProfileTip;
    Ref<RectTransform> _arrowTop, _arrowLeft, _arrowRight;
    bool _isInterface = false;
};

/// A tip with a recipe's ingredients, and how long the recipe takes.
class TipPanelRecipeV1 : public FloatingTip {
public:
    void Initialize(int recipeId, RectTransform& source);
    static void Describe(Fields<TipPanelRecipeV1>& f);

protected:
    void SetPosition(const Rect& target) override { PlaceBeside(target, 0, *_leftArrow, *_rightArrow); }

private:
    Ref<Label> _title, _techno, _time;
    Ref<RectTransform> _technoLine, _leftArrow, _rightArrow;
    Ref<CostFieldPanel> _costFieldPanel;
};
