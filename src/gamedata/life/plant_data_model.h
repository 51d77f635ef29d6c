/*
 * Finds the look of a crop by its sid: Describe exposes the rows, and ListModel indexes them by
 * sId when the data is loaded.
 */
#pragma once
#include "gamedata/list_model.h"
#include "gamedata/names.h"

/// How a crop looks on its field.
struct PlantItem {
    int sId = 0;
    std::string View;
    static void Describe(auto& f) {
        f("ID", &PlantItem::sId);
        f("View", &PlantItem::View, NamesPicture);
    }
};
struct PlantCollection {
    std::vector<PlantItem> Items;
    static void Describe(auto& f) { f("Items", &PlantCollection::Items); }
};
class PlantDataModel final : public ListModel<&PlantCollection::Items, &PlantItem::sId> {};
