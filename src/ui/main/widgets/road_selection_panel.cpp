/*
 * Lets the player choose a kind of road from frames that move on a vertical wheel. Each
 * `RoadSelectionItem` passes its drags to the panel's `ScrollController`, which holds two
 * callbacks: one restyles the frames, the other stores and names the selected road. The choice
 * stays in `_selected` until a button sends it through `Chosen`.
 */
#include "ui/main/widgets/road_selection_panel.h"

#include <algorithm>
#include <cmath>

#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"

// ---- one road

void RoadSelectionItem::SetActions(Action onDragAction, Action onDragEndAction) {
    _onDragAction = std::move(onDragAction);
    _onDragEndAction = std::move(onDragEndAction);
}

unsigned RoadSelectionItem::PointerKinds() const {
    return KindBit(PointerKind::Drag) | KindBit(PointerKind::EndDrag);
}

// Whatever is not a drag counts as its end, which holds because `PointerKinds` asks for these two
// kinds only. Without an action the event is dropped.
void RoadSelectionItem::OnPointer(const PointerEvent& event) {
    if (const Action& action = event.Kind == PointerKind::Drag ? _onDragAction : _onDragEndAction) action(event);
}

// ---- the wheel

namespace {
// Any type other than the first two, `None` included, gets the last picture.
const char* PictureOfRoad(RoadType type) {
    return type == RoadType::Dirty          ? "QX_graund_road"
           : type == RoadType::WithoutCross ? "QX_asf_road"
                                            : "QX_asf_road_2";
}
}  // namespace

void RoadSelectionPanel::Describe(Fields<RoadSelectionPanel>& f) {
    using P = RoadSelectionPanel;
    f("outlines", &P::_roadsOutline);
    f("icons", &P::_roadsIcon);
    f("roadName", &P::_roadName);
    f("backText", &P::_textBackButton);
    f("chooseText", &P::_textChoseButton);
    f.Method("OnButtonMoveClick", &P::OnButtonMoveClick);
    f.Method("OnChooseButton", &P::OnChooseButton);
    f.Method("OnBackButton", &P::OnBackButton);
}

void RoadSelectionPanel::Initialize() {
    _textBackButton->SetText(PointerHelper::LoadLocale("flash:1551713984"));
    _textChoseButton->SetText(PointerHelper::LoadLocale("flash:1555935158"));
    // The controller is built at the first opening and kept for the later ones, while the button
    // texts are loaded anew each time.
    if (!_scrollController) InitializeByDefault();
    _scrollController->SetItemsPositions();  // names the road in the middle, in the language of the moment
    PositionChanges();
}

void RoadSelectionPanel::InitializeByDefault() {
    // The type is read from the frame's own item, so the choice doesn't depend on the order of the
    // frames.
    const auto select = [this](RectTransform& outline) {
        _selected = outline.Get<RoadSelectionItem>()->Type;
        _roadName->SetText(PointerHelper::LoadTitle(int(_selected)));
    };
    _scrollController = std::make_unique<ScrollController>(
        _roadsOutline, ItemSpace, 0.0f, [this] { PositionChanges(); }, select);
    _scrollController->SetDefaultPositions();
    _scrollController->CheckItemsBorders();
    for (std::size_t i = 0; i < _roadsOutline.size(); ++i) {
        RoadSelectionItem& item = *_roadsOutline[i]->Get<RoadSelectionItem>();
        // Icons are matched to frames by index, so `_roadsIcon` needs at least as many entries as
        // `_roadsOutline`.
        PointerHelper::AssignmentSprite(*_roadsIcon[i], AtlasPackingTag::BS, PictureOfRoad(item.Type));
        item.SetActions([this](const PointerEvent& event) { _scrollController->OnDrag(event); },
                        [this](const PointerEvent& event) { _scrollController->OnDragEnd(event); });
    }
}

void RoadSelectionPanel::PositionChanges() {
    for (const auto& outline : _roadsOutline) {
        const float away = std::abs(outline->AnchoredPosition().y);
        // A road in the middle has a scale of 1.5 and a fully visible frame. At a distance of 75
        // these are 1.25 and half visible, and from 150 on 1 and invisible. As roads lie
        // `ItemSpace` apart, the neighbours of a centred road show no frame.
        outline->GetObject().SetScale(1.5f - std::min(away / 300, 0.5f));
        outline->Get<Image>()->SetColor({1, 1, 1, 1 - std::min(away / 150, 1.0f)});
    }
}

void RoadSelectionPanel::OnButtonMoveClick(bool isUp) {
    // There is no controller before the first `Initialize`, and a click is then ignored.
    if (_scrollController) _scrollController->OnButtonMoveClick(isUp);
}
