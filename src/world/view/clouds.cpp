/*
 * Creates a set of clouds with shadows and lets them drift across the sky. OnCreate spreads them
 * over the area between the two corners, and OnUpdate moves each one by the frame time. Clouds
 * dissolve over open land and gather again elsewhere, while the shadows keep their strength.
 */
#include "world/view/clouds.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "engine/scene/scene.h"
#include "gamedata/world/vector_extension.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

constexpr Vec2 ShadowPlace{0.9f, -3.2f};  // as seen from the cloud

// Samples six points, at the left, middle and right of the lower and upper edges. One open zone is
// enough, and points without a grid cell don't count.
bool IsOverOpenLand(const Rect& cloud) {
    for (const float x : {cloud.Min.x, cloud.Center().x, cloud.Max.x})
        for (const float y : {cloud.Min.y, cloud.Max.y}) {
            const GridNode* cell = GridManager::ReadonlyNode(Int2(VectorExtension::toGridDimension({x, y})));
            if (cell && UnitsManager::GetZone.IsOpen(cell->ZoneId)) return true;
        }
    return false;
}

}  // namespace

void Clouds::Describe(Fields<Clouds>& f) {
    f.Base<Component>();
    f("pictures", &Clouds::_pictures);
    f("count", &Clouds::_count);
    f("from", &Clouds::_from);
    f("to", &Clouds::_to);
    f("speed", &Clouds::_speed);
    f("shadow", &Clouds::_shadow);
}

void Clouds::OnCreate() {
    RandomSource chance(3);
    for (int i = 0; i < _count; ++i) {
        // Takes the pictures in turn, so there must be at least one when the count is above 0.
        const std::string& picture = _pictures[std::size_t(i) % _pictures.size()];
        const float scale = chance.Float(1.2f, 2.2f);
        // The cloud begins fully transparent, and Drift fades it in.
        Cloud cloud{&Add(picture, scale, Color(1, 1, 1, 0)), &Add("shadow_round", scale * 5, Color(1, 1, 1, _shadow)),
                    _speed * chance.Float(0.6f, 1.3f)};
        // Spreads the clouds evenly over the sky, each a little out of line.
        const float row = (float(i) + chance.Float(0.2f, 0.8f)) / float(_count);
        // Of 4 clouds, the second gets a row between 1.2 / 4 = 0.3 and 1.8 / 4 = 0.45, and so
        // stays within its own quarter of the height.
        cloud.Body->GetObject().SetPosition({chance.Float(_from.x, _to.x), _from.y + (_to.y - _from.y) * row});
        _clouds.push_back(cloud);
    }
}

SpriteRenderer& Clouds::Add(const std::string& picture, float scale, Color tint) {
    Object& object = GetObject().AddChild(picture);
    object.SetScale(scale);
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.SetSprite(picture);
    renderer.SetSorting(SortingLayers::Effects, -10);
    renderer.Tint = tint;
    return renderer;
}

void Clouds::OnUpdate() {
    for (Cloud& cloud : _clouds) Drift(cloud, Clock::Get().FrameTime());
}

void Clouds::Drift(Cloud& cloud, float seconds) {
    constexpr float FadeSeconds = 3, LookSeconds = 0.5f, Thickness = 0.92f;
    Vec2 place = cloud.Body->GetObject().Position();
    place.x += cloud.Speed * seconds;
    // Starts again at the near edge in the same row. Only the far edge is checked, so this relies
    // on a positive speed.
    if (place.x > _to.x) place.x = _from.x;
    cloud.Body->GetObject().SetPosition(place);
    cloud.Shadow->GetObject().SetPosition(place + ShadowPlace);
    // Looks at the land every half second rather than each frame, and the fading goes on in
    // between with the last answer.
    if ((cloud.NextLook -= seconds) <= 0) {
        cloud.NextLook = LookSeconds;
        cloud.IsFading = IsOverOpenLand(cloud.Body->Bounds());
    }
    const float step = seconds / FadeSeconds;
    const float alpha = cloud.Body->Tint.A + (cloud.IsFading ? -step : step);
    // Alpha changes by a third per second, so a full fade between 0 and 0.92 takes 0.92 * 3 = 2.76
    // seconds. The clamp lets a cloud turn round halfway without a jump.
    cloud.Body->Tint.A = std::clamp(alpha, 0.0f, Thickness);
}
