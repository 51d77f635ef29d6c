/*
 * Plays the device's game service with local storage alone. The account in Login gives both the
 * user id and the key under which that account's achievements are kept, as a JSON list of names.
 * The list is read anew for each use, so a change of account takes effect at once.
 */
#include "social/simulated/simulated_game_service.h"

#include <algorithm>

#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "save/save_system.h"
#include "ui/framework/windows/window_manager_helper.h"

std::string SimulatedGameService::LocalUserId() const {
    return Login.Account() == 0 ? "" : "G:" + std::to_string(Login.Account());
}

Routine SimulatedGameService::Ask(std::function<void(bool)> done) {
    const SimulatedAnswer answer = co_await Login.SignIn();
    // Cancel and Fail both arrive as false, while Silent leaves the caller without an answer.
    if (answer != SimulatedAnswer::Silent) done(answer == SimulatedAnswer::Succeed);
}

// ---- achievements

std::string SimulatedGameService::BookKey() const {
    return "SimulatedAchievements" + std::to_string(Login.Account()) + "_Device";
}

std::vector<std::string> SimulatedGameService::Unlocked() const {
    std::vector<std::string> names;
    try {
        if (SaveSystem::Has(BookKey())) FromJson(SaveSystem::ReadText(BookKey()), names);
    } catch (const JsonError&) {  // unreadable achievements count as none: the game reports them again
    }
    return names;
}

void SimulatedGameService::Unlock(const std::string& achievementName, Done done) {
    // With nobody signed in, nothing is stored and `done` is not called; ReportProgress does the
    // same.
    if (Login.Account() == 0) return;
    std::vector<std::string> names = Unlocked();
    if (std::ranges::count(names, achievementName) > 0) return done(false);
    names.push_back(achievementName);
    SaveSystem::WriteText(BookKey(), ToJson(names));
    done(true);
}

void SimulatedGameService::ReportProgress(const std::string& achievementName, double progress, Done done) {
    constexpr double Whole = 100;
    // Partial progress is not kept: 99.5 answers false and changes nothing, while 100 unlocks the
    // achievement.
    if (progress >= Whole)
        Unlock(achievementName, std::move(done));
    else if (Login.Account() != 0)
        done(false);
}

void SimulatedGameService::ShowAchievements() {
    const std::string text = PointerHelper::LoadLocale("simulated:achievements");
    WindowManagerHelper::OpenTitleDescriptionDialog(Replace(text, "{0}", std::to_string(Unlocked().size())),
                                                    PointerHelper::LoadLocale("simulated:game_service"));
}
