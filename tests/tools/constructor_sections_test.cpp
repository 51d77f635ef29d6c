/*
 * Drives the units constructor through its screens with scripted steps and checks what ends up in
 * its source files. The fixture copies the design data, texts and models into the temporary
 * folder, so `content` stays as the reference to compare with. The scripts also make the local
 * server fail, wait or hold a section, and some tests change the source files directly, as another
 * user would. Marks travel in two stages: leaving their section sends them, and the save in the
 * serialize section writes them to the sources.
 */
#include <fmt/format.h>

#include <cstdlib>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/app/application.h"
#include "engine/net/http.h"
#include "localserver/local_server.h"
#include "localserver/units_catalogue.h"
#include "server/configuration/app_config_root.h"
#include "server/configuration/tool_choice.h"
#include "server/requests/content_operations.h"
#include "support/game_test.h"

namespace {

namespace fs = std::filesystem;

/// The units constructor as `./play --constructor` starts it, on a copy of the sources that it writes to.
class ConstructorSectionsTest : public GameTest {
protected:
    // `NotStarted` keeps the base class from starting the game, because the environment, the
    // copied sources and the tool choice must be in place before `Open` makes it.
    ConstructorSectionsTest() : GameTest(NotStarted()) {
        // The last argument replaces a value that the environment already has, so a run does not
        // depend on the shell it starts from.
        setenv("CONSTRUCTOR_ADMIN_PASSWORD", Password, 1);
        setenv("CONTENT_ADMIN_KEY", "of this run", 1);
        fs::create_directories(folder / "source");
        for (const char* part : {"design", "texts", "models"})
            fs::copy(fs::path("content") / part, folder / "source" / part, fs::copy_options::recursive);
        // Set before `Open`, since making the game passes `ToolChoice::Sources()` to its server.
        tools.IsConstructor = true;
        tools.Source = folder / "source";
        Open();
    }
    // Quits here because `tools` is still alive in this body; it would be gone by the time the
    // base class's destructor runs.
    ~ConstructorSectionsTest() override { Quit(); }
    // Uses `Launch` and not `Start`, which would wait for a city, while the constructor opens on
    // its own introductory screen.
    void Open() {
        Launch();
        Play("wait 8 ; tap introductory/start ; wait 0.5");
    }
    /// The files that the tool writes are still those that it began with.
    void ExpectSameModels(std::initializer_list<const char*> names) const {
        for (const std::string name : names) {
            // "Composition" stands for models/CompositionDataModel.json. The texts are compared as
            // they are, so a mere change of order or spacing in the file fails too.
            const std::string file = "models/" + name + "DataModel.json";
            std::ostringstream before;
            before << std::ifstream("content/" + file).rdbuf();
            EXPECT_EQ(folder.Read("source/" + file), before.str()) << name;
        }
    }
    // Reads the marks from the written file, not from the screen. They are keyed by name, so the
    // order of the rows does not matter to a comparison.
    Json Marks() const {
        const Json model = ParseJson(folder.Read("source/models/AnimationMandatoryDataModel.json"));
        Json marks;
        for (const Json& row : model["_animationMandatoryDatas"]) marks[row["Name"].get<std::string>()] = row["State"];
        return marks;
    }

