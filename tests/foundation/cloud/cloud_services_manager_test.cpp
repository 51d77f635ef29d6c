/*
 * Checks how crash reports and push tokens reach the cloud services. PhoneServices leaves the
 * manager's dependency question open until a test calls answer, and writes whatever it is told
 * into one string, so the order shows too. A token raised after the load and the answer Available
 * still waits until play starts; one raised during play goes out at once.
 */
#include "foundation/cloud/cloud_services_manager.h"

#include "engine/scene/fixture.h"
#include "start/entry_point.h"

namespace {

class PhoneServices : public CloudServices {
public:
    void CheckAndFixDependencies(std::function<void(DependencyStatus)> done) override {
        ++checks;
        // Kept rather than called, so that a test can act between the question and the answer.
        answer = std::move(done);
    }
    void Log(std::string_view message) override { Note("log", message); }
    void RecordException(std::string_view message) override { Note("exception", message); }
    void SetUserId(std::string_view id) override { Note("user", id); }
    void SetCustomKey(std::string_view key, std::string_view value) override { Note(key, value); }
    void SetPushToken(std::string_view token) override { Note("token", token); }

    int checks = 0;
    std::function<void(DependencyStatus)> answer;
    std::string told;

private:
    void Note(std::string_view what, std::string_view text) { told.append(what).append("=").append(text).append(" "); }
};

class CloudServicesTest : public SceneTest {
protected:
    void Load(GameState state) { host.Start(manager.Load(state)); }
    PlayState play;
    CloudServicesManager manager;
    RoutineHost host;
};

}  // namespace

TEST_F(CloudServicesTest, OnlyTheLogHearsWhereThereAreNone) {
    Load(GameState::LoadingFromStart);
    CloudServicesManager::CrashReport.DoubleLog("both");
    CloudServicesManager::CrashReport.Log("reporter");
    CloudServicesManager::CrashReport.LogException(std::runtime_error("broken"));
    // Plain Log goes to the reporter alone, so "reporter" is lost here, while DoubleLog and
    // LogException also write the game's log.
    EXPECT_EQ(logged, (std::vector<std::string>{"both", "broken"}));
}

TEST_F(CloudServicesTest, HandsATokenOnAfterTheLoadAndNeverLogsIt) {
    PhoneServices services;
    Load(GameState::LoadingFromStart);
    Load(GameState::ReloadWithNewSave);
    // Two loads, one question: a reload must not repeat the dependency check.
    EXPECT_EQ(services.checks, 1);
    CloudServicesManager::CrashReport.Log("too early");
    services.answer(CloudServices::DependencyStatus::Available);

    services.TokenReceived.Raise("secret-1");
    EXPECT_EQ(services.told, "");
    play.SetPlaying();
    // Starting play again must not send the token twice.
    play.SetPlaying();
    EXPECT_EQ(services.told, "user= token=secret-1 ");

    services.told.clear();
    services.TokenReceived.Raise("secret-2");
    CloudServicesManager::CrashReport.DoubleLog("both");
    EXPECT_EQ(services.told, "user= token=secret-2 log=both ");
    for (const std::string& line : logged) EXPECT_EQ(line.find("secret"), line.npos) << line;
}
