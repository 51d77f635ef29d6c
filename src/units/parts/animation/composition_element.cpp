/*
 * Runs the pictures of a composition: `CompositionElement` handles one of them, and
 * `CompositionElements` passes calls on to a whole group and returns it to the pool. An element is
 * prepared by `InitialInitialize`, takes its look from `SetUp`, stays hidden until `Play`, and is
 * stripped by `DestroyObject`. Whether its object is active and whether its renderer is enabled
 * are separate switches: the first starts it or holds it back, the second hides it while it runs.
 * Elements with an animation mapping stand for workers and can be left out until the walking
 * worker arrives.
 */
#include "units/parts/animation/composition_element.h"

#include <algorithm>

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/motion/animator.h"
#include "engine/render/components/particles.h"
#include "engine/render/components/sprite_renderer.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/presentation/composition_data_model.h"
#include "units/parts/components_creator.h"
#include "world/map_system.h"

void DustParticles::SetSortingOrder(int order) {
    GetObject().GetOrAdd<ParticleSystem>().SetSortingOrder(order);
}
void DustParticles::DestroyObject() {
    GetObject().SetActive(false);
    // Drops the particles still in the air, which would otherwise belong to the next use of this
    // object.
    GetObject().GetOrAdd<ParticleSystem>().Clear();
    GetObject().SetParent(&MapSystem::PoolAnimationContainer());
}

// ---- one element

void CompositionElement::InitialInitialize() {
    // The other methods use both pointers unchecked, so this must run before them.
    _renderer = &GetObject().GetOrAdd<SpriteRenderer>();
    _animator = &GetObject().GetOrAdd<Animator>();
    Initialize();
}
void CompositionElement::Initialize() {
    GetObject().SetActive(false);
    // Undoes what an earlier use may have left behind, such as a renderer switched off by
    // `SetVisibility`.
    _renderer->SetEnabled(true);
    _animator->Speed = 1;
}
void CompositionElement::DestroyObject() {
    GetObject().SetActive(false);
    _animator->SetController(nullptr);
    // The reference is emptied as the dust is given back, so this element cannot reach dust that
    // may serve another one. With no dust attached, null is passed.
    PoolObjectsManager::DestroyInstance(std::exchange(_dustParticles, nullptr).Get());
    GetObject().SetParent(&MapSystem::PoolAnimationContainer());
}

void CompositionElement::SetUp(const ElementData& element) {
    _name = GetObject().Name = element.Name;
    _sortingOrderOverride = element.SortingOrder;
    GetObject().SetPosition(element.Coords);
    _renderer->MirrorX = element.IsFlipX;
    // A still picture gets a sprite and a disabled animator. A moving one starts with no sprite,
    // so a picture from an earlier use does not linger, and gets its controller by name.
    _renderer->SetSprite(element.IsStatic ? PointerHelper::LoadSprite(_name, AtlasPackingTag::SA) : nullptr);
    _animator->SetEnabled(!element.IsStatic);
    if (!element.IsStatic) _animator->SetController(ContentManager::LoadedBundles<AnimationsList>().GetAnimator(_name));
}

void CompositionElement::AttachDust() {
    const std::string& original = SceneNavigator::Instance().WorkerElementDustParticle;
    _dustParticles = PoolObjectsManager::GetInstance<DustParticles>(original, &GetObject());
    if (!_dustParticles) return;
    _dustParticles->GetObject().SetPosition({0, 0});
    _dustParticles->GetObject().SetActive(true);
}

void CompositionElement::Play() {
    GetObject().SetActive(true);
    _animator->Play(_name);
}

void CompositionElement::SetSortingOrder(int order) {
    // Dust lies one step above the given order and the picture two, plus its own override: order
    // 10 with override 3 gives 11 and 15.
    if (_dustParticles) _dustParticles->SetSortingOrder(order + 1);
    _renderer->SetSortingOrder(order + _sortingOrderOverride + 2);
}

void CompositionElement::SetVisibility(bool isVisible) {
    // The object stays active, so the animation runs on unseen. For the same reason, making an
    // element visible does not reveal one that is held back.
    _renderer->SetEnabled(isVisible);
    if (_dustParticles) _dustParticles->GetObject().SetActive(isVisible);
}

// Mirrors the place as well as the picture: an element at (3, 2) moves to (-3, 2). A second call
// restores both.
void CompositionElement::Flip() {
    const Vec2 place = GetObject().Position();
    GetObject().SetPosition({-place.x, place.y});
    _renderer->MirrorX = !_renderer->MirrorX;
}

// ---- all of a composition

CompositionElement* CompositionElements::Find(std::string_view name) const {
    const auto found = std::ranges::find_if(_elements, [&](const auto& one) { return one && one->Name() == name; });
    return found == _elements.end() ? nullptr : found->Get();
}

void CompositionElements::Play(bool isNeedDelayed) const {
    ForEach([&](CompositionElement& element) {
        // Workers' figures are skipped, not hidden: one that is already active stays so. Hiding is
        // the task of `HoldWorkersBack`.
        if (!isNeedDelayed || !ComponentsCreator::IsHasMapping(element)) element.Play();
    });
}
void CompositionElements::HoldWorkersBack() const {
    ForEach([](CompositionElement& element) {
        if (ComponentsCreator::IsHasMapping(element)) element.GetObject().SetActive(false);
    });
}
void CompositionElements::SetActive(bool isActive) const {
    ForEach([&](CompositionElement& element) { element.GetObject().SetActive(isActive); });
}
void CompositionElements::SetVisibility(bool isVisible) const {
    ForEach([&](CompositionElement& element) { element.SetVisibility(isVisible); });
}
void CompositionElements::SetSortingOrder(int order) const {
    ForEach([&](CompositionElement& element) { element.SetSortingOrder(order); });
}
void CompositionElements::Flip() const {
    ForEach([](CompositionElement& element) { element.Flip(); });
}

void CompositionElements::Release() {
    ForEach([](CompositionElement& element) { PoolObjectsManager::DestroyInstance(&element); });
    // The list is cleared after the loop, because `ForEach` is still walking through it while the
    // elements are given back.
    _elements.clear();
}
void CompositionElements::Release(CompositionElement& element) {
    // This changes the list, so it must not be called from a `ForEach` over the same list.
    std::erase_if(_elements, [&](const auto& one) { return one == &element; });
    PoolObjectsManager::DestroyInstance(&element);
}

std::vector<WorkerAnimationCompositionElement> CompositionService::GetComparableKeys(
    std::span<const ElementData> elements) {
    std::vector<WorkerAnimationCompositionElement> keys;
    const auto* model = PointerHelper::LoadModel<CompositionDataModel>();
    for (const ElementData& element : elements) {
        const AnimationMapping* mapping = model ? model->GetAnimationMapping(element.Name) : nullptr;
        // Without a model or a mapping the element is passed over, so the result may be shorter
        // than the input, or empty.
        if (mapping && ComponentsCreator::IsExist(element)) keys.push_back({mapping->WorkerAnimName, element.Name});
    }
    return keys;
}
