#pragma once
#include "engine/core/ref.h"
#include "foundation/logging/debug_logger.h"

/// Base of managers that others reach through static calls. The instance is there from its first `Load` until it is
/// destroyed; static calls answer with a default before that.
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
    static TClassType* Instance() { return _instance.Get(); }
    /// Every manager calls it first in its `Load`.
    void Initialize(TClassType* instance) { _instance = instance; }

private:
    static inline Ref<TClassType> _instance;
};
