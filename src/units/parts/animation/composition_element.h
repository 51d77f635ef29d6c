#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/pool/pool_objects_manager.h"

class Animator;
class SpriteRenderer;
struct ElementData;

/// The puffs at a builder's feet.
class DustParticles : public Component, public IPoolObject {
public:
    void SetSortingOrder(int order);
    void InitialInitialize() override {}
    void Initialize() override {}
    void DestroyObject() override;
};

/// One still or moving picture of a composition. `ComponentsCreator::InstantiateComposition` takes them from the pool.
class CompositionElement : public Component, public IPoolObject {
public:
    /// As designers call it; its clip has the same name.
    const std::string& Name() const { return _name; }

    /// Takes the element's place and look, and stays hidden until it is played.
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

/// The elements of one composition.
class CompositionElements {
public:
    void Add(CompositionElement& element) { _elements.emplace_back(&element); }
    /// The first one of that name; null when there is none.
    CompositionElement* Find(std::string_view name) const;
    template <class Action>
    void ForEach(Action action) const {
        for (const auto& element : _elements)
            if (element) action(*element);
    }

    /// With `isNeedDelayed` the figures of walking workers are left out.
    void Play(bool isNeedDelayed) const;
    /// Hides the figures of walking workers until each is played.
    void HoldWorkersBack() const;
    void SetActive(bool isActive) const;
    void SetVisibility(bool isVisible) const;
    void SetSortingOrder(int order) const;
    void Flip() const;
    /// All go back to the pool, or one.
    void Release();
    void Release(CompositionElement& element);

private:
    std::vector<Ref<CompositionElement>> _elements;
};

/// Which walking worker brings which element to life.
struct WorkerAnimationCompositionElement {
    std::string WorkerAnimName, CompositionElementName;
};
namespace CompositionService {
/// Those of the elements that are figures of workers and have a picture, in their order.
std::vector<WorkerAnimationCompositionElement> GetComparableKeys(std::span<const ElementData> elements);
}  // namespace CompositionService
