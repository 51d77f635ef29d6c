/*
 * Shows one delivery as a dashed line between two ports with its vehicle on the way. The line is
 * laid once from `Params`, while the delivery itself is looked up by its id at each use. When the
 * lookup finds nothing, the vehicle stays as it is and a press has no effect.
 */
#include "activities/travel/delivery_path_pointer.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "activities/port_manager.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/draw_list.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/framework/windows/window_manager.h"

// ---- the line

void RepeatedSprite::Describe(Fields<RepeatedSprite>& f) {
    f.Base<Renderable>();
    f("sprite", &RepeatedSprite::SetSpriteName);
}

Rect RepeatedSprite::Area() const {
    const Vec2 half = Vec2(Length, _sprite ? _sprite->Size().y : 0) * 0.5f;
    return {-half, half};
}

Rect RepeatedSprite::Bounds() const {
    return GetObject().World().BoundsOf(Area());
}

void RepeatedSprite::Draw(DrawList& list) {
    if (!_sprite) return;
    const Rect area = Area();
    // Rounds to whole sprites, which are then stretched or squeezed to fill the length exactly. A
    // length of 10 with a sprite 3 wide gives 3 pieces of about 3.33; a length of 1 would round to
    // 0, so at least one is drawn.
    const int count = std::max(1, int(std::lround(Length / _sprite->Size().x)));
    const float step = Length / float(count);
    for (int i = 0; i < count; ++i) {
        const float left = area.Min.x + step * float(i);
        list.Sprite(*_sprite, Rect{{left, area.Min.y}, {left + step, area.Max.y}}, GetObject().World());
    }
}

// ---- the delivery

void DeliveryPathPointer::Describe(Fields<DeliveryPathPointer>& f) {
    f("image", &DeliveryPathPointer::_image);
    f("pointer", &DeliveryPathPointer::_pointer);
    f("carriage", &DeliveryPathPointer::_carriage);
    f("icons", &DeliveryPathPointer::_icons);
}

void DeliveryPathPointer::Initialize(Params params) {
    _params = std::move(params);
    const Vec2 way = _params.End - _params.Start;
    GetObject().SetWorldPosition(_params.Start + way * 0.5f);
    // The line is centred on its object, so it sits at the midpoint and turns about it. A way of
    // (3, 3) gives 45 degrees.
    _image->GetObject().SetRotation(glm::degrees(std::atan2(way.y, way.x)));
    _image->Length = glm::length(way);
    // Colours beyond the list wrap round: with 4 icons, colour 5 takes icon 1. The list needs at
    // least one icon.
    if (const DeliveryUnitSave* unit = PortManager::Service().GetDeliveryUnitSave(_params.Relation))
        _pointer->SetSprite(_icons.at(std::size_t(unit->OriginData.Color) % _icons.size()));
    _pointer->MirrorX = way.x < 0;
    UpdatePosition();
}

void DeliveryPathPointer::UpdatePosition() {
    // Goes straight from start to end: from (0, 0) to (8, 4), a quarter done is (2, 1).
    if (const DeliveryUnitSave* unit = PortManager::Service().GetDeliveryUnitSave(_params.Relation))
        _carriage->SetWorldPosition(_params.Start + (_params.End - _params.Start) * unit->PartDone());
}

void DeliveryPathPointer::OnPress() const {
    const DeliveryUnitSave* unit = PortManager::Service().GetDeliveryUnitSave(_params.Relation);
    if (unit && WindowManager::IsWindowOpen<PortMapWindow>())
        WindowManager::Get<PortMapWindow>()->VievDeliveryUnit(*unit);
}
