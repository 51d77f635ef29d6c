/*
 * Opens the account window over the others, waits until it closes and returns the number that the
 * player picked in it.
 */
#include "social/simulated/account_sheet.h"

#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/windows/window_manager.h"

Task<int> AccountSheet::Ask(std::string titleKey) {
    Params params;
    params.Title = PointerHelper::LoadLocale(titleKey);
    WindowManager::AddUnique<AccountSheet>(WindowPriority::OverOtherWindows, std::move(params));
    co_await WindowManager::WaitForWindowClose<AccountSheet>();
    // The choice is read after the window has closed. Clearing it at the same time keeps an old
    // number from being returned if this window is used again and cancelled.
    AccountSheet* sheet = WindowManager::Get<AccountSheet>();
    co_return sheet ? std::exchange(sheet->_chosen, 0) : 0;
}

void AccountSheet::Initialize(Params* params) {
    if (params) _title->SetText(params->Title);
}

void AccountSheet::Choose(int account) {
    // Stored before the window closes, because Ask reads it afterwards.
    _chosen = account;
    CleanUp();
}

void AccountSheet::Describe(Fields<AccountSheet>& f) {
    f.Base<IWindow>();
    f("title", &AccountSheet::_title);
    f.Method("Choose", &AccountSheet::Choose);
}
