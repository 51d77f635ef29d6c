/*
 * Places the recipe cards on an arc, shows the chosen recipe and shows the running craft. The
 * panels get finished params, which Initialize hands on to the widgets. The panel of the chosen
 * recipe also listens to the stock from Initialize until CleanUp, because the number of free
 * workers can change while it is open. The panel of the running craft decides whether the yield
 * needs its own icons, and can narrow the player's touches to two buttons for a tutorial.
 */
#include "ui/facilities/building/craft/craft_sub_panels.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_color_extension.h"
#include "tutorial/tutorial_manager.h"
#include "ui/facilities/building/craft/craft_pointers.h"
#include "ui/facilities/building/craft/craft_side_bar_item.h"
#include "ui/framework/effects/tween_helper.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "units/unit_base.h"

// ---- the cards

void UnitInteractionV3CraftChoosePanel::Describe(Fields<UnitInteractionV3CraftChoosePanel>& f) {
    using P = UnitInteractionV3CraftChoosePanel;
    f("startAngle", &P::_startAngle);
    f("endAngle", &P::_endAngle);
    f("arrowRotate", &P::_arrowRotate);
    f("arrow", &P::_arrow);
    f("arrowCenter", &P::_arrowCenter);
    f("radiusPoint", &P::_radiusPoint);
    f("cards", &P::_cards);
}

// Needs at least one card: the arc is divided by their number, and the first card's height stands
// for that of the others.
void UnitInteractionV3CraftChoosePanel::PlaceElementsByArc(std::span<const Ref<CraftSideBarItem>> cards) const {
    const Vec2 centre = _arrowCenter->WorldPosition();
    const float radius = glm::distance(centre, _radiusPoint->WorldPosition());
    // Divides by the number of cards, not by the gaps between them, so the last card stops one
    // step before the end angle. With 0 to 90 degrees and three cards, the step is 30 and the
    // cards stand at 0, 30 and 60.
    const float step = glm::radians((_endAngle - _startAngle) / float(cards.size()));
    // Makes the recipe cards smaller when there are many, or they would overlap.
    const float room = 2 * glm::length(_radiusPoint->Get<RectTransform>()->AnchoredPosition()) * std::sin(step / 2);
    // The room is the straight distance between two neighbours on the arc, in layout units like
    // the card's height, whereas the radius above is in world units. With a radius of 200 and a
    // step of 30 degrees it is 2 * 200 * sin(15) = about 104, so cards 120 high shrink to about
    // 0.86. The cap of 1 keeps a few cards from growing.
    _cards->SetScale(std::min(1.0f, room / cards.front()->Get<RectTransform>()->Size().y));
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const float angle = glm::radians(_startAngle) + float(i) * step;
        // Sine goes to x and cosine to y, since the angles count from the top: 0 degrees is
        // straight above the centre and 90 is to its right.
        cards[i]->GetObject().SetWorldPosition(centre + radius * Vec2(std::sin(angle), std::cos(angle)));
        cards[i]->GetObject().SetFirst();  // the card's amount lies on the next card
    }
}

// Switches the object of the arrow's rotation, while ShowArrow switches the arrow itself, so a
// locked recipe and a camera still on its way are handled apart. The rotation is updated for a
// locked card too.
void UnitInteractionV3CraftChoosePanel::SetTarget(const CraftSideBarItem& card) const {
    _arrowRotate->GetObject().SetActive(!card.IsLocked());
    _arrowRotate->UpdateRotation(card.GetObject());
}

// ---- the chosen recipe

void UnitInteractionV3CraftInfoPanel::Describe(Fields<UnitInteractionV3CraftInfoPanel>& f) {
    using P = UnitInteractionV3CraftInfoPanel;
    f("title", &P::_title);
    f("income", &P::_income);
    f("costPanel", &P::_costPanel);
    f("technoIcon", &P::_technoResources);
    f("technoCount", &P::_technoResourcesText);
    f("time", &P::_time);
    f("lock", &P::_lock);
    f("gradientImage", &P::_gradientImage);
    f("normalGradient", &P::_normalGradient);
    f("lockedGradient", &P::_lockedGradient);
}

