/*
 * Plays one shared message through a single sequence: fade in, wait, fade out, deactivate, about
 * 0.1 + 1 + 0.1 = 1.2 seconds in all.
 */
#include "ui/framework/toast_message.h"

#include "engine/device/device.h"
#include "engine/motion/tween.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/ui_system.h"

void ToastMessage::Show(std::string_view text) {
    constexpr float FadeTime = 0.1f, ReadingTime = 1;
    ToastMessage& toast = UISystem::Toast();
    // A message that arrives while another is running is dropped, not queued. `Copy` has filled
    // the clipboard by then, so only its notice can be lost.
    if (toast._sequence) return;
    Object& object = toast.GetObject();
    object.SetActive(true);
    object.SetLast();
    toast._text->SetText(text);
    toast._group->SetAlpha(0);
    toast._sequence = Sequence()
                          .Append(FadeTo(toast._group, 1, FadeTime))
                          .Wait(ReadingTime)
                          .Append(FadeTo(toast._group, 0, FadeTime))
                          .Call([&object] { object.SetActive(false); });
}

void ToastMessage::Copy(const std::string& text) {
    if (text.empty()) return;
    Device::Get().SetClipboard(text);
    Show(PointerHelper::LoadLocale("toast:copied"));
}
