#include "ui/framework/guidance/ui_drag_blocker.h"

#include <algorithm>
#include <utility>

#include "engine/ui/controls/scroll_view.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

namespace {
void HandDragOn(Object& object, const PointerEvent& event) {
    for (std::size_t i = 0; i < object.Components().size(); ++i)
        if (auto* handler = dynamic_cast<PointerHandler*>(object.Components()[i].get()))
            if (handler->PointerKinds() & KindBit(event.Kind)) handler->OnPointer(event);
}
}  // namespace

void UiDragBlocker::UiBlockAllExcept(bool isNeedRealDrop, std::function<void()> dropCallback,
                                     std::vector<Ref<Object>> objects) {
    _canBeDragged = std::move(objects);
    _dropCallback = std::move(dropCallback);
    _isNeedRealDrop = isNeedRealDrop;
    if (!_canBeDragged.empty() && _canBeDragged.front()) ScrollView::RevealInAll(*_canBeDragged.front());
    GetObject().SetActive(true);
    GetObject().SetLast();
    UISystem::Canvas().CanvasGroup().BlocksPointers = true;
}

void UiDragBlocker::Reset() {
    _canBeDragged.clear();
    _dropCallback = {};
    _draggableObject = nullptr;
    GetObject().SetActive(false);
}

bool UiDragBlocker::CanTargetBeDragged() const {
    return std::ranges::any_of(_canBeDragged,
                               [](const Ref<Object>& one) { return one && RaycastBlocker::IsWithinReach(*one); });
}

unsigned UiDragBlocker::PointerKinds() const {
    return KindBit(PointerKind::BeginDrag) | KindBit(PointerKind::Drag) | KindBit(PointerKind::EndDrag);
}

void UiDragBlocker::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::BeginDrag && !_draggableObject) return BeginDrag(event);
    if (!_draggableObject || event.Finger != _finger) return;
    event.Kind == PointerKind::EndDrag ? EndDrag(event) : HandDragOn(*_draggableObject, event);
}

void UiDragBlocker::BeginDrag(const PointerEvent& event) {
    // Looks for the object to drag where the finger came down, since a quick finger has left it by now.
    for (Object* hit : Pointers::Get().At(UISystem::Canvas().Canvas().ToScreen(event.Start))) {
        if (std::ranges::none_of(_canBeDragged, [hit](const Ref<Object>& one) { return one.Get() == hit; })) continue;
        _draggableObject = hit;
        _beginDragPos = hit->WorldPosition();
        _finger = event.Finger;
        return HandDragOn(*hit, event);
    }
}

void UiDragBlocker::EndDrag(const PointerEvent& event) {
    Object& dragged = *std::exchange(_draggableObject, nullptr);
    PointerEvent drop = event;
    if (!_isNeedRealDrop) dragged.SetWorldPosition(drop.Position = _beginDragPos);
    HandDragOn(dragged, drop);
    if (const auto callback = _dropCallback) callback();
}
