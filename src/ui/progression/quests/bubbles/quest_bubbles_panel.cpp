/*
 * Lays out the bubbles of the current quests, scales and fades them by height, and turns touches
 * into scrolling, a mission hint or an opened quest. UpdateState either refills the pool from the
 * service or refreshes only bubbles whose missions changed. With three or more bubbles a
 * ScrollController moves them and calls PositionChanges back; with fewer they stand still and
 * there is no controller, which is why IsWheel is asked before it is used. A press starts the hold
 * timer, and a release or a drag of the wheel stops it.
 */
#include "ui/progression/quests/bubbles/quest_bubbles_panel.h"

#include <algorithm>
#include <cmath>

#include "interaction/interaction_system.h"
#include "progression/quests/quest_state_data.h"
#include "ui/framework/ui_system.h"

namespace {
constexpr float ClickHoldTime = 0.5f, MoveScrollDelay = 0.5f;
constexpr float ItemSpaceFourBubbles = 210, ItemSpaceThreeBubbles = 175;
constexpr float BubblesX = 120, MaxBubleSize = 1.5f;

float ShareOf(float distance, float reach) {
    return std::clamp(distance / reach, 0.0f, 1.0f);
}
}  // namespace

// ---- filling

void QuestBubblesPanel::UpdateState(bool forceUpdate) {
    // Returns before asking the service, so changes met while the panel is hidden are still new to
    // a later call.
    if (!_bubbles.Parent().IsActive()) return;
    if (forceUpdate || !_isFilled || _service.IsHaveNewQuests()) return Fill();
    // Each call marks one changed mission as seen, which is what ends the loop. The search goes
    // through all bubbles, since a quest may have two.
    while (const QuestStateData* quest = _service.TakeQuestWithNewMissions())
        for (const Ref<QuestBulb>& bubble : _bubbles.InUse())
            if (bubble->QuestId() == quest->QuestId) bubble->Initialize(_service.GetParams(*quest));
    PositionChanges();
}

void QuestBubblesPanel::Fill() {
    const std::vector<BubbleParams> quests = _service.UpdateContentData();
    _isFilled = true;
    _counter->SetText(std::to_string(quests.size()));
    const Vec2 screen = UISystem::Canvas().RectTransform().Size();
    // A 4:3 screen gives 1.33 and four bubbles; a 16:9 screen gives 1.78 and three.
    _isFourBubbles = screen.x / screen.y < 1.6666666f;
    _itemSpace = _isFourBubbles ? ItemSpaceFourBubbles : ItemSpaceThreeBubbles;

    // Gives each of three or four quests two bubbles, since so few would leave a gap in the turning wheel.
    const int rounds = quests.size() == 3 || quests.size() == 4 ? 2 : 1;
    _bubbles.ReturnAll();
    for (int round = 0; round < rounds; ++round)
        for (const BubbleParams& quest : quests) _bubbles.Take(quest.QuestId).Initialize(quest);
    PlaceBubbles();
    PositionChanges();
}

void QuestBubblesPanel::PlaceBubbles() {
    std::vector<Ref<RectTransform>> rects;
    for (const Ref<QuestBulb>& bubble : _bubbles.InUse()) {
        // This height lasts only for a lone bubble, 175 - 30 = 145 with the smaller spacing. Two
        // are placed anew below, and more go to the controller.
        rects.emplace_back(bubble->Get<RectTransform>())->SetAnchoredPosition({BubblesX, _itemSpace - 30});
        bubble->Content().SetAnchoredPosition({0, 0});
    }
    // Must be emptied even when no new one follows, because IsWheel takes its presence as the sign
    // of a wheel.
    _controller.reset();
    if (rects.size() == 2) {
        rects[0]->SetAnchoredPosition({BubblesX, -0.7f * _itemSpace});
        rects[1]->SetAnchoredPosition({BubblesX, 0.7f * _itemSpace});
    }
    if (rects.size() < 3) return;
    _controller.emplace(
        std::move(rects), _itemSpace, MoveScrollDelay, [this] { PositionChanges(); }, nullptr);
    _controller->SetAnchoredX(BubblesX);
    _controller->SetAnchoredY(_isFourBubbles ? _itemSpace / 2 : 0);
    _controller->SetDefaultPositions();
    _controller->SetItemsPositions();
    _controller->CheckItemsBorders();
}

