#pragma once
#include <map>
#include <vector>

#include "engine/scene/scene.h"

/// Ready-made root objects for units, so that a loading world has to make fewer. Each is handed out once.
class ObjectsScenePool : public Component {
public:
    /// Ready-made objects of the scene that only buildings of one kind use.
    struct Kind {
        int Sid = 0;
        std::vector<Ref<Object>> Objects;
        static void Describe(Fields<Kind>& f) {
            f("Sid", &Kind::Sid);
            f("Objects", &Kind::Objects);
        }
    };

    /// The next ready-made object for a building of this kind; null when none is left.
    Object* GetObjectForUnitBySid(int sid);
    /// A root object for a unit of any kind, newly made when those of the scene are in use.
    Object* GetObjectForUnitFromType();

    static void Describe(Fields<ObjectsScenePool>& f);

private:
    std::vector<Kind> _kinds;
    std::vector<Ref<Object>> _unitsPool;
    std::size_t _usedObjectCountByType = 0;
    std::map<int, std::size_t> _usedObjectsCountBySid;
};
