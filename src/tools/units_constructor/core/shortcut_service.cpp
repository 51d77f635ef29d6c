/*
 * Builds the developer's list of shortcuts once, in the constructor, and then answers lookups by
 * name from it. Stored entries come first and defaults fill the gaps, matched by name. The store
 * is written only when a default had to be added.
 */
#include "tools/units_constructor/core/shortcut_service.h"

#include <algorithm>
#include <stdexcept>

#include "engine/store/store.h"

namespace UnitsConstructor {

ShortcutService::ShortcutService() {
    const auto* defaults = Assets::Load<ShortcutsScriptableObject>("Data/Shortcuts");
    if (!defaults) return;
    if (Store::Get().Has(ShortcutsKey)) {
        try {
            // Reading may stop halfway, so the handler overwrites the whole list and returns
            // before anything is written.
            FromJson(Store::Get().GetText(ShortcutsKey), _allShortcuts);
        } catch (const JsonError& e) {
            // The damaged shortcuts stay stored, for the developer to mend.
            Log::Error("the stored shortcuts are damaged, so the defaults hold: {}", e.what());
            _allShortcuts = defaults->Shortcuts;
            return;
        }
    }
    // An entry without keys counts as missing, so the loop below puts back the default of that
    // name.
    std::erase_if(_allShortcuts, [](const ShortcutDataItem& shortcut) { return shortcut.ShortcutKeys.empty(); });
    // Counted after the erasing: 15 stored with one emptied gives 14, and the restored default
    // makes 15, which is written.
    const std::size_t known = _allShortcuts.size();
    for (const ShortcutDataItem& shortcut : defaults->Shortcuts)
        if (std::ranges::find(_allShortcuts, shortcut.Name, &ShortcutDataItem::Name) == _allShortcuts.end())
            _allShortcuts.push_back(shortcut);
    if (_allShortcuts.size() > known) Store::Get().SetText(ShortcutsKey, ToJson(_allShortcuts));
}

const ShortcutKeys& ShortcutService::operator[](std::string_view name) const {
    const auto found = std::ranges::find(_allShortcuts, name, &ShortcutDataItem::Name);
    if (found == _allShortcuts.end()) throw std::out_of_range("there is no shortcut " + std::string(name));
    return found->ShortcutKeys;
}

}  // namespace UnitsConstructor
