#pragma once
#include "gamedata/import/design_export.h"
#include "gamedata/scriptable_object_base.h"

/// Reads sections of the designers' export into models. The functions answer whether there was something to read, and
/// throw `JsonError` with a mistake's place.
namespace ModelReader {

/// Returns a model's records as `T`, the type that the caller knows them to have.
template <class T>
T& RecordsOf(DesignModel& model) {
    return *static_cast<T*>(model.Records().target);
}

/// Reads each field of the model's record from the section of the export that has the field's name.
bool ReadRoot(const DesignExport& data, DesignModel& model);
/// Reads all fields of the model's record from `section` of the export.
bool ReadRecord(const DesignExport& data, const char* section, DesignModel& model);
/// Reads only `field` of the model's record, from `section` of the export.
bool ReadField(const DesignExport& data, const char* section, const char* field, DesignModel& model);

}  // namespace ModelReader
