#pragma once
#include <algorithm>
#include <cstddef>
#include <vector>

#include "engine/scene/scene.h"

/// A store of objects made in advance, each handed out once, in their order.
template <class T>
class ContainerBase : public Component {
public:
    /// The original of which the objects in the store are copies.
    T* Original() const { return _original.Get(); }

    /// Hands out the next object; null once all are in use.
    T* Pull() { return _indexer < _objectPool.size() ? _objectPool[_indexer++].Get() : nullptr; }
    /// Adds an object. False when it is in the store already.
    bool Push(T& object) {
        const bool isKnown = std::ranges::any_of(_objectPool, [&](const Ref<T>& own) { return own == &object; });
        if (!isKnown) _objectPool.emplace_back(&object);
        return !isKnown;
    }

    static void Describe(Fields<ContainerBase>& f) {
        f.template Base<Component>();
        f("original", &ContainerBase::_original);
    }

private:
    Ref<T> _original;
    std::vector<Ref<T>> _objectPool;
    std::size_t _indexer = 0;
};

class TerritoryContainer : public ContainerBase<Object> {};
class UnitContainer : public ContainerBase<Object> {};
