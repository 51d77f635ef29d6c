#include <gtest/gtest.h>

#include "engine/assets/background.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/store/store.h"
#include "engine/ui/canvases.h"
#include "engine/ui/pointers.h"
#include "support/temporary_folder.h"
#include "tools/units_constructor/assembly/info_service.h"
#include "tools/units_constructor/core/input_handler.h"
#include "tools/units_constructor/framework/panels.h"

using namespace UnitsConstructor;

namespace {

TEST(UnitsConstructorInfo, EachLevelOffersWhatTheGamePlaysThere) {
    const auto offered = [](const char* type, int levels, int level) {
        FullUnitData unit;
        unit.TypeName = type;
        unit.Levels.resize(std::size_t(levels));
        unit.Data.Level = level;
        std::string names;
        for (const int key : InfoService::CompositionTypesOf(unit))
            names += std::string(NameOf(CompositionType(key))) + " ";
        return names;
    };
    EXPECT_EQ(offered("Building", 3, 0), "Upgrade ");
    EXPECT_EQ(offered("Building", 3, 1), "Infinity Craft Upgrade ");
    EXPECT_EQ(offered("Building", 3, 2), "Infinity Craft ");
    EXPECT_EQ(offered("Field", 3, 0), "Upgrade ");
    EXPECT_EQ(offered("Field", 3, 1), "Infinity Upgrade Plant ");
    EXPECT_EQ(offered("Field", 3, 2), "Infinity ");
    EXPECT_EQ(offered("Building", 1, 0), "");
}

TEST(UnitsConstructorErrors, OnlyWholeCodesAreKnown) {
    for (const auto& [code, words] : {std::pair{"22", "Unit is Busy"},
                                      {"25", "Section is Busy"},
                                      {"25 - 404", "Server exception"},
                                      {"", "Server exception"}})
        EXPECT_EQ(ErrorPanel::GenerateMessageByErrorCode(code), words);
}

TEST(UnitsConstructorRecords, VectorsAreObjectsAndWhatBelongsToTheRunStaysHere) {
    FullUnitData unit;
    unit.Data.Data = UnitServerData{{{"bakery", {0.5f, -1.25f}, {0, 0}}}};
    EXPECT_EQ(ToJson(unit).find("Data"), std::string::npos + 0) << ToJson(unit);
    EXPECT_EQ(
        ToJson(*unit.Data.Data),
        R"({"SpritesOffset":[{"SpriteName":"bakery","Notification":{"x":0.5,"y":-1.25},"Sprite":{"x":0.0,"y":0.0}}]})");
    UConstructorAnimationData animation;
    animation.State.Changed = true;
    EXPECT_EQ(ToJson(animation).find("Changed"), std::string::npos);
    ElementData element;
    FromJson(R"({"Index":639023456789012345})", element);
    EXPECT_NE(ToJson(element).find("639023456789012345"), std::string::npos);
}

/// The handler on a scene of its own, with the shortcuts of the built content.
class ShortcutsTest : public testing::Test {
protected:
    ShortcutsTest() {
        files.AddFolder("build/content");
        assets.Register<ShortcutsScriptableObject>();
        handler = &scene->Create("input").Add<InputHandler>();
    }
    ~ShortcutsTest() override { scene.reset(); }
    void Begin() {
        shortcuts.emplace();
        handler->SetDependency(*shortcuts);
    }
    /// Frames in which the keys go down, stay down and go up again.
    void Strike(std::initializer_list<Key> keys) {
        for (const bool down : {true, false}) {
            for (const Key key : keys) input.SetKey(key, down);
            Frame();
            Frame();
        }
    }
    void Frame() {
        input.Step();
        scene->Update();
    }
    InputHandler::Action Tell(const char* word) {
        return [this, word] { heard += std::string(word) + " "; };
    }
    std::string Heard() { return std::exchange(heard, {}); }

