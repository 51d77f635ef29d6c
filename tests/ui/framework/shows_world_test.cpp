/*
 * Checks when windows that are registered with ShowsWorld are filled again after a record has
 * changed. Two open windows watch the port and count their fills; Change marks a record as dirty
 * and answers with a letter for each fill, A for one window and B for the other. While a
 * WorldWaits lives, it holds back the window of its component, or both windows if it has none, and
 * the fill that was missed follows when it ends.
 */
#include "ui/framework/windows/shows_world.h"

#include <optional>

#include "fixture.h"
#include "save/save_object.h"

namespace {

/// Of a manager that somebody has just added.
class NewestRecord : public SaveRecord<NewestRecord> {
public:
    void Touch() { SetDirty(); }
    std::string GetSaveKey() const override { return "NewestManager_User"; }
    static void Describe(Fields<NewestRecord>&) {}
};

class ShowsWorldTest : public WindowTest {
protected:
    ShowsWorldTest() {
        play.SetPlaying();
        WindowManager::AddQueue<AppleWindow>(High);
        WindowManager::AddQueue<BerryWindow>(OverOtherWindows);
        Wait(0.1);
        ShowsWorld(Get<AppleWindow>(), {Shown::Port}, [this] { ++_apple; });
        ShowsWorld(Get<BerryWindow>(), {Shown::Port}, [this] { ++_berry; });
    }
    /// Which windows are filled after a change.
    std::string Change() {
        record.Touch();
        return Filled();
    }
    std::string Filled() {
        Wait(0.1);
        // Setting the counts back to 0 makes each answer tell only of the fills since the last
        // one.
        return std::string(std::size_t(std::exchange(_apple, 0)), 'A') +
               std::string(std::size_t(std::exchange(_berry, 0)), 'B');
    }
    Component& AddIcon() { return Get<AppleWindow>().GetObject().AddChild("icon").Add<Image>(); }

    NewestRecord record;

private:
    int _apple = 0, _berry = 0;
};

TEST_F(ShowsWorldTest, ARecordThatNobodyKnowsIsHeardOf) {
    EXPECT_EQ(Change(), "AB");
    EXPECT_EQ(Filled(), "");
}

TEST_F(ShowsWorldTest, AWindowOutOfWhichGoodsFlyHearsOfItWhenTheyHaveLanded) {
    Component& icon = AddIcon();
    std::optional<WorldWaits> flight(&icon);
    EXPECT_EQ(Change(), "B");
    CatchUpWithWorld(icon.GetObject());
    EXPECT_EQ(Filled(), "") << "a finger must not disturb it, either";
    flight.reset();
    // The change was made while the flight lasted; no second one is needed for the fill to be made
    // up for.
    EXPECT_EQ(Filled(), "A");

    flight.emplace();
    EXPECT_EQ(Change(), "") << "nothing changes behind a payment";
    flight.reset();
    EXPECT_EQ(Filled(), "AB");
}

TEST_F(ShowsWorldTest, AFlightThatIsLostKeepsNoWindowWaiting) {
    Component &hidden = AddIcon(), &destroyed = AddIcon();
    const WorldWaits first(&hidden), second(&destroyed);
    hidden.GetObject().SetActive(false);
    // The hidden icon no longer holds the window, but the second one still does. Only when that is
    // destroyed too is the fill made up for, although both WorldWaits are still alive.
    EXPECT_EQ(Change(), "B");
    destroyed.GetObject().Destroy();
    EXPECT_EQ(Filled(), "A");
}

}  // namespace
