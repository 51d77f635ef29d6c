/*
 * Feeds small pieces of JSON to the game data models and checks what their lookups and formulas
 * answer, including for duplicate, unknown and broken entries. The fixture registers the models
 * first; a test then writes its JSON as an asset and loads it back through Assets, the way a model
 * is read from a file. The last tests need no assets: they check the change between grid and world
 * coordinates, and the territory outline that is read back through it.
 */
#include <gtest/gtest.h>

#include "engine/assets/fixture.h"
#include "gamedata/common/common_game_data_model.h"
#include "gamedata/economy/formula_model.h"
#include "gamedata/game_data.h"
#include "gamedata/presentation/composition_data_model.h"
#include "gamedata/world/territory_outline.h"
#include "gamedata/world/vector_extension.h"

namespace {

class ModelsTest : public AssetTest {
protected:
    ModelsTest() { RegisterGameDataModels(assets); }
    // The asset's name is derived from the class of T, so a test supplies only the type and the
    // text. A second call for the same T writes to the same file name.
    template <class T>
    const T& Model(std::string_view json) {
        const std::string name = "models/" + std::string(component_detail::NameOfClass<T>());
        Write(name + ".json", json);
        return *Assets::Load<T>(name);
    }
};

TEST_F(ModelsTest, MasterRecordsAreGroupedInOnePass) {
    const auto& table = Model<CommonGameDataModel>(R"({"Data": [
        {"ID": 1, "Relation": [2, 3], "Title": "one", "Profit": [{"Sid": 50}]}, {"ID": 2, "Relation": [4]}, {"ID": 1, "Title": "again"},
        {"ID": 12, "Relation": [14, 15]}, {"ID": 11, "Relation": [12, 13], "Profit": [{"Sid": 51}, {"Sid": 50}]},
        {"ID": 4, "Relation": [15]}]})");
    // Starts with 99 in the result to show that groups are appended to what the caller already
    // has.
    const auto group = [&](std::vector<int> sids) {
        std::vector<int> result{99};
        table.GetConnectednessByTwoWays(result, sids);
        return result;
    };
    using Sids = std::vector<int>;
    // Record 1 opens the group 2, 3, 1. Record 2 is already in it and adds 4, and the last record,
    // 4, adds 15.
    EXPECT_EQ(group({4}), (Sids{99, 2, 3, 1, 4, 15}));
    EXPECT_EQ(group({12}), (Sids{99, 14, 15, 12}));
    // Record 11 opens a group of its own although it names 12, because 11 itself was in no group
    // yet. So 13 brings 12, 13, 11; then 12 adds 14 and 15 from its own group, without repeating
    // itself; 1000 adds nothing.
    EXPECT_EQ(group({13, 12, 1000}), (Sids{99, 12, 13, 11, 14, 15}));
    EXPECT_EQ(group({15}), group({4}));  // two groups have it, and the first one counts
    Sids named{3};
    // Here only the records asked for are followed, one step deep: 1 brings itself and 2, as 3 is
    // there already, 77 is unknown, and 2 brings 4.
    table.GetConnectednessByMainSid(named, {1, 77, 2});
    EXPECT_EQ(named, (Sids{3, 1, 2, 4}));
    EXPECT_EQ(table.GetProductionSources(50), (Sids{1, 11}));

    // Of two records with one ID the first is found, though the table still counts both.
    EXPECT_EQ(table.GetItem(1)->Title, "one");
    EXPECT_EQ(table.All().size(), 6u);
    logged.clear();
    // An unknown ID gives an empty record with sId 0, not null, so callers may use the result
    // without a test.
    EXPECT_EQ(table.GetItem(78)->sId, 0);
    EXPECT_EQ(table.GetItem(78)->sId, 0);  // in the same frame, so it is not logged again
    EXPECT_EQ(table.GetItem()->sId, 0);
    EXPECT_EQ(logged, std::vector<std::string>{"Not found common game data for sid: 78"});
}

TEST_F(ModelsTest, CompositionsFindTheirStagesAndWorkers) {
    const auto& model = Model<CompositionDataModel>(R"({
        "AnimationMapping": [{"WorkerAnimName": "Saw", "ElementDataNames": ["c_d_e"]}, {"WorkerAnimName": "Dig", "ElementDataNames": ["dig"]}],
        "_dataCollection": [{"Name": "wheat"}, {"Name": "wheat_1", "Elements": [{"Coords": {"x": 1, "y": 2}}]}, {"Name": "wheat_2"}, {"Name": "wheat"}]})");
    EXPECT_EQ(model.GetData("wheat"), &model.DataCollection()[0]);
    EXPECT_FALSE(model.GetData("rye"));
    // The stages are the names with a number after them; the two rows named just wheat are not
    // among them.
    ASSERT_EQ(model.GetCulture("wheat").size(), 2u);
    // The JSON gives no order, so this is the default.
    EXPECT_EQ(model.GetCulture("wheat")[0]->Elements[0].SortingOrder, 1);
    // Case is ignored, and a longer name that ends in the element's name matches. A shorter one,
    // such as D_E below, does not.
    EXPECT_EQ(model.GetAnimationMapping("A_B_C_D_E")->WorkerAnimName, "Saw");
    EXPECT_EQ(model.GetAnimationMapping("C_D_E")->WorkerAnimName, "Saw");
    EXPECT_EQ(model.GetAnimationMapping("Dig")->WorkerAnimName, "Dig");
    EXPECT_FALSE(model.GetAnimationMapping("D_E"));
}