    std::vector<std::string> logged;
    Log log{[this](Log::Level level, std::string_view line) {
        if (level == Log::Level::Error) logged.emplace_back(line);
    }};
    TemporaryFolder folder;
    Clock clock;
    Files files;
    Store store{folder.Path() / "store.sqlite"};
    Input input;
    ComponentTypes types;
    Routines routines;
    Background background;
    Assets assets;
    Atlases atlases;
    Canvases canvases{{1920, 1080}};
    Pointers pointers;
    std::unique_ptr<Scene> scene = std::make_unique<Scene>();
    InputHandler* handler;
    std::optional<ShortcutService> shortcuts;
    std::string heard;
};
using Names = ShortcutService::Shortcuts;

TEST_F(ShortcutsTest, FireOnlyWhenNothingElseIsHeld) {
    Begin();
    handler->Subscribe(Names::MoveUp, Tell("up"));
    handler->Subscribe(Names::CopyComposition, Tell("copy"));
    handler->Subscribe(Names::CopyComposition, Tell("again"));
    Strike({Key::Up});
    EXPECT_EQ(Heard(), "up ");
    Strike({Key::Up, Key::LeftShift});
    EXPECT_EQ(Heard(), "");
    for (const Key control : {Key::LeftControl, Key::RightControl}) {
        input.SetKey(control, true);
        Frame();
        Frame();
        Strike({Key('c')});
        input.SetKey(control, false);
        Frame();
        EXPECT_EQ(Heard(), "copy ");
    }
    handler->UnSubscribe(Names::CopyComposition);
    handler->IsBlocked = [] { return true; };
    Strike({Key::Up});
    EXPECT_EQ(Heard(), "");
}

TEST_F(ShortcutsTest, TheWheelHasThreeMeaningsByItsModifiers) {
    Begin();
    handler->SubscribeUpAndDown(Names::ScaleUnit, Tell("back"), Tell("nearer"), true);
    handler->SubscribeUpAndDown(Names::ChangeUnitLevel, Tell("next"), Tell("last"), true);
    handler->SubscribeUpAndDown(Names::ChangeSortingOrder, Tell("behind"), Tell("before"), true);
    handler->SubscribeUpAndDown(Names::OpenViewModePanel, Tell("open"), Tell("close"), false);
    const auto turn = [&](Key held) {
        if (held != Key::None) input.SetKey(held, true);
        Frame();
        for (const float notches : {1.0f, -1.0f}) input.Turn(notches), Frame();
        if (held != Key::None) input.SetKey(held, false);
        Frame();
        return Heard();
    };
    EXPECT_EQ(turn(Key::None), "nearer back ");
    EXPECT_EQ(turn(Key::LeftShift), "last next ");
    EXPECT_EQ(turn(Key::RightControl), "before behind ");
    EXPECT_EQ(turn(Key('q')), "open close ");
}

TEST_F(ShortcutsTest, StoredOnesHoldAndDamagedOnesDoNot) {
    Begin();
    ASSERT_EQ(shortcuts->AllShortcuts().size(), 15u);
    store.SetText("Shortcuts",
                  R"([{"Name":"MoveUp","ShortcutKeys":[{"KeyCode":119,"AlternativeKeyCode":0,"SubscribeType":0}]},
                                   {"Name":"MoveDown","ShortcutKeys":[]}])");
    Begin();
    EXPECT_EQ(shortcuts->AllShortcuts().size(), 15u);
    EXPECT_EQ((*shortcuts)[Names::MoveUp][0].KeyCode, 119);
    EXPECT_EQ((*shortcuts)[Names::MoveDown].size(), 1u);
    EXPECT_TRUE(logged.empty());
    store.SetText("Shortcuts", "[{]");
    Begin();
    EXPECT_EQ(shortcuts->AllShortcuts().size(), 15u);
    EXPECT_EQ((*shortcuts)[Names::MoveUp][0].KeyCode, int(Key::Up));
    EXPECT_EQ(logged.size(), 1u);
    EXPECT_THROW((*shortcuts)["Fly"], std::out_of_range);
}

}  // namespace
