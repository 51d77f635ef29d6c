#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/pool/pool_objects_manager.h"

class Animator;
class SpriteRenderer;
struct ElementData;

/// The puffs of dust at a builder's feet.
class DustParticles : public Component, public IPoolObject {
public:
    void SetSortingOrder(int order);
    void InitialInitialize() override {}
    void Initialize() override {}
    void DestroyObject() override;
};

/// One still or moving picture of a composition, a group of pictures around a building, such as a builder on a
/// scaffold. `ComponentsCreator::InstantiateComposition` takes these elements from the pool.
class CompositionElement : public Component, public IPoolObject {
public:
    /// The element's name in the design data, and that of its animation clip.
    const std::string& Name() const { return _name; }

    /// Takes over the element's place and look from the design data. The element stays hidden until `Play`.
    void SetUp(const ElementData& element);
    void AttachDust();
    void Play();
    void SetSortingOrder(int order);
    void SetVisibility(bool isVisible);
    void Flip();

    void InitialInitialize() override;
    void Initialize() override;
    void DestroyObject() override;

private:
    std::string _name;
    SpriteRenderer* _renderer = nullptr;
    Animator* _animator = nullptr;
    Ref<DustParticles> _dustParticles;
    int _sortingOrderOverride = 0;
};

class CompositionElements {
public:
    void Add(CompositionElement& element) { _elements.emplace_back(&element); }
    /// The composition's first picture with this name; null when there is none.
    CompositionElement* Find(std::string_view name) const;
    template <class Action>
    void ForEach(Action action) const {
        for (const auto& element : _elements)
            if (element) action(*element);
    }

    /// Plays all pictures of the composition; with `isNeedDelayed` without the figures of workers still on their way.
    void Play(bool isNeedDelayed) const;
    /// Hides the figures of workers still on their way, until each figure is played.
    void HoldWorkersBack() const;
    void SetActive(bool isActive) const;
    void SetVisibility(bool isVisible) const;
    void SetSortingOrder(int order) const;
    void Flip() const;
    /// Gives all pictures of the composition back to the pool, or only `element`.
    void Release();
    void Release(CompositionElement& element);

private:
    std::vector<Ref<CompositionElement>> _elements;
};

/// Pairs the animation of a walking worker with the picture at the building that starts when the worker arrives.
struct WorkerAnimationCompositionElement {
    std::string WorkerAnimName, CompositionElementName;
};
namespace CompositionService {
/// Finds the figures of workers among a composition's elements, in their order, but for those without a picture.
std::vector<WorkerAnimationCompositionElement> GetComparableKeys(std::span<const ElementData> elements);
}  // namespace CompositionService
