#pragma once
#include <typeinfo>

#include "engine/core/ref.h"
#include "foundation/logging/debug_logger.h"

/// Throws a `std::logic_error` that names the manager which is not loaded.
[[noreturn]] void ThrowManagerNotLoaded(const std::type_info& manager);

/// A pointer to a manager, or null. Following it while it is null throws.
template <class T>
class ManagerPointer {
public:
    explicit ManagerPointer(T* manager) : _manager(manager) {}
    operator T*() const { return _manager; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!_manager) ThrowManagerNotLoaded(typeid(T));
        return *_manager;
    }

private:
    T* _manager;
};

/// Base of managers that others reach through static calls. The instance is there from its first `Load` until it is
/// destroyed. Outside that time, static calls with a default test `Instance()` and answer the default; all others, such
/// as `StockManager::Data()`, throw.
template <class TClassType>
class Representative : public Watched {
public:
    static bool IsAvailable() {
        if (_instance) return true;
        DebugLogger::Warning(static_cast<TClassType*>(nullptr),
                             "Instance not connected yet! The representative will return the default value.",
                             LogColor::Aquamarine);
        return false;
    }

protected:
    static ManagerPointer<TClassType> Instance() { return ManagerPointer<TClassType>(_instance.Get()); }
    /// Makes this manager the one that `Instance` returns. Every manager calls it first in its `Load`.
    void Initialize(TClassType* instance) { _instance = instance; }

private:
    static inline Ref<TClassType> _instance;
};
