#pragma once
#include "gamedata/import/design_export.h"
#include "gamedata/scriptable_object_base.h"

/// Reads sections of the designers' export into models. All answer whether there was something to read, and throw
/// `JsonError` with the place of a mistake.
namespace ModelReader {

/// A model's records, which the caller knows the type of.
template <class T>
T& RecordsOf(DesignModel& model) {
    return *static_cast<T*>(model.Records().target);
}

/// Each field of the records is a section of the same name.
bool ReadRoot(const DesignExport& data, DesignModel& model);
/// One section holds the whole record.
bool ReadRecord(const DesignExport& data, const char* section, DesignModel& model);
/// One section is one field.
bool ReadField(const DesignExport& data, const char* section, const char* field, DesignModel& model);

}  // namespace ModelReader
