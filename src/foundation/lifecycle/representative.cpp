/*
 * Ends the following of a null `ManagerPointer` with an exception that carries the manager's
 * demangled type name.
 */
#include "foundation/lifecycle/representative.h"

#include <stdexcept>

void ThrowManagerNotLoaded(const std::type_info& manager) {
    throw std::logic_error(DebugLogger::NameOfType(manager) + " is used while it is not loaded");
}
