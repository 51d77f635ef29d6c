/*
 * Keeps a unit's picture and its bubble in step with the offsets record they were placed from.
 * Setting a record moves the object to it, and a later move of the object goes back into the same
 * record. Without a record a move is ignored.
 */
#include "tools/units_constructor/stage/unit_parts.h"

#include "engine/render/components/sprite_renderer.h"

namespace UnitsConstructor {

void UConstructorUnit::ChangeSprite(const Sprite* sprite, IsometricOffsetsDataItem* spriteData) {
    GetObject().GetOrAdd<SpriteRenderer>().SetSprite(sprite);
    GetObject().SetActive(sprite);
    _spriteData = spriteData;
    if (spriteData) GetObject().SetPosition(spriteData->Sprite);
}
void UConstructorUnit::OnChangePosition(Vec2 coords) {
    if (_spriteData) MoveWithRecord(GetObject(), coords, _spriteData->Sprite);
}

void UConstructorNotification::SetPosition(IsometricOffsetsDataItem* spriteData) {
    _spriteData = spriteData;
    if (spriteData) GetObject().SetPosition(spriteData->Notification);
}
void UConstructorNotification::OnChangePosition(Vec2 coords) {
    if (_spriteData) MoveWithRecord(GetObject(), coords, _spriteData->Notification);
}

}  // namespace UnitsConstructor
