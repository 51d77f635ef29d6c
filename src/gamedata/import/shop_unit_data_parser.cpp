/*
 * Turns storage entries into shop items, each with a list of unit instances read from the numbered
 * tables under "instance" or, without these, from the plain price. TryAdd filters and collects the
 * items, and Completed must run after the last of them, because it sorts them by sid and builds
 * the section lists from that order. Both write straight into the ShopUnitData given to the
 * constructor, which is held by reference and must outlive the parser.
 */
#include "gamedata/import/shop_unit_data_parser.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "gamedata/import/json_parser_helper.h"

using namespace JsonParserHelper;

namespace {

std::vector<ScriptableIntInt> Amounts(const Json& node, const std::string& path) {
    bool isGood = false;
    auto amounts = parseScriptableIntInt(node, isGood);
    if (!isGood) throw JsonError(path + ": expected amounts by sid");
    return amounts;
}

}  // namespace

std::vector<UnitInstance> ShopUnitDataParser::GetInstance(const Json& entry) {
    std::vector<UnitInstance> instances;
    // An entry without "instance" gets a single instance with only a cost, or none if it has no
    // price either. TryAdd takes an empty list as the sign that a visible item has nothing to
    // offer.
    if (!containsKey(entry, "instance")) {
        if (containsKey(entry, "price")) instances.emplace_back().Cost = Amounts(entry.at("price"), "price");
        return instances;
    }
    const Json& all = entry.at("instance");
    if (!validated(all, "cost")) return instances;
    // The number of costs decides how many instances there are, and the keys count from "1". With
    // costs "1" and "2" there are two instances, and a "level" under "3" is never read.
    for (std::size_t k = 1; k <= all.at("cost").size(); ++k) {
        const std::string number = std::to_string(k);
        const auto find = [&](const char* name) -> const Json* {
            return containsKey(all, name) && containsKey(all.at(name), number) ? &all.at(name).at(number) : nullptr;
        };
        const auto path = [&](const char* name) { return std::string("instance.") + name + "." + number; };
        const auto value = [&](const char* name) {
            // A table that lacks this number leaves the value at 0, so the designers may fill in
            // only some of the instances.
            return Below(std::string("instance.") + name,
                         [&] { return find(name) ? ParseInt(all.at(name), number) : 0; });
        };
        UnitInstance& instance = instances.emplace_back();
        if (const Json* cost = find("cost")) instance.Cost = Amounts(*cost, path("cost"));
        if (const Json* cost = find("levelcost")) instance.LevelCost = Amounts(*cost, path("levelcost"));
        instance.UserLevel = value("level");
        instance.HappinessLevel = value("happiness");
        instance.Passing = value("p");
        if (find("infra"))
            instance.InfrastructureRequirements =
                parseInfrastructureRequirements(all.at("infra"), number).value_or(InfrastructureRequirement{});
        if (const Json* cell = find("shopSpawnPosition"))
            instance.ShopSpawnPosition =
                Below(path("shopSpawnPosition"), [&] { return Int2(ParseInt(*cell, "x"), ParseInt(*cell, "y")); });
    }
    return instances;
}

void ShopUnitDataParser::TryAdd(const Json& entry) {
    if (!isEnabled(entry)) return;
    auto item = deserelize<ShopUnitDataItem>(entry);
    item.UnitInstance = GetInstance(entry);
    // The section is known only after the entry has been read, so a mistake in the amounts of a
    // material still throws.
    if (item.MarketId == ShopUnitSection::Materials) return;
    if (item.MarketId != ShopUnitSection::Invisible && item.UnitInstance.empty()) return;
    if (containsKey(entry, "devel")) item.LevelCount = int(entry.at("devel").size());
    if (int(item.BackView) == -1) item.BackView = BackViewType::Default;
    _data.dataList.push_back(std::move(item));
}

void ShopUnitDataParser::Completed() {
    std::ranges::stable_sort(_data.dataList, {}, &ShopUnitDataItem::Sid);
    _data.SectionIdentifiers = GetShopSectionIdentifiers(_data.dataList);
}

std::vector<ShopSectionIdentifier> ShopUnitDataParser::GetShopSectionIdentifiers(
    const std::vector<ShopUnitDataItem>& items) {
    std::vector<ShopSectionIdentifier> sections;
    for (const ShopUnitDataItem& item : items) {
        auto section = std::ranges::find(sections, item.MarketId, &ShopSectionIdentifier::Key);
        // The iterator returned by insert points to the new section even if the vector has moved
        // its elements. Items 1, 2 and 3 of sections A, B and A give A with 1 and 3, then B with
        // 2.
        if (section == sections.end()) section = sections.insert(section, {item.MarketId, {}});
        section->Identifiers.push_back(item.Sid);
    }
    return sections;
}
