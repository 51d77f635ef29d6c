/*
 * Reads small rule sets from JSON text and checks how players are put into test groups and how
 * spending raises their VIP status.
 */
#include "localserver/design_rules.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>

TEST(DesignRules, PlayersKeepTheirGroupAndAllGroupsAreUsed) {
    // Test 2 has no groups and test 9 does not exist. Both drop out of the answer, so asking for
    // 1, 2 and 9 equals asking for 1 alone.
    const auto rules = DesignRules::Read(R"({"datas":[{"_id":1,"groupNames":["a","b"]},{"_id":2}]})", "{}");
    std::set<std::string> answers;
    for (int player = 2; player < 20; ++player) {
        const std::string answer = rules.SelectGroups(std::to_string(player), R"({"ABTests":[1,2,9]})");
        EXPECT_EQ(answer, rules.SelectGroups(std::to_string(player), R"({"ABTests":[1]})"));
        answers.insert(answer);
    }
    EXPECT_EQ(answers, (std::set<std::string>{R"({"ABTests":[{"Id":1,"GroupName":"a"}]})",
                                              R"({"ABTests":[{"Id":1,"GroupName":"b"}]})"}));
}

TEST(DesignRules, TheVipStatusOnlyRises) {
    const auto rules = DesignRules::Read("{}", R"({"VipDatas":[{"stage":1,"bucks":100},{"stage":2,"bucks":500}]})");
    // 99 is below the first stage, 100 would give stage 1 to a player who already has 2, and an
    // array is no player record.
    for (const char* same : {R"({"SpentDollars":99})", R"({"SpentDollars":100,"CurrentVipStatus":2})", "[]"}) {
        Json record = Json::parse(same);
        EXPECT_FALSE(rules.RaiseVipStatus(record)) << same;
    }
    Json record{{"SpentDollars", 500}};
    EXPECT_TRUE(rules.RaiseVipStatus(record));
    EXPECT_EQ(record["CurrentVipStatus"], 2);
    // The status is stored under two keys, which must not drift apart.
    EXPECT_EQ(record["_currentVipStatus"], 2);
}
