#pragma once
#include "gamedata/presentation/picture_models.h"
#include "tools/units_constructor/stage/draggable.h"

class Sprite;

namespace UnitsConstructor {

/// The picture of a unit at one of its levels, on the units constructor's stage.
class UConstructorUnit : public Component, public IDraggable {
public:
    /// Shows a picture; null hides it. When the picture is moved, its new place goes into `spriteData`, which must live
    /// while the picture is shown.
    void ChangeSprite(const Sprite* sprite, IsometricOffsetsDataItem* spriteData);
    void OnChangePosition(Vec2 coords) override;

private:
    IsometricOffsetsDataItem* _spriteData = nullptr;
};

/// Shows where the bubble over a unit stands.
class UConstructorNotification : public Component, public IDraggable {
public:
    /// Places the bubble as `spriteData` says, and writes its new place there when it is moved. `spriteData` is null
    /// without a unit.
    void SetPosition(IsometricOffsetsDataItem* spriteData);
    bool IsPlaced() const { return _spriteData; }
    void OnChangePosition(Vec2 coords) override;

private:
    IsometricOffsetsDataItem* _spriteData = nullptr;
};

}  // namespace UnitsConstructor
