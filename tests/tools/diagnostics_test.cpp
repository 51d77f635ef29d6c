#include <cstdlib>
#include <nlohmann/json.hpp>

#include "engine/motion/animator.h"
#include "engine/scene/scene.h"
#include "server/configuration/tool_choice.h"
#include "support/game_test.h"
#include "tools/diagnostics/hot_key_test.h"

namespace {

using ::Test::HotKeyTest;

class DiagnosticsTest : public GameTest {
protected:
    DiagnosticsTest() : GameTest(NotStarted()) {
        setenv("CONTENT_ADMIN_KEY", "of this run", 1);
        tools.Source = folder / "source";
    }
    ToolChoice tools;
};

/// The scratch component's static calls work without one in the scene.
TEST_F(DiagnosticsTest, WritesUnitsAndUploadsTestPlayers) {
    ASSERT_TRUE(Start());
    UnitData bakery(703);
    bakery.SetLevel(2);
    HotKeyTest::AddUnit(bakery);
    const Json first = ParseJson(bakery.ToText());
    bakery.SetLevel(5);
    HotKeyTest::AddUnit(bakery);
    HotKeyTest::SaveUnits();
    const Json units = ParseJson(folder.Read("phone/SaveMayor.txt"));
    ASSERT_EQ(units.size(), 1u);
    EXPECT_EQ(units.front(), first);

    folder.Write("phone/StaticAssets/dataJSON/User/UserSave.json", "one");
    folder.Write("phone/StaticAssets/dataJSON/User/TutUserSave.json", "two");
    HotKeyTest::UpdateSaveFile();
    std::map<std::string, std::string> taken;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.Path()))
        if (const std::string name = entry.path().filename(); name.starts_with("_"))
            taken[name] = folder.Read(std::filesystem::relative(entry.path(), folder.Path()));
    EXPECT_EQ(taken, (std::map<std::string, std::string>{{"_TutUserSave.json", "two"}, {"_UserSave.json", "one"}}));
}

TEST_F(DiagnosticsTest, EachSetOfAnimationsMovesACopyOfTheModel) {
    tools.Added = "tools/animation_sets";
    ASSERT_TRUE(Start());
    std::vector<std::string> names;
    for (const auto& copy : Scene::Get().Find("AnimationSets/copies")->Children()) {
        names.push_back(copy->Name);
        EXPECT_EQ(copy->Children().front()->Get<Animator>()->Controller(), Animations::Get().Find(copy->Name));
    }
    EXPECT_EQ(names, (std::vector<std::string>{"hub_pig", "loading_boat", "guide_arrow"}));
}

}  // namespace
