#include "gamedata/import/model_reader.h"

#include <functional>

namespace ModelReader {
namespace {

const ReadContext& Context() {
    static const ReadContext context = [] {
        ReadContext c;
        c.IgnoreCase = true;
        return c;
    }();
    return context;
}

bool Read(const DesignExport& data, const std::string& section, const std::function<void(const Json&)>& read) {
    const Json* value = data.Section(section);
    if (!value) return false;
    try {
        read(*value);
    } catch (const JsonError& error) {
        throw JsonError(data.Complaint(section, error.what()));
    }
    return true;
}

}  // namespace

bool ReadRoot(const DesignExport& data, DesignModel& model) {
    bool isThere = false;
    // Asks for all sections first, so that they count as read: a mistake in one ends the reading, and the others must
    // not be reported as unread.
    for (const Field& field : model.Table().fields) data.Section(field.name);
    for (const Field& field : model.Table().fields)
        isThere |= ReadField(data, field.name.c_str(), field.name.c_str(), model);
    return isThere;
}

bool ReadRecord(const DesignExport& data, const char* section, DesignModel& model) {
    return Read(data, section, [&](const Json& value) { ReadJson(value, model.Records(), Context()); });
}

bool ReadField(const DesignExport& data, const char* section, const char* field, DesignModel& model) {
    return Read(data, section,
                [&](const Json& value) { model.Table().Find(field)->Set(model.Records().target, value, Context()); });
}

}  // namespace ModelReader
