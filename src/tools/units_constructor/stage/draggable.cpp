/*
 * Ties the four move shortcuts to one thing at a time, each shifting it by Step along one axis.
 */
#include "tools/units_constructor/stage/draggable.h"

namespace UnitsConstructor {

namespace {
struct Arrow {
    const char* Shortcut;
    Vec2 Way;
};
constexpr Arrow Arrows[] = {{ShortcutService::Shortcuts::MoveUp, {0, ArrowKeys::Step}},
                            {ShortcutService::Shortcuts::MoveDown, {0, -ArrowKeys::Step}},
                            {ShortcutService::Shortcuts::MoveLeft, {-ArrowKeys::Step, 0}},
                            {ShortcutService::Shortcuts::MoveRight, {ArrowKeys::Step, 0}}};
}  // namespace

void ArrowKeys::Subscribe(InputHandler& inputHandler, IDraggable& moved) {
    // A second call is ignored even for another thing, so UnSubscribe must come first to change
    // it.
    if (_inputHandler) return;
    _inputHandler = &inputHandler;
    // The callbacks hold moved by reference, so it must live until UnSubscribe.
    for (const Arrow& arrow : Arrows)
        inputHandler.Subscribe(arrow.Shortcut, [&moved, way = arrow.Way] { moved.OnChangePosition(way); });
}
void ArrowKeys::UnSubscribe() {
    if (!_inputHandler) return;
    for (const Arrow& arrow : Arrows) _inputHandler->UnSubscribe(arrow.Shortcut);
    _inputHandler = nullptr;
}

}  // namespace UnitsConstructor
