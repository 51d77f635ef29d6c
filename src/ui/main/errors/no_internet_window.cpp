/*
 * Shows one message by filling in its title and icon, then running a single sequence of slide in,
 * wait and slide out, five seconds in all, that ends in CleanUp.
 */
#include "ui/main/errors/no_internet_window.h"

#include "engine/motion/tween.h"
#include "ui/main/loading/offline_locales_loading.h"

NoInternetWindowParams::NoInternetWindowParams() {
    // Without texts for the language, the title stays empty.
    if (const AdviceByLanguage* texts = OfflineLocalesLoading::Texts()) TitleText = texts->NoInternetLocale;
}

void NoInternetWindow::Initialize(Params* params) {
    constexpr float HiddenPosition = 120, SlideTime = 1, ReadingTime = 3;
    const Params usual;
    const Params& shown = params ? *params : usual;
    _titleText->SetText(shown.TitleText);
    _iconNoInternet->SetActive(!shown.IsNeedDisableNoInternetIcon);
    _panelRect->SetAnchoredPosition({0, HiddenPosition});
    // When the window is initialized again during a message, the old sequence would still move the
    // panel and clean up too early.
    _sequence.Kill();
    _sequence = Sequence()
                    .Append(MoveAnchoredTo(_panelRect, OnlyY(0), SlideTime))
                    .Wait(ReadingTime)
                    .Append(MoveAnchoredTo(_panelRect, OnlyY(HiddenPosition), SlideTime))
                    .Call([this] { CleanUp(); });
}
