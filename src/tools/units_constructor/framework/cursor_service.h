#pragma once
#include <string>

#include "engine/scene/scene.h"

namespace UnitsConstructor {

enum class CursorType { Default, Hover, VerticalScroll };

/// What the mouse looks like in the tool.
class CursorService : public Component {
public:
    /// Any other value brings the system's own.
    void SetCursorState(CursorType type);
    static void Describe(Fields<CursorService>& f);

protected:
    void OnCreate() override { SetCursorState(CursorType::Default); }
    void OnDestroy() override;

private:
    std::string _textureCursorDefault, _textureCursorHover, _textureCursorVerticalScroll;
};

}  // namespace UnitsConstructor
