#pragma once
#include <memory>
#include <string_view>

#include "engine/core/ordered_map.h"
#include "engine/scene/component.h"
#include "foundation/lifecycle/manager.h"

/// Stands for a class of managers, in lists and as the key of a map, and makes managers of the class.
struct ManagerType {
    std::string_view Name;
    std::unique_ptr<IManager> (*Make)();
    void (*CheckRecords)();  // tries the stored records, see `ISavableV2`; does nothing for a manager without records
};

template <std::derived_from<IManager> T>
const ManagerType& TypeOfManager() {
    static constexpr ManagerType type{component_detail::NameOfClass<T>(),
                                      []() -> std::unique_ptr<IManager> { return std::make_unique<T>(); },
                                      [] {
                                          if constexpr (requires { T::CheckRecords(); }) T::CheckRecords();
                                      }};
    return type;
}

/// All managers of the running game in order of creation.
using Managers = OrderedMap<const ManagerType*, std::unique_ptr<IManager>>;
