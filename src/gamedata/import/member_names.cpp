/*
 * Finds the names by trial: every model type reads every section, and each member that a type
 * knows is noted on the way. The values themselves are dropped with the trial models. One reader
 * gathers the names over all trials, beginning with a fixed list of those that code asks for
 * directly.
 */
#include "gamedata/import/member_names.h"

#include <algorithm>
#include <cctype>

#include "gamedata/design_models.h"

namespace {

class MemberReader {
public:
    /// Reads what fits and goes on where something does not: only names are asked for.
    void Read(const Json& node, const Slot& slot) {
        if (!slot.type || !node.is_structured()) return;
        // Caught at each level, so a mistake ends only the node it occurs in, and the reading goes
        // on with that node's neighbours.
        try {
            if (node.is_array()) {
                slot.type->BeginArray(slot, _context);
                for (std::size_t i = 0; i < node.size(); ++i) Read(node[i], slot.type->Element(slot, int(i), _context));
            } else {
                slot.type->BeginObject(slot, _context);
                for (const auto& [key, value] : node.items()) {
                    const Slot member = slot.type->Member(slot, key, _context);
                    // A member that the type does not know is not noted, and nothing below it is
                    // looked at.
                    if (!member.type) continue;
                    std::string name = key;
                    // `tolower` is undefined for negative values, which a plain char of a UTF-8
                    // text can have; hence the unsigned char.
                    std::ranges::transform(name, name.begin(), [](unsigned char c) { return char(std::tolower(c)); });
                    Names.insert(std::move(name));
                    Read(value, member);
                }
            }
        } catch (const JsonError&) {
        }
    }

    // These are asked for one by one, and stand in no model.
    std::set<std::string, std::less<>> Names{
        "enable", "enabled",   "type",    "price",  "instance", "cost",        "levelcost",
        "level",  "happiness", "p",       "infra",  "building", "count",       "shopspawnposition",
        "x",      "y",         "w",       "h",      "out",      "stock",       "materials",
        "bonus",  "reward",    "sid",     "min",    "max",      "probability", "sex",
        "age",    "target",    "visible", "medium", "rare"};

private:
    const ReadContext _context = [] {
        ReadContext context;
        context.IgnoreCase = true;
        return context;
    }();
};

}  // namespace

std::set<std::string, std::less<>> MembersThatAreRead(const DesignExport& design) {
    MemberReader reader;
    for (const auto& [name, section] : design.Root().items()) {
        Json rows = Json::array();  // objects of rows are read as lists, too
        for (const Json& row : section) rows.push_back(row);
        for (const DesignModelType& type : AllDesignModels()) {
            const auto model = type.Make();
            const Slot records = model->Records();
            // Tries the section as the whole record first, then below as the value of each single
            // field, since rules also read sections into fields of other names, such as "cutscene"
            // into "Data".
            reader.Read(section, records);
            for (const Field& field : model->Table().fields)
                reader.Read(rows, {field.type, field.At(records.target), field.flags, nullptr});
        }
    }
    return std::move(reader.Names);
}
