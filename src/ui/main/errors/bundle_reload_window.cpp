#include "ui/main/errors/bundle_reload_window.h"

#include "content/content_manager.h"
#include "ui/main/loading/offline_locales_loading.h"

Routine BundleReloadWindow::LoadDependency(Ref<IWindowParams>) {
    _background->SetSprite(co_await AddressableManager::LoadSprite("B_Office", AssetKey()));
    _character->SetSprite(co_await AddressableManager::LoadSprite(&_characterReference, AssetKey()));
}

void BundleReloadWindow::Initialize(IWindowParams*) {
    const AdviceByLanguage* texts = OfflineLocalesLoading::Texts();
    if (!texts) return;
    _titleText->SetText(texts->ExceptionWindowHeaderText);
    _descriptionText->SetText(LoadedContent::Get().IsOutOfSpace ? texts->ExceptionWindowNoSpaceDescriptionText
                                                                : texts->ExceptionWindowNoInternetDescriptionText);
    _buttonText->SetText(texts->ExceptionWindowTryAgainButtonText);
}

void BundleReloadWindow::OnReloadButton() {
    ContentManager::SetUserChooseTryAgain();
    CleanUp();
}

void BundleReloadWindow::Describe(Fields<BundleReloadWindow>& f) {
    using W = BundleReloadWindow;
    f.Base<IWindow>();
    f("title", &W::_titleText);
    f("description", &W::_descriptionText);
    f("buttonText", &W::_buttonText);
    f("backgroundImage", &W::_background);
    f("character", &W::_character);
    f("characterReference", &W::_characterReference);
    f.Method("OnReloadButton", &W::OnReloadButton);
}
