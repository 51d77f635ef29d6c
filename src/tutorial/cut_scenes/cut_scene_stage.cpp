/*
 * Puts figures, road blocks, parked cars and timed scripts into the world for a cut scene, and
 * remembers each so that Clear can take it back. Figures go through Dress, which starts their
 * clip. Objects may vanish before the undoing, so their references are tested first.
 */
#include "tutorial/cut_scenes/cut_scene_stage.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/motion/animation.h"
#include "engine/render/components/sprite_renderer.h"
#include "interaction/camera_control.h"
#include "interaction/interaction_system.h"
#include "roads/graph/graph_node.h"
#include "roads/traffic/cars/car_entity.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_animation_component.h"
#include "units/unit_base.h"
#include "units/units_manager.h"
#include "world/map_system.h"

namespace {
// The controller is looked up by the clip's name. The throw spares callers a null test.
const AnimatorController& ControllerOfFigure(const std::string& clip) {
    const auto* controller = ContentManager::LoadedBundles<AnimationsList>().TryLoadAndGetAnimator(clip);
    if (!controller) throw std::runtime_error("Animation not found " + clip);
    return *controller;
}
}  // namespace

UnitBase& CutSceneStage::Building(int sid) {
    UnitBase* building = UnitsManager::GetSingle.BySid(sid);
    if (!building) throw std::runtime_error(fmt::format("the cut scene's building {} is not in this world", sid));
    return *building;
}

float CutSceneStage::ClipLength(const std::string& clip) {
    return ControllerOfFigure(clip).ClipLength(clip);
}

void CutSceneStage::Aim(Vec2 target, bool onlyCloser) {
    constexpr float AimDuration = 1, ZoomValue = 4;
    InteractionSystem::CameraControl().ResetAim();
    InteractionSystem::CameraControl().AimAll({{target, AimDuration}, {ZoomValue, AimDuration, false, onlyCloser}, {}});
}

// ---- figures

Animator& CutSceneStage::AddFigure(const std::string& clip, UnitBase& building, Vec2 position, int order) {
    Object& figure = building.GetObject().AddChild(clip);
    figure.SetPosition(position);
    // OverUnit is -1, so that value cannot mean one below the building. For a building with order
    // 20, an order of 1 gives 21.
    if (order == OverUnit) return Dress(figure, clip, SortingLayers::OverUnit, 0);
    return Dress(figure, clip, SortingLayers::Unit, building.UnitView->SortingOrder() + order);
}

Animator& CutSceneStage::AddFigure(const std::string& clip, Vec2 position) {
    Object& figure = MapSystem::MapAnimations().AddChild(clip);
    figure.SetWorldPosition(position);
    return Dress(figure, clip, SortingLayers::OverUnit, 0);
}

Animator& CutSceneStage::Dress(Object& figure, const std::string& clip, int layer, int order) {
    // Remembered before the controller lookup, which may throw, so that Clear also removes a
    // half-made figure.
    _figures.emplace_back(&figure);
    figure.Layer = figure.Parent()->Layer;
    figure.Add<SpriteRenderer>().SetSorting(layer, order);
    auto& animator = figure.Add<Animator>();
    animator.SetController(&ControllerOfFigure(clip));
    animator.Play(clip);
    return animator;
}

void CutSceneStage::RemoveFigures() {
    for (const Ref<Object>& figure : std::exchange(_figures, {}))
        if (figure) figure->Destroy();
}

std::size_t CutSceneStage::FigureCount() const {
    // Figures that were destroyed one by one keep their empty entries until RemoveFigures, so the
    // size of the list would be too high.
    return std::size_t(std::ranges::count_if(_figures, [](const Ref<Object>& figure) { return bool(figure); }));
}

void CutSceneStage::Replace(UnitBase& building, bool withBubble) {
    _replaced = &building;
    // Set only when there is a bubble to hide, because Clear shows the bubble again on the
    // strength of this flag.
    _isBubbleReplaced = withBubble && building.NotificationComponent;
    if (building.AnimationComponent) building.AnimationComponent->SetVisibility(false);
    if (_isBubbleReplaced) building.NotificationComponent->SetActivity(false);
}

// ---- the road

void CutSceneStage::Block(GraphNode& node) {
    node.BlockNode();
    _blocked.emplace_back(&node);
}

// Each Block adds an entry, so the list counts the blocks. A node shared by two lanes has two
// entries: the first Open takes one away and leaves the node shut, the second opens it.
void CutSceneStage::Open(GraphNode& node) {
    const auto isNode = [&node](const Ref<GraphNode>& blocked) { return blocked.Get() == &node; };
    if (const auto found = std::ranges::find_if(_blocked, isNode); found != _blocked.end()) _blocked.erase(found);
    if (std::ranges::none_of(_blocked, isNode)) node.OpenNode();
}

void CutSceneStage::OpenAll() {
    for (const Ref<GraphNode>& node : std::exchange(_blocked, {}))
        if (node) node->OpenNode();
}

void CutSceneStage::Park(CarEntity& car) {
    car.Speed = 0;
    _parked.emplace_back(&car);
}

// ---- the end

Sequence CutSceneStage::Keep(Sequence script) {
    return _scripts.emplace_back(std::move(script));
}

void CutSceneStage::Clear() {
    // Scripts end first, so that none of their steps acts on what is being taken away. A second
    // Clear finds the lists and _replaced empty and changes nothing.
    for (Sequence& script : std::exchange(_scripts, {})) script.Kill();
    RemoveFigures();
    OpenAll();
    // Cars get the common CarSpeed, not the speed they had before Park; a reserved car is left as
    // it is.
    for (const Ref<CarEntity>& car : std::exchange(_parked, {}))
        if (car && !car->IsReserved()) car->Speed = CarEntity::CarSpeed;
    if (const Ref<UnitBase> building = std::exchange(_replaced, {})) {
        if (building->AnimationComponent) building->AnimationComponent->SetVisibility(true);
        if (_isBubbleReplaced) building->NotificationComponent->SetActivity(true);
    }
}
