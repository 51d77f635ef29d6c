#pragma once
#include "gamedata/presentation/picture_models.h"
#include "tools/units_constructor/stage/draggable.h"

class Sprite;

namespace UnitsConstructor {

/// The picture of a level.
class UConstructorUnit : public Component, public IDraggable {
public:
    /// Null hides it. What it is moved by goes into `spriteData`, which lives as long as it is shown.
    void ChangeSprite(const Sprite* sprite, IsometricOffsetsDataItem* spriteData);
    void OnChangePosition(Vec2 coords) override;

private:
    IsometricOffsetsDataItem* _spriteData = nullptr;
};

/// Where the bubble over the unit stands.
class UConstructorNotification : public Component, public IDraggable {
public:
    /// Null while there is no unit.
    void SetPosition(IsometricOffsetsDataItem* spriteData);
    bool IsPlaced() const { return _spriteData; }
    void OnChangePosition(Vec2 coords) override;

private:
    IsometricOffsetsDataItem* _spriteData = nullptr;
};

}  // namespace UnitsConstructor
