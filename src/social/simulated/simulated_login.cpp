/*
 * Signs in to a simulated service by a preset answer or by the player's choice, and stores the
 * account number as text under the service's own key.
 */
#include "social/simulated/simulated_login.h"

#include "foundation/lifecycle/play_state.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "social/simulated/account_sheet.h"

int SimulatedLogin::Account() const {
    // A missing entry, or text that does not begin with a number, counts as nobody.
    return SaveSystem::Has(_storedKey) ? std::atoi(SaveSystem::ReadText(_storedKey).c_str()) : 0;
}

void SimulatedLogin::Keep(int account) {
    SaveSystem::WriteText(_storedKey, std::to_string(account));
}

Task<SimulatedAnswer> SimulatedLogin::SignIn() {
    using enum SimulatedAnswer;
    // Keeps the answer from arriving within the caller's own call, even where nothing is asked.
    co_await NextFrame();
    if (AppConfigRoot::Get().BuildProfile.RequestUrl == ServerType::Production) co_return Fail;
    // Stored before the answer, so that Account() is already right when the caller goes on.
    if (Mode == Succeed) Keep(AccountOnSuccess);
    if (Mode != Ask) co_return Mode;
    co_await Until(PlayState::IsWorldLoaded);
    const int account = co_await AccountSheet::Ask(_titleKey);
    if (account == 0) co_return Cancel;
    Keep(account);
    co_return Succeed;
}
