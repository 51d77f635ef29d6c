/*
 * Turns a player's gestures into presses, moves and releases of finger 0, with game frames run in
 * between so that the game can react. Objects of the interface are found by path through Sight.
 * Buildings are found through the camera and picking: BringIntoView drags the map, PointOn looks
 * for a free spot, and TapAt or Drag uses it. Waiting is counted in frames of fixed length and not
 * in real time.
 */
#include "player/hands.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/app/application.h"
#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "engine/input/input.h"
#include "engine/render/renderer.h"

#include "engine/scene/object.h"
#include "engine/scene/picking.h"
#include "engine/scene/scene.h"
#include "engine/ui/pointers.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"
#include "units/unit_base.h"

namespace {

/// Long frames, so that hours of play do not take hours.
constexpr double FrameLength = 1.0 / 20;

void Frames(int count) {
    for (; count > 0; --count) Application::Get().Frame(FrameLength);
}

/// Where the interface leaves the map free.
bool IsWellInView(Vec2 point) {
    const Vec2 part = point / Vec2(Renderer::Get().ScreenSize());
    // On a screen of 1280 by 720 this is x from 256 to 1024 and y from 180 to 576, counted from
    // the lower left corner.
    return part.x > 0.2f && part.x < 0.8f && part.y > 0.25f && part.y < 0.8f;
}

/// What a tap at that point of the screen would reach in the city.
const Object* UnderFinger(Vec2 point) {
    // The interface lies over the city, so anything of it under the finger takes the tap.
    if (!Pointers::Get().At(point).empty()) return nullptr;
    constexpr unsigned mask =
        Layers::Mask(Layers::Unit) | Layers::Mask(Layers::Zones) | Layers::Mask(Layers::Highlight);
    const CameraControlBase& camera = InteractionSystem::CameraControl();
    std::vector<Picking::Hit> hits;
    Picking::Get().At(camera.ScreenToWorldPoint(point), mask, hits);
    const Picking::Hit* bubble = nullptr;
    const auto distance = [&](const Picking::Hit& hit) {
        return glm::distance(camera.WorldToScreenPoint(hit.collider->Bounds().Center()), point);
    };
    // A notification bubble wins over all else in the city, the nearest one if several overlap,
    // and it stands for the building that it belongs to.
    for (const Picking::Hit& hit : hits)
        if (hit.object->Tag == "NotificationView" && (!bubble || distance(hit) < distance(*bubble))) bubble = &hit;
    if (bubble) return bubble->object->Get<IUnitNotification>()->UnitBaseGo();
    const bool hidesLand = std::ranges::any_of(hits, [](const Picking::Hit& hit) {
        const auto* unit = hit.object->Get<UnitBase>();  // a roof may reach over the land behind it
        return unit && unit->ReplaceComponent && !unit->ReplaceComponent->OnUndiscoveredTerritory();
    });
    // The order of the hits decides: a citizen met before any land takes the tap, so the point is
    // of no use.
    for (const Picking::Hit& hit : hits) {
        if (hit.object->Tag == "Citizen") return nullptr;
        if (hit.object->Tag == "Zone" && !hidesLand) return hit.object;
    }
    return RaycastSystem::Uppermost(hits);
}

/// The point nearest to its middle at which nothing else is in the way, as a player would choose it.
std::optional<Vec2> PointOn(UnitBase& unit) {
    const CameraControlBase& camera = InteractionSystem::CameraControl();
    std::vector<Vec2> points;
    const auto addPointsIn = [&](const Collider& shape) {
        const Vec2 from = camera.WorldToScreenPoint(shape.Bounds().Min),
                   to = camera.WorldToScreenPoint(shape.Bounds().Max);
        // Gives 11 by 11 points for each collider, from 1/12 to 11/12 of its box, so none lies on
        // the edge.
        constexpr int steps = 12;
        const std::size_t first = points.size();
        for (int x = 1; x < steps; ++x)
            for (int y = 1; y < steps; ++y) points.push_back(from + (to - from) * Vec2(x, y) / float(steps));
        // Sorts only the points of this collider, so that those of an earlier one are all tried
        // first.
        std::stable_sort(points.begin() + std::ptrdiff_t(first), points.end(), [&](Vec2 a, Vec2 b) {
            return glm::distance(a, (from + to) / 2.0f) < glm::distance(b, (from + to) / 2.0f);
        });
    };
    for (const Collider* shape : unit.Root().AllBelow<Collider>())
        if (shape->IsWorking()) addPointsIn(*shape);
    const Vec2 screen(Renderer::Get().ScreenSize());
    // The cheap test against the screen comes first, because UnderFinger does a full pick for each
    // point.
    for (const Vec2 point : points)
        if (point.x > 0 && point.y > 0 && point.x < screen.x && point.y < screen.y &&
            UnderFinger(point) == &unit.GetObject())
            return point;
    return std::nullopt;
}

}  // namespace