    static constexpr const char* Password = "Xylophone";
    ToolChoice tools;
};

TEST_F(ConstructorSectionsTest, AMarkReachesTheSourcesAndNothingElseChanges) {
    const Json before = Marks();
    EXPECT_EQ(before["Smoke_Thin"]["Important"], false);
    Play("tap markingButton ; wait 1 ; tap items/animation[4] ; tap important ; tap marks/board/close ; wait 0.1");

    // Without a good answer the section stays open, and the next try sends the same marks.
    for (const char* text : {"www.isNetworkError", "Request error"}) AllowError(text);
    // Four ways to go wrong: no connection, no answer, an answer that cannot be read, and an error
    // code from the server. After each one the title must still be that of the marking section.
    for (const char* trouble : {"server offline markedAnimations/write next", "server delay forever",
                                "server body nonsense markedAnimations/write next", "server error 30"}) {
        Play(fmt::format("{} ; tap marking/back ; wait shown error", trouble));
        // The server is put right before the window is closed, so one trouble does not run into
        // the next.
        Play("server online ; tap error/board/close ; wait 0.1 ; expect marking/title Marking");
    }
    Play("tap marking/back ; wait 1 ; tap serializeButton ; wait 0.5");
    // The marks have been sent by now, but the save itself fails. The sources must therefore still
    // equal `before`.
    Play("server offline saveData/saveJson next ; tap serialize/save ; wait 1 ; tap error/board/close ; wait 0.1");
    EXPECT_EQ(Marks(), before);
    Play("tap serialize/save ; wait 1 ; tap settingsButton");  // it has led back to the menu
    Json after = Marks();
    EXPECT_EQ(after["Smoke_Thin"]["Important"], true);
    // The row keeps all seven members of its state, not just the one that was changed.
    EXPECT_EQ(after["Smoke_Thin"].size(), 7u);
    // Puts the one expected difference back, so that the comparison of the whole then covers every
    // other mark.
    after["Smoke_Thin"] = before["Smoke_Thin"];
    EXPECT_EQ(after, before);
    ExpectSameModels({"Composition", "IsometricOffsets"});
}

// The held section refuses the marks when the section is left. After it is freed, the section is
// entered and left again without another tap on `important`, so the mark that is saved can only be
// the one kept from the first visit.
TEST_F(ConstructorSectionsTest, MarksThatAnotherDeviceKeepsOutGoWithTheNextVisit) {
    AllowError("Request error 25");
    Play("tap markingButton ; wait 1 ; tap items/animation[4] ; tap important ; tap marks/board/close ; wait 0.1");
    Play("server hold marks ; tap marking/back ; wait shown error ; tap error/board/close ; wait 0.1");
    Play("tap securityButton ; wait 1 ; tap security/password ; type Xylophone ; tap freeMarks ; wait 1");
    Play("tap security/back ; wait 0.5 ; tap markingButton ; wait 1 ; tap marking/back ; wait 0.5");
    Play("tap serializeButton ; wait 0.5 ; tap serialize/save ; wait 1");
    EXPECT_EQ(Marks()["Smoke_Thin"]["Important"], true);
}

TEST_F(ConstructorSectionsTest, TheWindowStaysUntilItsLastErrorIsRead) {
    AllowError("Request error 25");
    // Closing the window sends the marks too. The hold makes that fail, and the error has to be on
    // the screen while the application keeps running; only the second `close` ends it.
    Play("tap markingButton ; wait 1 ; server hold marks ; close ; wait 1 ; expect board/description Server exception");
    EXPECT_FALSE(App().Quits());
    Play("close ; wait ended");
}

TEST_F(ConstructorSectionsTest, AStartThatFailsSaysSoAndIsTriedAgain) {
    // Allowed for the whole test, as each trouble below logs a different selection of these.
    for (const char* text :
         {"www.isNetworkError", "Request error", "HTTP error 500", "Error loading", "UnitsConstructor", "is NULL",
          "remaining to read", "The requested URL", "Request timeout"})
        AllowError(text);
    for (const char* trouble :
         {"server offline content", "server status 500 content", "server delay forever ; wait 16",
          "server offline storage/read", "server body nonsense composition/read",
          "server body {\"error\":0,\"data\":[5]} markedAnimations/read", "server drop storage/read"}) {
        // Calls `Launch` and not `Open`: no frame has run yet, so the trouble is in force before
        // the first request. `Open` would already have waited through the load.
        Quit();
        Launch();
        SCOPED_TRACE(trouble);
        // Closing the error window is what starts the next try, so the server has to be online
        // before that tap.
        Play(fmt::format("{} ; wait shown error ; server online ; tap error/board/close ; wait 8", trouble));
        Play("expect introductory/step Press to start");
    }
}

// Opens every unit at every level, then visits the marking section and saves. Three models must
// come out unchanged, which shows that reading and writing back loses nothing.
TEST_F(ConstructorSectionsTest, LookingAtEverythingChangesNothing) {
    Play("tap assemblyButton ; wait 0.5");
    std::string search;
    for (const auto& unit : ReadUnitsCatalogue(tools.Source, {}).Units) {
        // The search field keeps its text from the unit before, so that is erased first: after
        // "^703", which has 4 characters, 5 are erased.
        Play(fmt::format("tap units/search ; erase {} ; type ^{} ; tap assembly/units/list/unit ; wait 0.2",
                         search.size() + 1, unit.Sid));
        Play(fmt::format("expect info/identifier {}", unit.Sid));
        search = fmt::format("^{}", unit.Sid);
        // Levels count from 0 and the first is already shown. A unit with 4 levels takes 3 turns
        // of the wheel and ends at caption 3.
        for (std::size_t level = 1; level < unit.Levels.size(); ++level)
            Play("key-down \"left shift\" ; wheel 640 300 -1 ; key-up \"left shift\"");
        Play(fmt::format("expect info/level/caption {}", unit.Levels.size() - 1));
    }
    Play("tap assembly/units/back ; wait 0.5 ; tap markingButton ; wait 1 ; tap marking/back ; wait 0.5");
    Play("tap serializeButton ; wait 0.5 ; tap serialize/save ; wait 1 ; tap settingsButton");
    ExpectSameModels({"AnimationMandatory", "Composition", "IsometricOffsets"});
}

TEST_F(ConstructorSectionsTest, WhatOthersSaveMeanwhileIsShown) {
    const char* site =
        "tap assemblyButton ; wait 0.5 ; tap units/search ; type ^703 ; tap assembly/units/list/unit ; wait 0.3";
    Play(fmt::format("{} ; expect info/compositionName Upgrade_6 ; expect info/count 3", site));
    // Deleting one of the 3 elements makes Upgrade_6 a composition with a change of its own here.
    // Smoke_bakery_2 is only looked at.
    Play("tap group/list/element/delete ; tap info/level ; tap level/list/option[1] ; wait 0.1");
    Play(
        "tap info/compositionType ; tap compositionType/list/option[1] ; expect info/compositionName Smoke_bakery_2 ; "
        "expect info/count 1");
    Play("tap assembly/units/back ; wait 0.5");

    // Plays another user who empties all compositions while no unit is open. On the next visit
    // Upgrade_6 still shows 2, the 3 from before less the deleted one, while the untouched
    // Smoke_bakery_2 goes from 1 to the 0 in the file.
    Json model = ParseJson(folder.Read("source/models/CompositionDataModel.json"));
    for (Json& row : model["_dataCollection"]) row["Elements"] = Json::array();
    std::ofstream(folder / "source/models/CompositionDataModel.json") << model;
    Play(fmt::format("{} ; expect info/count 2", site));  // changed here as well
    Play(
        "tap info/level ; tap level/list/option[1] ; wait 0.1 ; tap info/compositionType ; tap "
        "compositionType/list/option[1]");
    Play("expect info/compositionName Smoke_bakery_2 ; expect info/count 0");
}

// The files change while the tool is already running, so what it sends later must be merged with
// them and not replace them.
TEST_F(ConstructorSectionsTest, WhatOthersPlaceAndMarkMeanwhileIsNotTakenBack) {
    Play("tap assemblyButton ; wait 0.5 ; tap units/search ; type ^703 ; tap assembly/units/list/unit ; wait 0.3");
    const std::string place = R"({"SpriteName":"site_6","Notification":{"x":0,"y":2},"Sprite":{"x":1,"y":1}})";
    const std::string places = R"({"_isometricOffsetsData":[)" + place + "]}";
    // Nothing is placed on the screen in this test, so the save has to leave this text exactly as
    // it is.
    folder.Write("source/models/IsometricOffsetsDataModel.json", places);
    Json model = ParseJson(folder.Read("source/models/AnimationMandatoryDataModel.json"));
    Json& rows = model["_animationMandatoryDatas"];
    // Another user's mark goes on the same row that is marked on the screen below. Both must be
    // there at the end, so rows are merged member by member.
    for (Json& row : rows)
        if (row["Name"] == "Smoke_Thin") row["State"]["ToDelete"] = true;
    // A row that was not in the file before. The nested pairs that begin with a string become JSON
    // objects.
    rows.push_back({{"Name", "scaffold_6"}, {"State", {{"Static", true}, {"Universal", true}}}});
    folder.Write("source/models/AnimationMandatoryDataModel.json", model.dump());

    Play("tap assembly/units/back ; wait 0.5 ; tap markingButton ; wait 1 ; tap items/animation[4] ; tap important");
    Play("tap marks/board/close ; wait 0.1 ; tap marking/back ; wait 0.5");
    Play("tap serializeButton ; wait 0.5 ; tap serialize/save ; wait 1");
    EXPECT_EQ(folder.Read("source/models/IsometricOffsetsDataModel.json"), places);
    const Json marks = Marks();
    EXPECT_EQ(marks["Smoke_Thin"]["Important"], true);
    EXPECT_EQ(marks["Smoke_Thin"]["ToDelete"], true);
    EXPECT_EQ(marks["scaffold_6"]["Universal"], true);
}

TEST_F(ConstructorSectionsTest, LeavingTellsWhatIsLostAndWaitsForWhatIsBeingSaved) {
    const char* site =
        "tap assemblyButton ; wait 0.5 ; tap units/search ; type ^703 ; tap assembly/units/list/unit ; wait 0.3";
    // The unit is held only after it has been opened, so the refusal comes on the way out. It must
    // be freed in the security section before it can be edited.
    Play(fmt::format("{} ; server hold 703 ; tap assembly/units/back ; wait shown error", site));
    Play("expect error/header Unit is Busy ; tap error/board/close ; tap securityButton ; wait 1 ; tap busy");
    Play("tap security/password ; type Xylophone ; tap freeUnit ; wait 1 ; tap security/back ; wait 0.5");
    Play(fmt::format("{} ; tap group/list/element/delete ; tap info/newName", site));
    // The window is closed 0.2 seconds into a save that takes 3. The delay is then set back to 0
    // for later requests, and the game may end only once the save is through.
    Play("server delay 3 ; tap info/save ; wait 0.2 ; server delay 0 ; close ; wait ended");
}

TEST_F(ConstructorSectionsTest, WhoseSaveWasRefusedIsToldAgainBeforeHeLeaves) {
    AllowError("Request error 25");
    const char* site =
        "tap assemblyButton ; wait 0.5 ; tap units/search ; type ^703 ; tap assembly/units/list/unit ; wait 0.3";
    // The first `close` must bring up the warning and leave the tool open. It is used twice below:
    // for a change that was never saved, and for one whose save was refused.
    const char* leave =
        "close ; wait shown error ; expect error/header Not saved yet ; tap error/board/close ; wait 0.3";
    Play(fmt::format("{} ; tap group/list/element/delete ; tap info/newName ; {}", site, leave));
    Play(fmt::format("{} ; server hold compositions ; tap info/save ; wait shown error", site));
    // The refused save has not cleared the change, so the warning comes again. The `close` after
    // it goes through, as the user has been told.
    Play(fmt::format("tap error/board/close ; wait 0.3 ; {} ; close ; wait ended", leave));
}

/// The map editor's way back into the game goes over the same server.
TEST_F(ConstructorSectionsTest, AnUploadedStartSaveLiesSortedInTheSources) {
    const char* name = "WorldSaveData_Brannock.json";
    const std::string folderOnServer = "app/data/jsonWorldData/";
    // The keys are in the wrong order on purpose: 2 stands before 1, and sorting has to swap them.
    folder.Write("draft.json", R"({"U_WorldUnit_2": {"Id": 2}, "U_WorldUnit_1": {"Id": 1}})");
    // The fixture copies only the design data, texts and models, so the folder for saves has to be
    // made here.
    fs::create_directories(folder / "source/saves");
    const auto upload = [&](const std::string& key) {
        WebRequestService::SendFileToServer(folder / "draft.json", folderOnServer, name, key, false);
    };
    // The wrong key is tried first, when there is no uploaded file yet.
    EXPECT_THROW(upload("guess"), std::runtime_error);
    upload("");  // the key of the environment
    // Sorting is a request of its own after the upload. It moves whole entries and keeps the
    // spacing inside them, as the expected text shows.
    const std::string sort = AppConfigRoot::Get().JsonWorldDataUrl() + "/sort.php";
    EXPECT_EQ(Http::Post(sort, {{"fileName", name}}).RunNow().Body, "Sorted");
    EXPECT_EQ(folder.Read(fs::path("source/saves") / name),
              R"({"U_WorldUnit_1": {"Id": 1}, "U_WorldUnit_2": {"Id": 2}})");
}

TEST_F(ConstructorSectionsTest, WhatAnotherDeviceHoldsIsFreedWithThePassword) {
    AllowError("Request error 25");
    // Two holds, one on the marks and one on a unit, because the security section frees them with
    // separate buttons.
    Play(
        "server hold marks ; server hold 703 ; tap markingButton ; wait 1 ; expect board/description Server exception");
    Play("tap error/board/close ; wait 0.5 ; tap securityButton ; wait 1 ; expect busy/label Old Mill Bakery");
    Play("tap busy ; tap security/password ; type wrong ; tap freeUnit ; wait 1 ; expect message Wrong password");

    // Even a request that fails leaves no password in the log, which tells everything here.
    AppConfigRoot::Get().BuildProfile.BuildPlayerPipelineParams.IsLogEnable = true;
    AllowError("www.isNetworkError");
    // Only the next request to free something fails, and it carries the right password. `erase 5`
    // first removes the five letters of the wrong one.
    Play(
        "server offline admin/liberate next ; tap security/password ; erase 5 ; type Xylophone ; tap freeUnit ; wait "
        "1");
    // The unit is freed by trying again, then the marks; the password is typed anew for the
    // second.
    Play(
        "tap error/board/close ; wait 0.1 ; tap freeUnit ; wait 1 ; tap security/password ; type Xylophone ; tap "
        "freeMarks");
    Play("wait 1 ; expect message No busy sections");
    const std::string log = folder.Read("phone/game.log");
    // Shows that the requests are in the log at all. Without this, the search for passwords below
    // would also pass on an empty log.
    EXPECT_NE(log.find("admin/liberate"), std::string::npos);
    // The closing quote limits the search to the word at the end of a quoted value, so that an
    // ordinary use of it in a message does not count.
    for (const char* typed : {"wrong\"", Password}) EXPECT_EQ(log.find(typed), std::string::npos) << typed;
}

}  // namespace
