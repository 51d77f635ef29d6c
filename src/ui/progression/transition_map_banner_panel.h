#pragma once
#include <functional>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "gamedata/world_name.h"

class IconFieldWithMaterials;
enum class TutorialMapState;

/// The banner over the travel map for the chosen world: to go there, to buy it, or to tell the level that opens it.
class TransitionMapBannerPanel : public Component {
public:
    struct Params {
        ::WorldName WorldName = ::WorldName::Undefined;
        OrderedMap<int, int> CostParams{};
        int OpenLevel = 0;  // 0 when the player has reached it
        const Sprite* BannerSprite = nullptr;
    };

    /// Works out what keeps the player from a world: the level or the price that opens it.
    static Params ParamsOf(::WorldName world);
    void ShowPanel(const Params& params);
    void HidePanel();
    void OnGoToWorld();
    void OnBuyWorld();
    void SetTutorialState(TutorialMapState state, std::function<void()> nextStep);

    static void Describe(Fields<TransitionMapBannerPanel>& f);

private:
    void Fill(const Params& params);
    void ShowCosts(const OrderedMap<int, int>& costs);
    void SlideTo(float y);

    Ref<RectTransform> _mapBannerPanel, _mainPanel;  // the banner without and with the costs
    Ref<Object> _costPanel, _hideBannerPanelButton, _goButton, _buyButton, _openLevel;
    Ref<Label> _worldNameText, _openLevelText;
    Ref<Image> _bannerImage;
    std::vector<Ref<IconFieldWithMaterials>> _icons;

    Sequence _moveSeq;
    WorldName _worldName = WorldName::Undefined;  // `Undefined` while the banner is hidden
};
