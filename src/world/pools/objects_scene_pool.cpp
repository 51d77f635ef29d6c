/*
 * Hands out the ready-made objects of the scene by counting how many are used, and never takes one
 * back. Objects for one kind of building run out, while those for units of any kind are followed
 * by new ones made from the prefab.
 */
#include "world/pools/objects_scene_pool.h"

#include <algorithm>

#include "engine/scene/template.h"
#include "foundation/scene/scene_navigator.h"
#include "world/map_system.h"

void ObjectsScenePool::Describe(Fields<ObjectsScenePool>& f) {
    f.Base<Component>();
    f("kinds", &ObjectsScenePool::_kinds);
    f("units", &ObjectsScenePool::_unitsPool);
}

Object* ObjectsScenePool::GetObjectForUnitBySid(int sid) {
    const auto kind = std::ranges::find(_kinds, sid, &Kind::Sid);
    if (kind == _kinds.end()) return nullptr;
    // The count goes up even when nothing is left: with two objects, the third call gets number 2
    // and returns null.
    const std::size_t number = _usedObjectsCountBySid[sid]++;
    return number < kind->Objects.size() ? kind->Objects[number].Get() : nullptr;
}

Object* ObjectsScenePool::GetObjectForUnitFromType() {
    if (_usedObjectCountByType < _unitsPool.size()) return _unitsPool[_usedObjectCountByType++].Get();
    return Templates::Get().Create(SceneNavigator::Instance().UnitPrefab, &MapSystem::Unit());
}
