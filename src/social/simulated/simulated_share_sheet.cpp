/*
 * `Mode` decides how much happens: Ask copies the text and opens a dialog, Succeed copies it
 * without a word, and the other modes leave the clipboard as it was.
 */
#include "social/simulated/simulated_share_sheet.h"

#include "engine/device/device.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/windows/window_manager_helper.h"

void SimulatedShareSheet::Share(const std::string& text, const std::string&) {
    if (Mode == SimulatedAnswer::Ask || Mode == SimulatedAnswer::Succeed) Device::Get().SetClipboard(text);
    if (Mode == SimulatedAnswer::Ask)
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("simulated:copied"),
                                                        PointerHelper::LoadLocale("simulated:share"));
}
