/*
 * Lays out one card for each recipe of a building, keeps track of the selected one and plays the
 * change to the running state. Initialize fills the cards from the service, and SelectElement
 * passes the chosen card to the craft panel and deselects the other tabs. When the service reports
 * a start, OnStartCallback updates the panel, then slides the cards together and sends the
 * recipe's icon to the middle of the screen. The selected card is shared by these steps, so it has
 * to stay set until both motions are built.
 */
#include "legacy/unit_interaction_v2/craft_side_bar.h"

#include <algorithm>

#include "engine/motion/motion.h"
#include "engine/ui/layout.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_system.h"

namespace {

constexpr float CardHeight = 150;

void SetBarHeight(CraftSideBar& bar, float height) {
    bar.Get<LayoutElement>()->SetPreferred({-1, height});
}

}  // namespace

void CraftSideBar::Describe(Fields<CraftSideBar>& f) {
    f("pointer", &CraftSideBar::_pointer);
    f("panel", &CraftSideBar::_craftPanel);
    f("cards", &CraftSideBar::_elements);
    f("flyingIcon", &CraftSideBar::_craftIcon);
    f("flightEase", &CraftSideBar::_iconFlyEase);
    f.Event("start", &CraftSideBar::_startEvent);
    f.Event("select", &CraftSideBar::_selectEvent);
}

void CraftSideBar::SupplyExternalDependency(BuildingService::Host host) {
    Service.SupplyExternalDependency(std::move(host));
    Service.OnStartCraft = [this] { OnStartCallback(); };
}

// ---- the cards

void CraftSideBar::Initialize(bool isActivePanel, int craftFormulaId) {
    // The service must already have its unit, since the parameters are read from it. Without
    // parameters the whole bar is switched off and the old cards are left as they are.
    const auto params = UnitInteractionV2CraftService::GetParams(Service);
    if (!params) return SetActive(false);
    _elements.ReturnAll();
    for (const RecipeCardParams& recipe : params->Elements) {
        CraftSideBarItem& card = _elements.Take(recipe.FormulaId);
        card.GetObject().Name = fmt::format("recipe{}", recipe.FormulaId);
        card.InitializeByDefault([this, &card] { SelectElement(card); });
        card.Initialize(recipe);
        card.Icon().SetAlpha(recipe.IsLocked ? 0.5f : 1);
    }
    const bool isCollapsed = params->ActiveCraftRecipeIndex != UnitInteractionV3CraftService::NoCard;
    // The poses come before the pointer, which is placed at the y that the first card receives
    // here.
    SetUpPoses(isCollapsed);
    SetUpInteractable(isCollapsed);
    const auto cards = _elements.InUse();
    // An index below 0 is raised to 0, so the topmost card is the fallback when no recipe runs or
    // the wanted one is not found.
    const Ref<CraftSideBarItem> first = cards[std::size_t(std::max(0, params->ActiveCraftRecipeIndex))];
    SetUpAlpha(isCollapsed ? first : Ref<CraftSideBarItem>());
    _pointer->PlaceAt(RectTransform::Of(cards.front()->GetObject())->AnchoredPosition().y);
    if (!isActivePanel) return;
    const auto wanted = std::ranges::find(cards, craftFormulaId, [](const auto& card) { return card->FormulaId(); });
    // While one recipe is in work, no other can be selected.
    (isCollapsed || wanted == cards.end() ? first : *wanted)->SelectButtonAction();
}

// Centres the column on y = 0. Three cards give a height of 450 and the positions 150, 0 and -150;
// collapsed, the height is 150 and all cards lie on top of each other at 0.
void CraftSideBar::SetUpPoses(bool isCollapsed) {
    const auto cards = _elements.InUse();
    const float height = isCollapsed ? CardHeight : float(cards.size()) * CardHeight;
    for (std::size_t i = 0; i < cards.size(); ++i)
        RectTransform::Of(cards[i]->GetObject())
            ->SetAnchoredPosition({0, isCollapsed ? 0 : (height - CardHeight) / 2 - CardHeight * float(i)});
    SetBarHeight(*this, height);
}

void CraftSideBar::SetUpInteractable(bool isCollapsed) {
    for (const Ref<CraftSideBarItem>& card : _elements.InUse()) card->Get<CanvasGroup>()->IsInteractable = !isCollapsed;
}

void CraftSideBar::SetUpAlpha(const Ref<CraftSideBarItem>& only) {
    for (const Ref<CraftSideBarItem>& card : _elements.InUse())
        card->Get<CanvasGroup>()->SetAlpha(only && card != only ? 0 : 1);
}

void CraftSideBar::SelectElement(CraftSideBarItem& card) {
    // A second tap on the selected card changes nothing. Cards are pooled, so _currentElement must
    // be cleared before a refill, or the same card taken for another building would be ignored
    // here.
    if (_currentElement.Get() == &card) return;
    _currentElement = &card;
    // The other tabs are deselected, but not this one, so the card stored just above stays
    // selected.
    DeselectAllExceptMe(*this);
    card.PunchScale();
    _selectEvent.Raise();
    _pointer->AnchorPosX(RectTransform::Of(card.GetObject())->AnchoredPosition().y);
    _craftPanel->Initialize(card);
}

