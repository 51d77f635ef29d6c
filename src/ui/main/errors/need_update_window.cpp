/*
 * Asks the player to update the game, opens its market page and then quits. The texts are set at
 * the first setup and at each change of language, so opening the window only has to free the
 * input.
 */
#include "ui/main/errors/need_update_window.h"

#include "economy/locale/locale_manager.h"
#include "engine/app/application.h"
#include "foundation/lookups/texts.h"
#include "server/configuration/app_config_root.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager_helper.h"

Routine NeedUpdateWindow::LoadDependency(Ref<IWindowParams>) {
    _personage->SetSprite(co_await AddressableManager::LoadSprite(&_personageReference, AssetKey()));
    _background->SetSprite(co_await AddressableManager::LoadSprite("B_Lighthouse", AssetKey()));
}

void NeedUpdateWindow::InitialInitialize() {
    SetTexts();
    // `Initialize` does not set texts, so without this the window would stay in the old language.
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] { SetTexts(); });
}

void NeedUpdateWindow::SetTexts() {
    _titleText->SetText(PointerHelper::LoadLocale("flash:1581670312"));
    _descriptionText->SetText(PointerHelper::LoadLocale("flash:1573569507"));
    _buttonText->SetText(PointerHelper::LoadLocale("flash:1549962677"));
}

void NeedUpdateWindow::Initialize(IWindowParams*) {
    // Whatever was under way when the window came may have left taps blocked, which would keep the
    // player from the download button.
    UISystem::UiRaycastBlocker().Reset();
}

void NeedUpdateWindow::OnDownloadButton() {
    // Quits only once the page has been opened. If that fails, the window stays and the player can
    // tap again.
    if (WindowManagerHelper::OpenAddress(AppConfigRoot::Get().GetMarketUrl())) Application::Get().Quit();
}

void NeedUpdateWindow::Describe(Fields<NeedUpdateWindow>& f) {
    using W = NeedUpdateWindow;
    f.Base<IWindow>();
    f("title", &W::_titleText);
    f("description", &W::_descriptionText);
    f("buttonText", &W::_buttonText);
    f("character", &W::_personage);
    f("backgroundImage", &W::_background);
    f("characterReference", &W::_personageReference);
    f.Method("OnDownloadButton", &W::OnDownloadButton);
}
