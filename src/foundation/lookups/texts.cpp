/*
 * Passes requests for texts on to `LocaleManager`, so that callers need not include it.
 */
#include "foundation/lookups/texts.h"

#include <fmt/format.h>

#include "economy/locale/locale_manager.h"

std::string PointerHelper::LoadLocale(std::string_view key) {
    return LocaleManager::GetLocale(key);
}
bool PointerHelper::IsExistLocale(std::string_view key) {
    return LocaleManager::IsExistLocale(key);
}
std::string PointerHelper::LoadTitle(int sid) {
    return LocaleManager::GetTitle(sid);
}
std::string PointerHelper::LoadLocale(WorldName world) {
    // The key holds the enum's number, as in "lands:2:title", so renumbering `WorldName` changes
    // which text is found.
    return LoadLocale(fmt::format("lands:{}:title", int(world)));
}
