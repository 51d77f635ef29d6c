/*
 * Fills the dialog with the required level, once in a sentence and once in sprite digits, and
 * closes it without parameters.
 */
#include "ui/progression/limit_level_window.h"

#include "economy/account/user_manager.h"
#include "engine/core/text/strings.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/progression/levels/level_up_service.h"

void LimitLevelWindow::Initialize(Params* params) {
    if (!params) return CleanUp();
    const int level = params->LimitUserLevel;
    _mainText->SetText(Replace(PointerHelper::LoadLocale("flash:1583234111"), "%n", std::to_string(level)));
    _levelText->SetText(LevelUpService::LevelText(level));
    _dialogPanel->Show();
    // Closes the window once the level is reached: with a limit of 7, level 6 leaves it open. The
    // level is captured by value, so the callback does not depend on params.
    ShowsWorld(*this, {Shown::Player}, [this, level] {
        if (UserManager::UserLevel() >= level) CleanUp();
    });
}

void LimitLevelWindow::Describe(Fields<LimitLevelWindow>& f) {
    f.Base<DialogWindow>();
    f("mainText", &LimitLevelWindow::_mainText);
    f("levelText", &LimitLevelWindow::_levelText);
}
