#include "ui/main/collect/collection_confirmation_panel.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <utility>

#include "engine/core/clock.h"
#include "foundation/lookups/texts.h"
#include "interaction/interaction_system.h"
#include "interaction/rearranging.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/framework/windows/second_taps.h"
#include "ui/framework/windows/window_manager.h"
#include "units/actions/unit_action_base.h"
#include "units/unit_base.h"

namespace {

constexpr float Corner = 60;  // length of the bubble's corners, where its tail cannot be

/// Where on an edge of the bubble its tail is, from 0 to 1: in the middle, unless one side lacks the room.
float TailPlace(float length, float roomBefore, float roomBehind) {
    const float before = std::max(std::min(length / 2, roomBefore), length - roomBehind);
    return std::max(Corner, std::min(before, length - Corner)) / length;
}

}  // namespace

void CollectionConfirmationPanel::Describe(Fields<CollectionConfirmationPanel>& f) {
    using P = CollectionConfirmationPanel;
    f("panel", &P::_panel);
    f("root", &P::_rootRect);
    f("tail", &P::_tail);
    f("title", &P::_name);
    f("details", &P::_details);
    f("cost", &P::_cost);
    f("income", &P::_income);
    f("debugText", &P::_debugTextField);
    f.Method("ButtonAction", &P::ButtonAction);
}

void CollectionConfirmationPanel::Initialize(UnitBase& unit) {
    const CollectionConfirmationService::Params params = Open(unit, false);
    _cost->InitialInitialize(CollectionConfirmationService::GetParamsByDefault());
    _cost->Initialize(params.CostParams);
    _income->Initialize(params.IncomeParams.Items.empty() ? std::nullopt : std::optional(params.IncomeParams));
    KeepOnScreen();
}

void CollectionConfirmationPanel::InitializeInDebugMode(UnitBase& unit) {
    Open(unit, true);
    _debugTextField->SetText(fmt::format("SID: {} \nID: {}", unit.UnitData.SId(), unit.UnitData.Id()));
    KeepOnScreen();
}

CollectionConfirmationService::Params CollectionConfirmationPanel::Open(UnitBase& unit, bool isForDevelopers) {
    ResetState();
    CameraControlBase& camera = InteractionSystem::CameraControl();
    _watchedCamera = &camera;
    camera.CameraScale.Subscribe(this, [this](float size) { UpdateScale(size); });
    camera.CameraMovement.Subscribe(this, [this, start = camera.Position()](Vec2 position) {
        constexpr float Tolerance = 0.5f;
        if (glm::distance(position, start) > Tolerance) Hide();
    });

    CollectionConfirmationService::Params params = _service.GetParams(unit);
    _name->SetText(PointerHelper::LoadTitle(unit.UnitData.SId()));
    _details->SetActive(!isForDevelopers);
    _debugTextField->GetObject().SetActive(isForDevelopers);
    GetObject().SetWorldPosition(params.CrucialPosition);
    UpdateScale(camera.OrthographicSize());
    _panel->SetActive(true);
    _openedAt = Clock::Get().RealTime();
    _terms = CollectionConfirmationService::TermsOf(unit);
    _isKnown = std::ranges::count(_readTerms, _terms) > 0;
    _visibilitySequence.Append(ScaleTo(_rootRect, 1.0f, 0.3f).Ease(Ease::OutBack));
    return params;
}

