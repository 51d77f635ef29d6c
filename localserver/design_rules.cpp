/*
 * Turns two texts of design data into rules and applies them to players. `Read` fills the lists of
 * tests and VIP stages, and the other two methods only read them. A player's test group is
 * computed anew from the player's id at each request, so it need not be stored. The VIP status, in
 * contrast, is written into the record that the caller passes in.
 */
#include "localserver/design_rules.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/fields.h"
#include "engine/core/random.h"

namespace {

struct GroupQuery {
    std::vector<int> ABTests;
    static void Describe(Fields<GroupQuery>& f) { f("ABTests", &GroupQuery::ABTests); }
};

// Starts from the test's id and lets each letter seed the next draw, so the same player gets
// unrelated lots in different tests. With three groups, a lot of 7 selects index 1. A change in
// the number of groups can move players to another one.
std::uint64_t LotOf(const std::string& player, int test) {
    std::uint64_t lot = std::uint64_t(test);
    for (const char letter : player) lot = RandomSource(lot + std::uint64_t(letter)).Next();
    return lot;
}

// A missing value, or one that is no integer, counts as 0.
int NumberIn(const Json& record, const char* key) {
    return record.contains(key) && record[key].is_number_integer() ? record[key].get<int>() : 0;
}

}  // namespace

DesignRules DesignRules::Read(const std::string& abTestModel, const std::string& bankDataModel) {
    DesignRules rules;
    for (const Json& test : Json::parse(abTestModel).value("datas", Json::array()))
        rules.AbTests.push_back({NumberIn(test, "_id"), test.value("groupNames", std::vector<std::string>())});
    for (const Json& stage : Json::parse(bankDataModel).value("VipDatas", Json::array()))
        rules.VipStages.push_back({NumberIn(stage, "stage"), NumberIn(stage, "bucks")});
    return rules;
}

std::string DesignRules::SelectGroups(const std::string& player, const std::string& request) const {
    GroupQuery query;
    FromJson(request, query);
    Json groups = Json::array();
    for (const AbTest& test : AbTests)
        if (std::ranges::count(query.ABTests, test.Id) > 0 && !test.Groups.empty())
            groups.push_back(
                {{"Id", test.Id}, {"GroupName", test.Groups[LotOf(player, test.Id) % test.Groups.size()]}});
    return Json{{"ABTests", groups}}.dump();
}

bool DesignRules::RaiseVipStatus(Json& record) const {
    if (!record.is_object()) return false;
    const int before = NumberIn(record, "CurrentVipStatus");
    // Starting from the present status means that it can only rise, and that the stages may come
    // in any order.
    int earned = before;
    for (const VipStage& stage : VipStages)
        if (NumberIn(record, "SpentDollars") >= stage.Bucks) earned = std::max(earned, stage.Status);
    if (earned == before) return false;
    record["_currentVipStatus"] = record["CurrentVipStatus"] = earned;
    return true;
}