// ---- how bubbles look at each height

void QuestBubblesPanel::PositionChanges() {
    for (const Ref<QuestBulb>& bubble : _bubbles.InUse()) ShowAtItsHeight(*bubble);
}

void QuestBubblesPanel::ShowAtItsHeight(QuestBulb& bubble) const {
    // How far from the wheel's middle the nearest bubbles stand: tall screens have one above and one below.
    const float middle = _isFourBubbles ? _itemSpace / 2 : 0;
    const float height = IsWheel() ? std::abs(bubble.Y()) : middle;
    // With a spacing of 210 the middle is 105. A bubble at 105 has scale 1.5, at 315 scale 1, at
    // 365 half of that, and at 415 it is gone.
    const float fade = ShareOf(height - middle - _itemSpace, 100);
    bubble.GetObject().SetScale((MaxBubleSize - ShareOf(height - middle, 150) / 2) * (1 - fade));
    bubble.Get<CanvasGroup>()->SetAlpha(1 - fade);
    bubble.SetElementsOpaque(1 - ShareOf(std::abs(height - middle), 100));
    bubble.SetAlphaMissions(!_isMissionsShown ? 0 : IsWheel() ? 1 - ShareOf(height, 120) : 1, false);
    if (!_isFourBubbles || !IsWheel()) return;
    // Pulls outer bubbles towards the middle: at spacing 210 by nothing up to height 140, by 15 at
    // 210 and by the full 30 from 280.
    const float inwards = (std::clamp(height / (_itemSpace / 1.5f), 1.0f, 2.0f) - 1) * 30;
    bubble.Content().SetAnchoredPosition({0, bubble.Y() >= 0 ? -inwards : inwards});
}

// ---- fingers

void QuestBubblesPanel::BubbleDownEvent(QuestBulb& bubble) {
    _isMissionsShown = true;
    _hold.Stop();
    _hold = Start(Hold(&bubble));
}

Routine QuestBubblesPanel::Hold(Ref<QuestBulb> bubble) {
    co_await Seconds(ClickHoldTime);
    bubble->SetAlphaMissions(IsWheel() ? 1 - ShareOf(std::abs(bubble->Y()), 100) : 1, true);
}

void QuestBubblesPanel::BubleUpEvent(QuestBulb& bubble) {
    // The hold still runs only if it neither reached its 0.5 seconds nor was stopped by a drag,
    // which tells a tap from a hold. It has to be read before Stop.
    const bool wasShort = _hold.IsRunning();
    _hold.Stop();
    _isMissionsShown = false;
    PositionChanges();
    if (wasShort && !(IsWheel() && _controller->IsDrag)) Select(bubble);
}

void QuestBubblesPanel::Select(QuestBulb& bubble) {
    // The slack of 20 lets either of the two middle bubbles at 105 be opened; a tap farther out
    // turns the wheel instead.
    const float middle = _isFourBubbles ? _itemSpace / 2 + 20 : 10;
    if (IsWheel() && std::abs(bubble.Y()) > middle) return MoveButtonClick(bubble.Y() < 0);
    for (const Ref<QuestBulb>& twin : _bubbles.InUse())
        if (twin->QuestId() == bubble.QuestId()) twin->DisableSign();
    _service.Press(bubble.QuestId());
    UpdateState(false);
}

void QuestBubblesPanel::MoveButtonClick(bool isUp) {
    if (IsWheel()) _controller->OnButtonMoveClick(isUp);
}

void QuestBubblesPanel::OnDragBubble(const PointerEvent& event) {
    if (!IsWheel()) return;
    _hold.Stop();
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Block);
    _controller->OnDrag(event);
}

void QuestBubblesPanel::OnDragEndBubble(const PointerEvent& event) {
    // Restores the camera even without a wheel, as a refill during the drag may have removed it.
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
    if (IsWheel()) _controller->OnDragEnd(event);
}

void QuestBubblesPanel::Describe(Fields<QuestBubblesPanel>& f) {
    f("counter", &QuestBubblesPanel::_counter);
    f("bubbles", &QuestBubblesPanel::_bubbles);
    f.Method("MoveButtonClick", &QuestBubblesPanel::MoveButtonClick);
}
