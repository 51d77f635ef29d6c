/*
 * Checks the kinds of units, read from short JSON, and what is derived from them: capacities,
 * level records, income, and the lists of animations and sprites to deliver. AdminUnitController
 * joins a kind with a unit and follows the unit's level as it changes, so a test sets the level
 * and asks the same controller again.
 */
#include <gtest/gtest.h>

#include "engine/core/random.h"
#include "gamedata/delivery/asset_delivery.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "units/admin_unit_controller.h"

namespace {

template <class T>
T Read(std::string_view json) {
    // Fields that the JSON leaves out keep the defaults of T.
    T value;
    FromJson(json, value);
    return value;
}

TEST(UnitKinds, LevelsAddTheDifferenceToCapacities) {
    const auto house = Read<StoreHouseAdminItem>(
        R"({"devel": {"1": {"Capacity": 100}, "2": {"Capacity": 150}, "3": {"Capacity": 250}}})");
    // A level adds only what it has beyond the one before: 100, then 150 - 100 = 50, then 250 -
    // 150 = 100. Level 0 and levels past the last add nothing.
    const int steps[] = {0, 100, 50, 100, 0, 0};
    for (int level = 0; level < 6; ++level) EXPECT_EQ(house.DeltaCapacity(level), steps[level]) << level;
    EXPECT_EQ(DecoreAdminItem().DeltaCapacity(1), 0);
}

TEST(UnitKinds, ABuildingSeesItsRecordFromItsLevel) {
    const auto kind = Read<LivingAdminItem>(R"({"devel": [
        {"Id": 1, "time": 10, "CoinAmount": 3, "Cost": [{"Key": 5, "Value": 1}]}, {"Id": 2, "Cost": [{"Key": 5}, {"Key": 7}]}]})");
    UnitData unit(20);
    const AdminUnitController admin(unit, &kind);
    // Offsets count from the unit's present level; 0 stands for no record.
    const auto id = [&](int offset) { return admin.Level(offset) ? admin.Level(offset)->Id : 0; };

    EXPECT_TRUE(id(0) == 0 && id(1) == 1 && admin.IsFoundation() && admin.IsCanUpgrade() && !admin.IsDonate());
    unit.SetLevel(1);
    EXPECT_TRUE(id(-1) == 0 && id(0) == 1 && id(1) == 2 && !admin.IsFoundation() && admin.IsPreLimitLevel() &&
                admin.IsDonate());
    unit.SetLevel(2);
    // Offsets that lead too far stop at the ends: no record below level 1, and the last record
    // above level 2.
    EXPECT_TRUE(id(-10) == 0 && id(-1) == 1 && id(0) == 2 && id(1) == 2 && id(10) == 2);
    EXPECT_TRUE(admin.IsLimitLevel() && !admin.IsPreLimitLevel() && !admin.IsCanUpgrade() && !admin.IsDonate());

    EXPECT_EQ(admin.Level<LivingLevelItem>(-1)->CoinAmount, 3);
    EXPECT_TRUE(admin.AdminDataByCast<LivingAdminItem>() && !admin.AdminDataByCast<CityHallAdminItem>());
    EXPECT_THROW(AdminUnitController(unit, nullptr), std::invalid_argument);
    // The kind itself counts records from 0 and does not stop at the ends, so of two records the
    // last is Level(1).
    EXPECT_THROW(kind.Level(2), std::out_of_range);
}

TEST(UnitKinds, KindsWithoutLevelsAreNeverAskedForThem) {
    UnitData unit(70);
    const ResourceAdminItem tree;
    const AdminUnitController admin(unit, &tree);
    // The controller answers with null where the kind itself would throw.
    EXPECT_TRUE(!admin.Level(0) && !admin.Level(1) && !admin.IsFoundation());
    EXPECT_THROW(tree.Level(0), std::logic_error);

    const auto bridge = Read<BridgeAdminItem>(R"({"devel": [{"Id": 1, "time": 5}]})");
    EXPECT_EQ(bridge.Level(0).Id, 1);
    EXPECT_THROW(bridge.Level<UnitLevelItem>(0), std::logic_error);
    const AdminUnitController single(unit, &bridge);
    EXPECT_FALSE(single.IsFoundation());  // nothing to build up to
}

TEST(UnitKinds, GoldenIncomeIsRolledForEachPart) {
    Random random(7);
    const auto level = Read<GoldenLevelItem>(R"({"Income": [{"Sid": 7, "Count": 3, "Probability": 100},
        {"Sid": 7, "Count": 3, "Probability": 100}, {"Sid": 8, "Count": 1}, {"Sid": 9, "Count": 1, "Probability": 30}]})");
    int rare = 0;
    for (int i = 0; i < 1000; ++i) {
        const auto income = level.CalculatedIncome();
        // The two certain parts for 7 are rolled separately and add up to 3 + 3 = 6. A part
        // without a Probability doesn't come at all.
        ASSERT_TRUE(income.Get(7) == 6 && !income.Contains(8));
        rare += income.Get(9);
    }
    // At 30 percent, 1000 rolls give about 300, with a standard deviation of about 14.5, so 50
    // leaves room for more than three of them.
    EXPECT_NEAR(rare, 300, 50);
}

TEST(AssetDelivery, ListsWhatKindsNeed) {
    const auto kind = Read<CityHallAdminItem>(R"({"ID": 300, "View": "hall", "Preview": "hall", "devel": [
        {"Id": 1, "View": "hall_1", "Animation": {"Upgrade": "up", "Craft": "work"}}, {"Id": 2, "View": "hall_1"}]})");
    const auto animations = MultilevelService::GetAnimationCollection({&kind});
    ASSERT_EQ(animations.at(0).Compositions.size(), 2u);
    // Craft comes ahead of Upgrade, although the JSON names it second.
    EXPECT_EQ(animations[0].Compositions[0].ToString(), "300;1;hall_1;work;");
    // The building's view and preview share a picture, as do its two levels, and a shared picture
    // is listed once.
    EXPECT_EQ(MultilevelService::GetSpritesData({&kind}).at(0).Sprites, (std::vector<std::string>{"hall", "hall_1"}));

    AssetDelivery::AnimationData wave{"Mayor_wave", "1", "Hall", AssetDelivery::Group::CutScene, false, false, {}};
    EXPECT_EQ(wave.AnimationUniqueName(), "1_Hall_CutScene_Mayor_wave");
    // A cut scene's atlas is named after the part of the animation's name before the underscore;
    // for MainLvl below the name is left out.
    EXPECT_EQ(wave.SpriteAtlasName(), "1_Hall_CutScene_Mayor");
    wave.Group = AssetDelivery::Group::MainLvl;
    EXPECT_EQ(wave.SpriteAtlasName(), "1_Hall_MainLvl");
}

}  // namespace