void CraftSideBar::Deselect() {
    _craftPanel->CleanUp();
    _currentElement = nullptr;
    _pointer->CleanUp();
}

void CraftSideBar::CleanUp() {
    Service.SetUnitBase(nullptr);
    // Both motions work on the cards, the bar or the icon, so they are stopped before those are
    // reset.
    _collapseSequence.Kill();
    _flight.Kill();
    _craftIcon->GetObject().SetActive(false);
    for (const Ref<CraftSideBarItem>& card : _elements.InUse()) card->CleanUp();
    Deselect();
}

// ---- a recipe begins

void CraftSideBar::OnStartCallback() {
    const auto params = UnitInteractionV2CraftService::GetParams(Service);
    // If no recipe is in work after the start, there is nothing to collapse onto, and the service
    // is told to complete instead.
    if (!params || params->ActiveCraftRecipeIndex == UnitInteractionV3CraftService::NoCard) return Service.OnComplete();
    _craftPanel->Reinitialize(params->Elements[std::size_t(params->ActiveCraftRecipeIndex)].Recipe);
    Collapse();
    _startEvent.Raise();
    // Cleared last, because Collapse returns early without it and FlyIcon takes the start position
    // and sprite from it.
    _currentElement = nullptr;
}

// After a pause of 0.3 s the cards, the pointer and the bar's height move until 1.1 s, while the
// other cards are already invisible at 0.75 s. The end matches what SetUpPoses and SetUpAlpha set
// for a running recipe, so reopening the window shows the same picture.
void CraftSideBar::Collapse() {
    constexpr float Pause = 0.3f, SlideTime = 0.8f, FadeTime = 0.45f;
    if (!_currentElement) return;
    SetUpInteractable(true);
    // Moves the chosen card behind its siblings in order, so that it is drawn over them as they
    // slide together.
    _currentElement->GetObject().SetLast();
    _collapseSequence.Kill();
    _collapseSequence =
        Sequence().Wait(Pause).CallAt(Pause, [this] { _pointer->AnchorPosX(0, SlideTime, Ease::InOutCubic); });
    const auto insert = [&](Tween tween) { _collapseSequence.Insert(Pause, std::move(tween)); };
    for (const Ref<CraftSideBarItem>& card : _elements.InUse()) {
        insert(MoveAnchoredTo(card, OnlyY(0), SlideTime).Ease(Ease::InOutCubic));
        if (card != _currentElement) insert(FadeTo(card->Get<CanvasGroup>(), 0, FadeTime));
    }
    insert(Change<float>(
               this, [this] { return Get<LayoutElement>()->Preferred().y; },
               [this](float height) { SetBarHeight(*this, height); }, CardHeight, SlideTime)
               .Ease(Ease::InOutCubic));
    _flight.Kill();
    _flight = FlyIcon().Delay(Pause);
}

Sequence CraftSideBar::FlyIcon() {
    constexpr float CraftIconJumpTime = 0.8f, CraftIconMoveTime = 0.2f;
    const Vec2 start = _currentElement->GetObject().WorldPosition();
    const Vec2 end = UiHelper::GetCenterOfScreenUiInWorldCoordinates(), way = end - start;
    // The lift is 40% of the height between the viewport's lower edge and its centre. With the
    // centre at (0, 0), the edge at y = -5 and a start at (-4, -1), the lift is 2 and the path
    // runs through (-2.8, 1.3) and (-1.2, 1.7) to (0, 0).
    const Vec2 lift{0, 0.4f * (end.y - UISystem::UiCamera().ViewportToWorld({0.5f, 0}).y)};
    const Vec2 points[] = {start + 0.3f * way + lift, start + 0.7f * way + lift, end};

    Object& icon = _craftIcon->GetObject();
    _craftIcon->SetSprite(_currentElement->Icon().Sprite());
    // The last flight ended with alpha 0 and scale 0.1, so both are reset before the icon is used
    // again.
    _craftIcon->SetAlpha(1);
    icon.SetWorldPosition(start);
    icon.SetScale({1, 1});
    icon.SetLast();
    icon.SetActive(true);
    return Sequence()
        .Append(MoveWorldAlong(icon, points, CraftIconJumpTime).Ease(_iconFlyEase))
        .Join(ScaleTo(icon, 0.7f, CraftIconJumpTime))
        .Append(FadeTo(_craftIcon, 0, CraftIconMoveTime))
        .Join(ScaleTo(icon, 0.1f, CraftIconMoveTime));
}

// ---- guidance

void CraftSideBar::HighlightCraftPanelButton(const UnitInteractionParams::Search& search) {
    _craftPanel->HighlightButton(search.IsNeedSetHelpArrow);
}

void CraftSideBar::SetTutorialState(const BuildingTutorialParams& params) {
    if (GetObject().IsActive()) _craftPanel->SetTutorialState(params);
}
