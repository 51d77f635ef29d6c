/*
 * Maps a cursor type to a texture name set in the scene data and hands it to the device, which
 * holds the one pointer that all callers share, so the latest call wins.
 */
#include "tools/units_constructor/framework/cursor_service.h"

#include "engine/device/device.h"

namespace UnitsConstructor {

void CursorService::Describe(Fields<CursorService>& f) {
    f.Base<Component>();
    f("default", &CursorService::_textureCursorDefault);
    f("hover", &CursorService::_textureCursorHover);
    f("verticalScroll", &CursorService::_textureCursorVerticalScroll);
}

void CursorService::SetCursorState(CursorType type) {
    using enum CursorType;
    Device::Get().SetCursor(type == Default          ? _textureCursorDefault
                            : type == Hover          ? _textureCursorHover
                            : type == VerticalScroll ? _textureCursorVerticalScroll
                                                     : "");
}
void CursorService::OnDestroy() {
    // The device may already be gone when the program shuts down.
    if (Device::Exists()) Device::Get().SetCursor("");
}

}  // namespace UnitsConstructor
