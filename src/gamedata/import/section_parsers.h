#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamedata/import/design_export.h"
#include "gamedata/scriptable_object_base.h"

struct ShopUnitData;

/// How the export's sections become models.
namespace SectionParsers {

struct Source {
    const DesignExport& Data;
    const ShopUnitData& Shop;          // levels tell what it offers
    std::int64_t Now;                  // Unix seconds
    std::vector<std::string>& Errors;  // for rows that can be left out
};

struct Rule {
    const char* Model;
    /// Answers whether the export has something for the model. Throws `JsonError` with the place of a mistake that
    /// spoils the whole model.
    std::function<bool(const Source&, DesignModel&)> Read;
    /// The sections, and the fields that take their rows; "" is the whole record. None: each field is a section of the
    /// same name.
    std::vector<std::pair<const char*, const char*>> Sections = {};
};
std::vector<Rule> Rules();

}  // namespace SectionParsers