/// Puts the bubble above or below its tree or rock, clear of the buttons around the city as far as the bubble's tail
/// allows; if it does not fit there, beside the tree or rock, if there is room.
void CollectionConfirmationPanel::KeepOnScreen() {
    constexpr float Gap = 66, Dashboard = 84, SideMargin = 195, BottomBar = 175;
    constexpr float TailOverlap = 16, CardShadow = 6;
    const CameraControlBase& camera = InteractionSystem::CameraControl();
    const float scale = _panel->Scale().x;
    const Vec2 half = (camera.Position() - camera.ScreenToWorldPoint({0, 0})) / scale;
    const Vec2 at = (GetObject().WorldPosition() - camera.Position()) / scale;
    _rootRect->Rebuild();
    const Vec2 size = _rootRect->Size();

    const float roomAbove = half.y - Dashboard - at.y, roomBelow = half.y - BottomBar + at.y;
    const float roomLeft = half.x - SideMargin + at.x, roomRight = half.x - SideMargin - at.x;
    const float height = Gap + size.y, roomToSide = std::min(roomLeft, roomRight);
    const bool fitsUpright = roomToSide >= Corner && std::max(roomAbove, roomBelow) >= height;
    float gap = Gap;
    Vec2 way(0, roomAbove < height ? -1 : 1), pivot(TailPlace(size.x, roomLeft, roomRight), way.y < 0);
    if (!fitsUpright && std::max(roomLeft, roomRight) >= Gap + size.x) {
        way = {at.x < 0 ? 1 : -1, 0};
        pivot = {way.x < 0, TailPlace(size.y, roomBelow, roomAbove)};
        gap = std::max(Gap, -roomToSide);
    }
    _rootRect->SetPivot(pivot);
    _rootRect->SetAnchoredPosition(way * gap);
    _tail->SetAnchors({pivot, pivot});
    _tail->SetAnchoredPosition(way * TailOverlap + Vec2(0, way.y < 0 ? CardShadow : 0));
    _tail->GetObject().SetRotation(glm::degrees(std::atan2(-way.x, way.y)));
}

void CollectionConfirmationPanel::UpdateScale(float distance) {
    constexpr float HalfScreen = 500;  // in the bubble's units
    _panel->SetScale(distance / HalfScreen);
}

bool CollectionConfirmationPanel::HasBeenSeen() const {
    return _isKnown || SecondTaps::CouldSee(_openedAt);
}

void CollectionConfirmationPanel::ButtonAction() {
    if (UnitBase* unit = _service.Unit()) unit->UnitAction->Click();
}

void CollectionConfirmationPanel::Hide() {
    // Stops listening to the camera, which would start the bubble's closing again in every frame in which it moves.
    if (_watchedCamera) _watchedCamera->CameraMovement.Unsubscribe(this);
    _visibilitySequence.Kill();
    _visibilitySequence.Append(ScaleTo(_rootRect, 0.0f, 0.15f)).OnComplete([this] { ResetState(); }).EndWith(*this);
}

void CollectionConfirmationPanel::HideUnlessFor(const UnitBase* unit) {
    if (_service.Unit() && _service.Unit() != unit) Hide();
}

void CollectionConfirmationPanel::ResetState() {
    if (const auto camera = std::exchange(_watchedCamera, nullptr)) {
        camera->CameraMovement.Unsubscribe(this);
        camera->CameraScale.Unsubscribe(this);
    }
    _waiting.Stop();
    _visibilitySequence.Kill();
    _service.ResetState();
    _rootRect->GetObject().SetScale(0);
    _panel->SetActive(false);
}

void CollectionConfirmationPanel::OnLateUpdate() {
    constexpr double ReadingTime = 0.25;
    const bool isRead = _panel->IsActiveSelf() && Clock::Get().RealTime() - _openedAt >= ReadingTime;
    if (isRead && std::ranges::count(_readTerms, _terms) == 0) _readTerms.push_back(_terms);
    // Closes the bubble when its tree or rock is gone, perhaps with the whole world, or when the player begins to
    // rearrange the city.
    if (_panel->IsActiveSelf() && (!_service.Unit() || Rearranging::IsOn())) ResetState();
}

void CollectionConfirmationPanel::StartWaitingProcess() {
    _waiting.Stop();
    _waiting = Start(WaitingProcess());
}

Routine CollectionConfirmationPanel::WaitingProcess() {
    constexpr double WaitingTime = 3;
    do co_await Seconds(WaitingTime);
    while (WindowManager::IsWindowOpen<PurchasingWindow>());
    Hide();
}
