#pragma once
#include <string>

#include "engine/scene/scene.h"

namespace UnitsConstructor {

enum class CursorType { Default, Hover, VerticalScroll };

/// Sets what the mouse pointer looks like in the units constructor.
class CursorService : public Component {
public:
    /// Shows the pointer of this type. A value outside of the enum brings back the system's own pointer.
    void SetCursorState(CursorType type);
    static void Describe(Fields<CursorService>& f);

protected:
    void OnCreate() override { SetCursorState(CursorType::Default); }
    void OnDestroy() override;

private:
    std::string _textureCursorDefault, _textureCursorHover, _textureCursorVerticalScroll;
};

}  // namespace UnitsConstructor
