/*
 * Fills the window for content that could not be downloaded and answers its two buttons. The
 * reload button tells `ContentManager` that the player wants another try, and the back button runs
 * the caller's `GoBack`; both then close the window. Whether a `GoBack` was given decides if the
 * back button shows and also what `OutlivesCity` returns.
 */
#include "ui/main/errors/bundle_reload_window.h"

#include "content/content_manager.h"
#include "foundation/lookups/texts.h"
#include "ui/main/loading/offline_locales_loading.h"

Routine BundleReloadWindow::LoadDependency(Ref<Params>) {
    _background->SetSprite(co_await AddressableManager::LoadSprite("B_Office", AssetKey()));
    _character->SetSprite(co_await AddressableManager::LoadSprite(&_characterReference, AssetKey()));
}

void BundleReloadWindow::Initialize(Params* params) {
    // Null params count as having no way back. The old callback is replaced even by null, so a
    // window that is used again does not keep one from an earlier failure.
    _goBack = params ? params->GoBack : nullptr;
    _backButton->SetActive(bool(_goBack));
    if (_goBack) _backText->SetText(PointerHelper::LoadLocale("flash:1551713984"));
    const AdviceByLanguage* texts = OfflineLocalesLoading::Texts();
    // Without the offline texts the labels stay as they are. The back button is set up before this
    // return, so it does not depend on them.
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

void BundleReloadWindow::OnBackButton() {
    if (_goBack) _goBack();
    CleanUp();
}

void BundleReloadWindow::Describe(Fields<BundleReloadWindow>& f) {
    using W = BundleReloadWindow;
    f.Base<IWindow>();
    f("title", &W::_titleText);
    f("description", &W::_descriptionText);
    f("buttonText", &W::_buttonText);
    f("backText", &W::_backText);
    f("backButton", &W::_backButton);
    f("backgroundImage", &W::_background);
    f("character", &W::_character);
    f("characterReference", &W::_characterReference);
    f.Method("OnReloadButton", &W::OnReloadButton);
    f.Method("OnBackButton", &W::OnBackButton);
}
