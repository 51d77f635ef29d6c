/*
 * Starts whole applications on a temporary data folder and checks the order of a frame, failures
 * at the start, what lasts from run to run, and scripts. Play feeds a script to a Drive and
 * returns its output and its complaint as one string, so an empty string means that the script
 * went through without a word. Operations added by a test become words a script can use. Scene,
 * Input, Clock and Store are reached through Get while an Application lives, so the tests make it
 * first and end it before starting the next.
 */
#include "engine/app/application.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "engine/app/drive.h"
#include "engine/app/launch.h"
#include "engine/app/operations.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/input/input.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "engine/store/store.h"
#include "engine/ui/label.h"
#include "sample/sample.h"
#include "support/temporary_folder.h"

namespace {

class ApplicationTest : public testing::Test {
protected:
    // Applications made within one test share the data folder, so a later one finds what an
    // earlier one stored.
    Application::Options Options() const {
        return {"Test", "1.0.0", true, {640, 360}, "build/content/files", folder.Path()};
    }
    /// What the drive prints, and its complaint behind it.
    std::string Play(Application& application, const std::string& script) {
        std::istringstream in(script);
        std::ostringstream out;
        Drive(application, out, out).Play(in);
        return out.str();
    }
    const TemporaryFolder folder;
};

// Appends a word to Seen at each of its turns, so that the finished string shows their order. Seen
// has to be set before the first frame, as the callbacks use it without a check, and its string
// has to outlive the component, since OnDestroy writes too.
class Witness : public Component {
public:
    std::string* Seen = nullptr;
    Routine Wait() {
        // Started between two frames, this goes on in the next one after the update, and the
        // second wait carries it past the late update to the end of that same frame.
        co_await NextFrame();
        *Seen += "routine ";
        co_await EndOfFrame();
        *Seen += "end ";
    }

protected:
    void OnUpdate() override { *Seen += Input::Get().Touches().empty() ? "update " : "touched-update "; }
    void OnLateUpdate() override { *Seen += "late "; }
    void OnDestroy() override { *Seen += "destroyed "; }
};

TEST_F(ApplicationTest, GivesEachPartItsTurn) {
    // Lives outside the block because the component and the subscribers write to it as long as the
    // application exists.
    std::string seen;
    {
        Application application(Options());
        Object& object = Scene::Get().Create("witness");
        Witness& witness = object.Add<Witness>();
        witness.Seen = &seen;
        application.Tick.Subscribe([&] { seen += "tick "; });
        application.FrameEnding.Subscribe([&] { seen += "ending "; });
        application.Frame(0.9);
        // Drops the words of the first frame, so that the string below describes one frame alone.
        seen.clear();
        witness.Start(witness.Wait());
        // The wait of 0.01 is shorter than the frame of 0.2, so the call falls into it.
        Sequence().Wait(0.01f).Call([&] { seen += "motion "; });
        Input::Get().Press(0, {1, 1});
        // Destroy does not act at once: the object still gets its update, routine, late update and
        // end of frame, and only then is it destroyed.
        object.Destroy();
        application.Frame(0.2);
    }
    EXPECT_EQ(seen, "tick touched-update routine motion late end destroyed ending ");
}

TEST_F(ApplicationTest, NamesTheFileThatKeepsItFromStartingAndWhatToDo) {
    const struct {
        const char *file, *content, *advice;
    } cases[] = {{"content/labels.json", "{", "Install the game again"},
                 {"data/bundles", "", "Remove it"},
                 {"data/store.sqlite/x", "", "may write there"}};
    for (const auto& [file, content, advice] : cases) {
        SCOPED_TRACE(file);
        const TemporaryFolder installation;
        installation.Write(file, content);
        Application::Options options = Options();
        options.Content = installation / "content";
        options.Data = installation / "data";
        try {
            Application{options};
            ADD_FAILURE() << "it starts";
        } catch (const std::runtime_error& e) {
            const std::string said = e.what();
            // Cuts the helper file off, so data/store.sqlite/x becomes data/store.sqlite, the path
            // the message has to name; the other two have no such ending and stay whole.
            const std::string name = std::string(file).substr(0, std::string_view(file).find("/x"));
            EXPECT_NE(said.find(installation / name), std::string::npos) << said;
            EXPECT_NE(said.find(advice), std::string::npos) << said;
        }
    }
}

TEST_F(ApplicationTest, GoesOnWhereTheLastRunEnded) {
    double ended = 0;
    {
        Application application(Options());
        Store::Get().SetText("city", "small");
        application.Frame();
        // No frame follows this change, so it reaches the next run only because the pause writes
        // the store.
        Store::Get().SetText("city", "half a frame");
        EXPECT_EQ(Play(application, "pause 3600"), "");
        ended = Clock::Get().UnixTime();
        EXPECT_NEAR(ended, double(Clock::SteppedStart) + 3600, 1);
        // A pause moves the time of day by its 3600 seconds but leaves the time of the game where
        // it was.
        EXPECT_LT(Clock::Get().GameTime(), 1);
    }
    Application application(Options());
    EXPECT_EQ(Store::Get().GetText("city"), "half a frame");  // a pause writes what there is
    EXPECT_NEAR(Clock::Get().UnixTime(), ended, 0.01);
}

TEST_F(ApplicationTest, DrivesTellWhatWentWrongAndWhere) {
    Application application(Options());
    // The keys are not in alphabetical order, and the first case expects them back in the order
    // written here.
    Operations::Get().AddQuestion("answer", [] { return ParseJson(R"({"b": 1, "a": [2]})"); });
    // The dots let the group SID COUNT repeat: 1 2 3 4 makes two pairs, while 1 2 3 leaves the
    // second pair without its COUNT.
    Operations::Get().AddAction("give SID COUNT...", [](const Words& words) { words.Pairs(); });
    struct Case {
        const char *script, *output;
    };
    // Steps are divided by semicolons or line ends, and a # hides the rest of its line. The first
    // failure ends the script, so the second case prints nothing for its get answer. A complaint
    // gives the line, the step as written and the reason, and where the words do not fit, the
    // usage as well.
    const Case cases[] = {
        {"# nothing\n get answer ; wait 0.1 # more", "{\"b\":1,\"a\":[2]}\n"},
        {"wait 0.1\nfly 1 2\nget answer",
         "line 2, fly 1 2: there is no such operation; \"get operations\" lists all\n"},
        {"tap Nobody/close", "line 1, tap Nobody/close: there is no Nobody/close\n"},
        {"drag 10 10 20 20", "line 1, drag 10 10 20 20: SECONDS is missing; usage: drag PLACE PLACE SECONDS\n"},
        {"wait forever", "line 1, wait forever: there is no such condition\n"},
        {"do give 1 2 3 4 ; get operations do", "{\"operations\":[\"do give SID COUNT...\"]}\n"},
        {"do give 1 2 3", "line 1, do give 1 2 3: COUNT is missing; usage: do give SID COUNT...\n"},
        {"do give wood 5",
         "line 1, do give wood 5: expected a whole number, not \"wood\"; usage: do give SID COUNT...\n"},
        {"get answer now", "line 1, get answer now: \"now\" is too much; usage: get answer\n"},
        {"focus of", "line 1, focus of: expected on|off, not \"of\"; usage: focus on|off\n"},
        {"expect-get answer /a/0 2 ; expect-get answer /a [2] ; expect-get answer /b > 0", ""},
        {"expect-get answer /b >= 2", "line 1, expect-get answer /b >= 2: it is 1, not >= 2\n"},
        {"lift", "line 1, lift: the finger is not pressed\n"},
    };
    for (const Case& c : cases) EXPECT_EQ(Play(application, c.script), c.output);
    EXPECT_THROW(Operations::Get().AddAction("give SID", [] {}), std::logic_error);
}

TEST_F(ApplicationTest, DrivesFailAtUnannouncedErrorsEvenWhileTheLogIsOff) {
    Application application(Options());
    Operations::Get().AddAction("stumble TEXT", [](const Words& words) { Log::Error("{}!", words.Text(0)); });
    Log::Info("a word for the file");
    // Turns off the writing of the file, not the drive's watch: the error of root is still found
    // although game.log keeps just the earlier line.
    Log::Get().IsEnabled = false;
    // The announced word need only occur in the error: stone covers the logged "stone!", but
    // nothing covers "root!".
    EXPECT_EQ(Play(application, "allow-error stone ; do stumble stone\ndo stumble root"),
              "line 2, do stumble root: errors were logged (\"allow-error TEXT\" announces one):\n    root!\n");
    EXPECT_EQ(folder.Read("game.log"), "a word for the file\n");
}

TEST_F(ApplicationTest, DrivesFailWhenTheGameEndsBeforeTheirLastStep) {
    const std::pair<const char*, const char*> cases[] = {
        {"close\n# done", ""},
        {"close ; wait ended\nthe next run's", ""},
        {"quit 1\nthe next run's", ""},
        {"close\n\nwait 1", "line 3, wait 1: the game has already ended\n"},
        {"quit 1 ; wait 1", "line 1, wait 1: the game has already ended\n"},
        {"kill ; wait 1", "line 1, kill: the next step on its line would never be played\n"},
        {"wait ended", "line 1, wait ended: the game goes on\n"},
    };
    for (const auto& [script, output] : cases) {
        // The scripts end their game, so each needs an application of its own.
        Application application(Options());
        EXPECT_EQ(Play(application, script), output);
    }
}

TEST_F(ApplicationTest, DrivesSeeWhatAPlayerSees) {
    Application application(Options());
    Sample::Start(application);
    const auto complains = [&](const std::string& script, const std::string& words) {
        const std::string output = Play(application, script);
        EXPECT_NE(output.find(words), output.npos) << script << ": " << output;
    };
    // The finger leaves the button and returns before it lifts, which still counts as a press:
    // settings is covered afterwards.
    EXPECT_EQ(Play(application, "wait shown build ; press build ; move 10 10 0.1 ; move build 0.1 ; lift ; wait 1"),
              "");
    complains("tap settings", "settings is covered by");
    complains("expect counters/label[1] 5", "it says \"860\", not \"5\"");

    // Changes the label in the running scene, and each wait lets the drive look at it again. The
    // text is too long both with MaxLines at 0 and at 1; with IsRich off the same text brings no
    // complaint.
    Label& title = *Scene::Get().Find("quest/title")->Get<Label>();
    title.SetText("A title that is far too long for the little card on which it has to stand");
    TextStyle style = title.Style();
    style.MaxLines = 0;
    style.SmallestSize = 0;
    title.SetStyle(style);
    complains("wait 0.1", "overflows");
    style.MaxLines = 1;
    title.SetStyle(style);
    complains("wait 0.1", "overflows");
    style.IsRich = false;
    title.SetStyle(style);
    EXPECT_EQ(Play(application, "wait 0.1"), "");
}

TEST_F(ApplicationTest, TheSameDriveGivesTheSamePictures) {
    const std::string script =
        "wait 1 ; drag 400 250 200 100 0.3 ; pinch 320 180 200 120 0.3\n"
        "shot " +
        (folder / "town.png").string() +
        "\n"
        "tap build ; wait 0.4 ; shot " +
        (folder / "window.png").string();
    std::string town, window;
    // The second run writes over the files of the first, so the first pictures are kept as
    // strings. Both the scene and the times of the gestures must repeat exactly for the bytes to
    // agree.
    for (int run = 0; run < 2; ++run) {
        Application application(Options());
        Sample::Start(application);
        EXPECT_EQ(Play(application, script), "");
        if (run == 0) {
            town = folder.Read("town.png");
            window = folder.Read("window.png");
        }
    }
    EXPECT_GT(town.size(), 10000u);
    // Two equal pictures would mean that the tap on build had shown nothing, and the comparisons
    // below would say little.
    EXPECT_NE(town, window);
    EXPECT_TRUE(town == folder.Read("town.png"));
    EXPECT_TRUE(window == folder.Read("window.png"));
}

/// Other users of this machine may own files in the folder for temporary ones, so each run has names of its own there.
TEST_F(ApplicationTest, WithoutADisplayEachRunSavesItsOwnPictures) {
    unsetenv("DISPLAY");
    unsetenv("WAYLAND_DISPLAY");
    // Sends what is meant for the system's temporary folder into the test's own folder, which is
    // removed with it.
    setenv("TMPDIR", folder.Path().c_str(), 1);
    std::set<std::string> pictures;
    for (int run = 0; run < 2; ++run) {
        // Launch takes the words as main does, as pointers to characters that may be changed, so
        // string literals will not do.
        char name[] = "sample", option[] = "--content", content[] = "build/content/files";
        char* words[] = {name, option, content};
        testing::internal::CaptureStdout();
        EXPECT_EQ(Launch({"Test", "1.0.0", &Sample::Start, "wait 0.1 ; shot town.png"}, 3, words), 0);
        const std::string printed = testing::internal::GetCapturedStdout();
        // The second printed line is the path of the picture; at throws if there is no such line.
        const std::string picture(Split(printed, "\n").at(1));
        EXPECT_GT(std::filesystem::file_size(picture), 10000u) << printed;
        pictures.insert(picture);
    }
    unsetenv("TMPDIR");
    EXPECT_EQ(pictures.size(), 2u);
}

}  // namespace