TEST_F(ModelsTest, FormulasAreReadByTokens) {
    const auto& formulas = Model<FormulaModel>(R"json({"formulas": [
        {"Key": "log", "Value": "y*2+Log10(x)"}, {"Key": "exp", "Value": "x*2+Exp(y)"}, {"Key": "pow", "Value": "pow(x, 2) + Log(8,2)"},
        {"Key": "comma", "Value": "x*1,5"}, {"Key": "floor", "Value": "x", "RoundingType": 1}, {"Key": "ceiling", "Value": "x", "RoundingType": 2},
        {"Key": "round", "Value": "x"}, {"Key": "other", "Value": "x", "RoundingType": 7}, {"Key": "half", "Value": "7/x"},
        {"Key": "broken", "Value": "sin(x)"}]})json");
    // Key, x, y and the result. The log row is 3 * 2 + 2 = 8 and the pow row 9 + 3 = 12. A comma
    // between digits is a decimal point in x*1,5 but parts the arguments in Log(8,2). Without a
    // RoundingType halves go to the even number: 4.5 and 3.5 both give 4. Values too large for an
    // int, 7/0 among them, end at 2147483647.
    const std::tuple<const char*, double, double, int> cases[] = {
        {"log", 100, 3, 8},          {"exp", 4, 0, 9},
        {"pow", 3, 0, 12},           {"comma", 3, 0, 4},
        {"round", 0.5, 0, 0},        {"round", 1.5, 0, 2},
        {"round", 2.5, 0, 2},        {"round", -2.5, 0, -2},
        {"floor", -0.5, 0, -1},      {"ceiling", 0.1, 0, 1},
        {"other", 5, 0, -1},         {"half", 2, 0, 4},
        {"round", 1e7, 0, 10000000}, {"round", 1e15, 0, 2147483647},
        {"half", 0, 0, 2147483647},  {"broken", 1, 0, 0}};
    for (const auto& [key, x, y, result] : cases) EXPECT_EQ(formulas.Evaluate(key, x, y), result) << key << " " << x;
    // An unknown key throws, unlike a formula that can't be read, which gives 0.
    EXPECT_THROW(formulas.Evaluate("none", 1), std::out_of_range);
    EXPECT_EQ(logged.size(), 1u);
}

TEST(VectorExtension, LeadsToTheFlatWorldAndBack) {
    using namespace VectorExtension;
    // A step along x goes right and down by 0.2295 and 0.114, a step along y left and down by as
    // much. So 10, 20 is (10 - 20) * 0.2295 = -2.295 across.
    const std::pair<Vec2, Vec2> cases[] = {{{0, 0}, {0, 0}},
                                           {{1, 0}, {0.2295f, -0.11403385f}},
                                           {{1, 1}, {0, -0.2280677f}},
                                           {{10, 20}, {-2.295f, -3.4210155f}}};
    for (const auto& [cell, world] : cases) {
        EXPECT_NEAR(worldDimension(cell).x, world.x, 1e-6);
        EXPECT_NEAR(worldDimension(cell).y, world.y, 1e-6);
        // The tolerance is wider than above because the way back enlarges rounding errors.
        EXPECT_NEAR(gridDimension(worldDimension(cell)).x, cell.x, 1e-5);
        EXPECT_NEAR(gridDimension(worldDimension(cell)).y, cell.y, 1e-5);
    }
}

/// A territory's cells as a drawing; its outline as corners of the grid.
std::string OutlineOf(const std::vector<std::string>& rows) {
    // The width is taken from the first row, so there must be one, and the others must be as long.
    const Int2 size(int(rows[0].size()), int(rows.size()));
    LinearMatrix state(size);
    std::vector<Int2> cells;
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y)
            if (rows[std::size_t(y)][std::size_t(x)] == '#') {
                state.Set({std::int16_t(x), std::int16_t(y), 1, true});
                cells.push_back({x, y});
            }
    std::string outline;
    for (const Vec2 point : TerritoryOutline::Of(cells, state, size)) {
        // The outline comes in world coordinates. Dropping the sign keeps a corner just below zero
        // from being printed as -0.
        const Vec2 cell = VectorExtension::toGridDimension(point);
        outline += fmt::format("{:.0f},{:.0f} ", std::abs(cell.x), std::abs(cell.y));
    }
    return outline;
}

TEST(TerritoryOutline, GoesAroundTheCells) {
    // Corners lie on the far side of the last cell: cells 1 to 4 across end at 5. Points along a
    // straight edge are left out.
    EXPECT_EQ(OutlineOf({"......", ".####.", ".####.", ".####.", "......"}), "1,1 5,1 5,4 1,4 ");
    EXPECT_EQ(OutlineOf({"........", ".####...", ".####...", ".######.", ".######.", "........"}),
              "1,1 5,1 5,3 7,3 7,5 1,5 ");
}

}  // namespace