bool Hands::Sees(const std::string& path) {
    Object* object = Sight::Find(path);
    return object && Sight::ObstacleOf(*object).empty();
}
bool Hands::Tap(const std::string& path, double patience) {
    // With no patience this looks once and runs no frame. The sight is checked again below,
    // because the loop also ends when patience runs out.
    for (; patience > 0 && !Sees(path); patience -= FrameLength) Frames(1);
    if (!Sees(path)) return false;
    TapAt(Sight::PlaceOf(*Sight::Find(path)));
    return true;
}
void Hands::TapAt(Vec2 point) {
    // Press and release fall into different frames, so that the game sees the finger down for one
    // of them.
    Input::Get().Press(0, point);
    Frames(1);
    Input::Get().Release(0, point);
    Frames(2);
}
void Hands::Drag(Vec2 from, Vec2 to, double seconds, double rest) {
    Input::Get().Press(0, from);
    // Even without a rest this runs one frame, so the press is seen before the first move.
    Wait(rest);
    // Half a second makes 10 moves, each a tenth of the way; a very short drag still makes 2.
    const int steps = std::max(2, int(seconds / FrameLength));
    for (int i = 1; i <= steps; ++i) {
        Input::Get().Move(0, from + (to - from) * (float(i) / float(steps)));
        Frames(1);
    }
    Frames(1);
    Input::Get().Release(0, to);
    Frames(2);
}
bool Hands::DragTo(const std::string& path, Vec2 to) {
    if (!Sees(path)) return false;
    Drag(Sight::PlaceOf(*Sight::Find(path)), to);
    return true;
}
Vec2 Hands::Middle() {
    return Vec2(Renderer::Get().ScreenSize()) / 2.0f;
}

bool Hands::BringIntoView(Vec2 worldPoint) {
    const auto place = [&] { return InteractionSystem::CameraControl().WorldToScreenPoint(worldPoint); };
    for (int drags = 0; drags < 30 && !IsWellInView(place()); ++drags) {
        const Vec2 before = place(), reach = Vec2(Renderer::Get().ScreenSize()) * 0.25f;
        // One drag covers at most a quarter of the screen. For a point at x 1500 on a width of
        // 1280, the way is cut from -860 to -320, and the finger goes from 800 to 480.
        const Vec2 way = glm::clamp(Middle() - before, -reach, reach);
        Drag(Middle() - way / 2.0f, Middle() + way / 2.0f, 0.2);
        Wait(0.5);
        // The map hardly moved, so it is at its edge and more drags would not help.
        if (glm::distance(place(), before) < 3) break;
    }
    // Being on the screen is enough for success here, even outside the area that the loop aims
    // for.
    const Vec2 screen(Renderer::Get().ScreenSize()), at = place();
    return at.x > 0 && at.y > 0 && at.x < screen.x && at.y < screen.y;
}
bool Hands::TapUnit(UnitBase& unit) {
    const Ref<UnitBase> stands(&unit);  // workers may clear it away meanwhile
    const Collider* shape = unit.GetObject().Get<Collider>();
    // The reference is checked after the drags and before the unit is used again, since frames
    // have run in which it may have been destroyed.
    if (!BringIntoView(shape ? shape->Bounds().Center() : unit.GetObject().WorldPosition()) || !stands) return false;
    const std::optional<Vec2> point = PointOn(unit);
    if (!point) return false;
    TapAt(*point);
    Wait(0.3);
    return true;
}

bool Hands::DragUnit(UnitBase& unit, Vec2 way) {
    const std::optional<Vec2> point = PointOn(unit);
    if (point) Drag(*point, *point + way, 0.5);
    return point.has_value();
}

void Hands::Type(const std::string& text, int erased) {
    for (; erased > 0; --erased)
        for (const bool down : {true, false}) {
            Input::Get().SetKey(Key::Backspace, down);
            Frames(1);
        }
    Input::Get().Type(text);
    Frames(2);
}

void Hands::Wait(double seconds) {
    // Parts of a frame are dropped, but at least one frame runs: 0.02 and 0.07 seconds both give
    // one.
    Frames(std::max(1, int(seconds / FrameLength)));
}
void Hands::Leave(double seconds) {
    Application& application = Application::Get();
    application.Focus(false);
    application.Pause();
    // The time away passes in one jump, without frames; the game then gets 1.5 seconds to deal
    // with its return.
    application.Resume(seconds);
    application.Focus(true);
    Wait(1.5);
}

std::vector<std::string> Hands::OpenWindows() {
    auto windows = Operations::Get().Run({"get", "windows"})["open"].get<std::vector<std::string>>();
    // The main window does not count, so an empty list means that nothing lies over the main
    // screen.
    std::erase(windows, "MainInterfaceWindow");
    return windows;
}
