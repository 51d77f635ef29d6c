#pragma once
#include "gamedata/presentation/picture_models.h"
#include "tools/units_constructor/stage/draggable.h"

class Sprite;

namespace UnitsConstructor {

/// The picture of a unit at one of its levels, on the stage where the units constructor shows it.
class UConstructorUnit : public Component, public IDraggable {
public:
    /// Shows a picture; null hides it. When the picture is moved, its new place goes into `spriteData`, which must live
    /// as long as the picture is shown.
    void ChangeSprite(const Sprite* sprite, IsometricOffsetsDataItem* spriteData);
    void OnChangePosition(Vec2 coords) override;

private:
    IsometricOffsetsDataItem* _spriteData = nullptr;
};

/// Shows where the bubble over a unit stands.
class UConstructorNotification : public Component, public IDraggable {
public:
    /// Places the bubble as `spriteData` says, and writes its new place there when it is moved. `spriteData` is null
    /// while there is no unit.
    void SetPosition(IsometricOffsetsDataItem* spriteData);
    bool IsPlaced() const { return _spriteData; }
    void OnChangePosition(Vec2 coords) override;

private:
    IsometricOffsetsDataItem* _spriteData = nullptr;
};

}  // namespace UnitsConstructor
