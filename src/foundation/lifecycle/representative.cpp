#include "foundation/lifecycle/representative.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <string>

void ThrowManagerNotLoaded(const std::type_info& manager) {
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(manager.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    throw std::logic_error(std::string(name ? name.get() : manager.name()) + " is used while it is not loaded");
}
