/*
 * Merges an overlay into a copy of the sources. MergeSources walks through the overlay's JSON
 * files and LayOver changes the matching content member by member, with IsNamed finding rows in
 * lists. Ordered JSON keeps the members in the order of the sources.
 */
#include "artkit/overlay.h"

#include <algorithm>

namespace artkit {

namespace fs = std::filesystem;
using OrderedJson = nlohmann::ordered_json;

namespace {

// A number is compared by its text, so the name "12" finds both 12 and "12".
bool IsNamed(const OrderedJson& row, const std::string& name) {
    for (const char* member : {"_id", "ID", "Key"}) {
        if (!row.is_object() || !row.contains(member)) continue;
        const OrderedJson& id = row[member];
        return (id.is_string() ? id.get<std::string>() : id.dump()) == name;
    }
    return false;
}

OrderedJson ReadJson(const fs::path& file) {
    const std::string text = ReadFile(file);
    ParseJson(file, text);  // reports a mistake with its place
    return OrderedJson::parse(text, nullptr, true, true);
}

}  // namespace

// Changes base in place: {"a": 1, "b": 2} under {"b": null, "c": 3} becomes {"a": 1, "c": 3}. An
// overlay value that is no object, such as a list, replaces the old one whole.
void LayOver(OrderedJson& base, const OrderedJson& over) {
    if (!over.is_object() || !base.is_structured()) {
        base = over;
        return;
    }
    for (const auto& [name, value] : over.items()) {
        if (base.is_object()) {
            if (value.is_null())
                base.erase(name);
            else
                LayOver(base[name], value);
            continue;
        }
        const auto row = std::find_if(base.begin(), base.end(), [&](const auto& one) { return IsNamed(one, name); });
        if (row == base.end())
            base.push_back(value);
        else if (value.is_null())
            base.erase(row);
        else
            LayOver(*row, value);
    }
}

void MergeSources(const fs::path& source, const fs::path& overlay, const fs::path& merged) {
    // Files left from an earlier merge would otherwise survive.
    fs::remove_all(merged);
    fs::create_directories(merged);
    fs::copy(source, merged, fs::copy_options::recursive);
    for (const auto& entry : fs::recursive_directory_iterator(overlay)) {
        if (entry.path().extension() != ".json") continue;
        const fs::path file = merged / entry.path().lexically_relative(overlay);
        OrderedJson content = fs::exists(file) ? ReadJson(file) : OrderedJson();
        LayOver(content, ReadJson(entry.path()));
        WriteFile(file, content.dump(1) + "\n");
    }
}

}  // namespace artkit
