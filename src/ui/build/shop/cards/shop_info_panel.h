#pragma once
#include <optional>
#include <string>
#include <vector>

#include "ui/build/shop/cards/shop_card.h"
#include "ui/framework/fields/income_panels.h"
#include "ui/framework/fields/infrastructure_requirements_panel.h"

/// What a locked item of the shop waits for: levels, and another building.
class LockedPanelV2 : public Component {
public:
    struct ParamsByDefault {
        IconFieldPanel::ParamsByDefault LockedByLevelParams;
    };
    struct Params {
        std::optional<IconFieldPanel::Params> LockedByLevelParams;
        std::optional<InfrastructureRequirementsPanel::Params> InfrastructureRequirementsParams;
    };
    void InitialInitialize(const ParamsByDefault& params) { _levels->InitialInitialize(params.LockedByLevelParams); }
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<LockedPanelV2>& f);

private:
    Ref<IconFieldPanel> _levels;
    Ref<InfrastructureRequirementsPanel> _infrastructure;
};

/// The panel that tells more about an item of the shop ("parts/shop/info"): what the item yields, and what it costs or
/// what locks it.
class ShopInfoPanelV2 : public Component {
public:
    /// The edge of the panel whose arrow points at the item's card.
    enum class ArrowAlignment { Left, Right, Bottom, Top };
    struct Style {
        ShopViewType ViewType{};
        std::string Back, Arrow;
        Color TitleBackColor, SubtitleTextColor;
        static void Describe(Fields<Style>& f);
    };
    struct ParamsByDefault {
        IncomePanel::ParamsByDefault IncomePanelParams;
        IconFieldPanel::ParamsByDefault CostParams;
        LockedPanelV2::ParamsByDefault LockedParams;
    };
    struct Params {
        int Sid = 0;
        std::string Title;
        std::string Promise{};  // what the item brings, where that takes words
        std::string BuildingTime{};
        bool GetsDearer = false;  // true when the next one of this item costs more
        ShopViewType ViewType{};
        std::optional<IncomePanel::Params> IncomePanelParams;
        std::optional<IconFieldPanel::Params> CostParams;
        std::optional<LockedPanelV2::Params> LockedParams;
    };

    void InitialInitialize(const ParamsByDefault& params);
    /// Fills the panel, or hides it when there are no `params`.
    void Initialize(const std::optional<Params>& params);
    void SetArrowAlignment(ArrowAlignment alignment);

    static void Describe(Fields<ShopInfoPanelV2>& f);

private:
    void ApplyStyle(ShopViewType viewType);

    Ref<Label> _title, _promise, _buildingTime, _dearer;
    Ref<IncomePanel> _incomePanel;
    Ref<IconFieldPanel> _costPanel;
    Ref<LockedPanelV2> _lockedPanel;
    std::vector<Ref<Label>> _subtitles;
    Ref<Image> _back, _titleBack;
    std::vector<Ref<Image>> _arrows;  // by `ArrowAlignment`
    std::vector<Style> _styles;
};
