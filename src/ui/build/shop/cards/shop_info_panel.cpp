/*
 * Fills the shop's information panel from optional params. Initialize hides the panel when there
 * are none; otherwise it sets the texts, hands the nested income, cost and lock params to the
 * sub-panels, and applies the style of the view type. The panel doesn't place itself: its owner
 * does that, and then chooses the arrow.
 */
#include "ui/build/shop/cards/shop_info_panel.h"

#include <algorithm>

#include "ui/framework/fields/slots.h"

void LockedPanelV2::Describe(Fields<LockedPanelV2>& f) {
    f("levels", &LockedPanelV2::_levels);
    f("infrastructure", &LockedPanelV2::_infrastructure);
}

// Both parts are optional in turn, so an item may wait for levels, for a building, or for both.
void LockedPanelV2::Initialize(const std::optional<Params>& params) {
    GetObject().SetActive(params.has_value());
    if (!params) return;
    _levels->Initialize(params->LockedByLevelParams);
    _infrastructure->Initialize(params->InfrastructureRequirementsParams);
}

void ShopInfoPanelV2::Style::Describe(Fields<Style>& f) {
    f("viewType", &Style::ViewType);
    f("back", &Style::Back);
    f("arrow", &Style::Arrow);
    f("titleBackColor", &Style::TitleBackColor);
    f("subtitleColor", &Style::SubtitleTextColor);
}

void ShopInfoPanelV2::Describe(Fields<ShopInfoPanelV2>& f) {
    using P = ShopInfoPanelV2;
    f("title", &P::_title);
    f("promise", &P::_promise);
    f("buildingTime", &P::_buildingTime);
    f("dearer", &P::_dearer);
    f("income", &P::_incomePanel);
    f("cost", &P::_costPanel);
    f("locked", &P::_lockedPanel);
    f("subtitles", &P::_subtitles);
    f("back", &P::_back);
    f("titleBack", &P::_titleBack);
    f("arrows", &P::_arrows);
    f("styles", &P::_styles);
}

void ShopInfoPanelV2::InitialInitialize(const ParamsByDefault& params) {
    _incomePanel->InitialInitialize(params.IncomePanelParams);
    _costPanel->InitialInitialize(params.CostParams);
    _lockedPanel->InitialInitialize(params.LockedParams);
}

void ShopInfoPanelV2::Initialize(const std::optional<Params>& params) {
    GetObject().SetActive(params.has_value());
    if (!params) return;
    _title->SetText(params->Title);
    // An empty text leaves the label unset, so a label that isn't shown may still hold the text of
    // an earlier item.
    if (ShowIfAny(*_promise, !params->Promise.empty())) _promise->SetText(params->Promise);
    if (ShowIfAny(*_buildingTime, !params->BuildingTime.empty())) _buildingTime->SetText(params->BuildingTime);
    _dearer->GetObject().SetActive(params->GetsDearer);
    _incomePanel->Initialize(params->IncomePanelParams);
    _costPanel->Initialize(params->CostParams);
    _lockedPanel->Initialize(params->LockedParams);
    ApplyStyle(params->ViewType);
}

// A view type without an entry in the styles keeps the look of the item shown before; of two
// entries with the same type, the first counts.
void ShopInfoPanelV2::ApplyStyle(ShopViewType viewType) {
    const auto style = std::ranges::find(_styles, viewType, &Style::ViewType);
    if (style == _styles.end()) return;
    _back->SetSprite(style->Back);
    _titleBack->SetColor(style->TitleBackColor);
    for (const auto& arrow : _arrows) arrow->SetSprite(style->Arrow);
    for (const auto& subtitle : _subtitles) subtitle->SetColor(style->SubtitleTextColor);
}

void ShopInfoPanelV2::SetArrowAlignment(ArrowAlignment alignment) {
    // The enum's value is the index, so the arrows must be listed as left, right, bottom, top:
    // Bottom is 2 and shows the third arrow alone.
    for (std::size_t i = 0; i < _arrows.size(); ++i) _arrows[i]->GetObject().SetActive(i == std::size_t(alignment));
}