void UnitInteractionV3CraftInfoPanel::Initialize(const Params& params) {
    _title->SetText(params.Title);
    _income->InitialInitialize({PointerHelper::LoadLocale("flash:1493974923932")});
    _income->Initialize(params.IncomeParams);
    _costPanel->InitialInitialize({PointerHelper::LoadLocale("flash:1493975021476")});
    _costPanel->Initialize(params.CostParams);
    _time->SetText(params.TimeParams.InitText);
    SetPanelGrayColor(params.IsLocked);

    // Must be set before UpdateTechnoResources, which compares the free workers with it.
    _requiredTechno = params.RequiredTechno;
    _technoResources->SetSprite(IconHelper::LoadIcon(StockManager::Workers));
    UpdateTechnoResources();
    // Recolours the number when workers become free or busy while the panel is open. The handler
    // uses this panel, so CleanUp has to end the subscription.
    _subscription.Begin(*this, [this](int sid) {
        if (sid == StockManager::Workers) UpdateTechnoResources();
    });
}

void UnitInteractionV3CraftInfoPanel::UpdateTechnoResources() {
    using namespace StringColorExtension;
    // A tutorial can stage the number of workers; the colour then follows that number and not the
    // real stock.
    const int free = TutorialManager::AreWorkersStaged() ? TutorialManager::StagedWorkers
                                                         : StockManager::Data().Count(StockManager::Workers);
    // The text is always the number required, and only its colour tells whether it can be met:
    // with 3 required, 2 free workers make it red and 3 make it green.
    _technoResourcesText->SetText(
        (free < _requiredTechno ? ToRedPrice : ToGreenPrice)(std::to_string(_requiredTechno)));
}

void UnitInteractionV3CraftInfoPanel::SetPanelGrayColor(bool isGray) {
    _lock->SetActive(isGray);
    _gradientImage->SetColor(isGray ? _lockedGradient : _normalGradient);
}

void UnitInteractionV3CraftInfoPanel::NotEnoughTechnoAnimation() {
    // Ends a warning that is still playing, so that quick repeated taps do not leave two sequences
    // moving the same icon.
    _notEnough.Complete();
    _notEnough = TweenHelper::IconUnavailableSequence(_technoResources->GetObject().Parent(), *_technoResources);
}

void UnitInteractionV3CraftInfoPanel::CleanUp() {
    _notEnough.Complete();
    _subscription.End();
    _income->CleanUp();
    _costPanel->CleanUp();
}

// ---- the running craft

void UnitInteractionV3CraftProcessPanel::Describe(Fields<UnitInteractionV3CraftProcessPanel>& f) {
    using P = UnitInteractionV3CraftProcessPanel;
    f("income", &P::_income);
    f("craftIcon", &P::_craftIcon);
    f("timePanel", &P::_timePanel);
    f("boostButton", &P::_boostButton);
    f("closeButton", &P::_closeButton);
}

// Needs at least one item in the income, since the first one is compared with the craft's picture.
// If both have the same Sid, the amount is written on the picture and the income panel gets no
// value; otherwise the amount is hidden and the income panel shows the yield.
void UnitInteractionV3CraftProcessPanel::Initialize(const Params& params) {
    // When the picture of a craft does not show what the craft yields, the yield is shown beside it.
    const bool isShownAsItself = params.CraftParams.Sid == params.IncomeParams.Items.front().Sid;
    _income->Initialize(isShownAsItself ? std::nullopt : std::optional(params.IncomeParams));
    _craftIcon->Initialize(params.CraftParams);
    _craftIcon->AmountMesh()->GetObject().SetActive(isShownAsItself);
    _timePanel->Initialize(params.TimeParams);
}

void UnitInteractionV3CraftProcessPanel::CleanUp() {
    _timePanel->CleanUp();
    _craftIcon->CleanUp();
    _income->CleanUp();
}

// IsNeedSetHelpArrow must be set before this call, because the highlighting at the end reads it.
void UnitInteractionV3CraftProcessPanel::SetTutorialState(const BuildingTutorialParams& params) const {
    UISystem::UiRaycastBlocker().UiBlockAllExcept(params.IsNeedRealClick, params.Callback,
                                                  RaycastBlocker::BlockMode::UiMode, {_boostButton, _closeButton});
    HighlightButton();
}
