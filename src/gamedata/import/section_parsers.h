#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamedata/import/design_export.h"
#include "gamedata/scriptable_object_base.h"

struct ShopUnitData;

/// How the sections of the designers' export become models.
namespace SectionParsers {

struct Source {
    const DesignExport& Data;
    const ShopUnitData& Shop;          // what the shop offers, which each level of the player lists
    std::int64_t Now;                  // Unix seconds
    std::vector<std::string>& Errors;  // for mistakes in rows that can be left out
};

struct Rule {
    const char* Model;
    /// Reads the model, and answers whether the export has something for it. Throws `JsonError` for a mistake that
    /// spoils the whole model.
    std::function<bool(const Source&, DesignModel&)> Read;
    /// The sections of the export that are read, each with the field of the model that takes its rows; with "", the
    /// section fills the whole record. If the list is empty, each field is read from the section of its name.
    std::vector<std::pair<const char*, const char*>> Sections = {};
};
std::vector<Rule> Rules();

}  // namespace SectionParsers
