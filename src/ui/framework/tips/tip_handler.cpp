/*
 * Turns presses and releases on an icon or label into showing and hiding one of two shared tips. A
 * press starts a routine that waits briefly, then hands the sid and the object's rectangle to the
 * panel. A release, a new press, or disabling the object while it is held stops that routine and
 * cleans up both panels. The two helpers only store a sid in the handler beside the picture or
 * text, for a later press to read.
 */
#include "ui/framework/tips/tip_handler.h"

#include "foundation/lookups/admin_data_helper.h"
#include "ui/framework/tips/tip_panels.h"
#include "ui/framework/ui_system.h"

void TipHandler::Describe(Fields<TipHandler>& f) {
    f("sid", &TipHandler::sid);
    f("isInterface", &TipHandler::isInterface);
    f("isReceipeTip", &TipHandler::isReceipeTip);
}

/// Hides the tip with its icon, which is gone or about to be filled anew.
void TipHandler::OnDisable() {
    // The panels are shared by all handlers, so an object that is disabled while nobody holds it
    // must leave them alone, or it would hide the tip of another icon.
    if (std::exchange(_isHeld, false)) Hide();
}

void TipHandler::OnPointer(const PointerEvent& event) {
    _isHeld = event.Kind == PointerKind::Press;
    // Runs for a press too: a routine still waiting from an earlier press has to be stopped before
    // `_showing` is overwritten below.
    Hide();
    if (event.Kind != PointerKind::Press || sid == 0) return;
    if (!isReceipeTip && AdminDataHelper::GetRawType(sid).empty()) return;  // the sid is unknown, which was logged
    // `IsDontShowTip` is asked only about plain icons. Icons of the main screen and recipes show
    // their tip regardless.
    if (isInterface || isReceipeTip || !AdminDataHelper::IsDontShowTip(sid)) _showing = Start(ShowWithDelay());
}

Routine TipHandler::ShowWithDelay() {
    constexpr double DelayTime = 0.2;
    co_await Seconds(DelayTime);
    if (isReceipeTip)
        UISystem::TipPanelRecipe()->Initialize(sid, *Get<RectTransform>());
    else
        UISystem::TipPanel()->Initialize(sid, isInterface, *Get<RectTransform>());
}

void TipHandler::Hide() {
    _showing.Stop();
    // The tips may have been destroyed before this handler when the game ends.
    if (TipPanelV2* tip = UISystem::TipPanel()) tip->CleanUp();
    if (TipPanelRecipeV1* tip = UISystem::TipPanelRecipe()) tip->CleanUp();
}

void ImagePointerHelper::TipInitialize(Image& image, int sid, const Sprite* sprite) {
    image.SetSprite(sprite);
    // An image without a handler still gets its sprite. Storing 0 turns the tip off, because
    // `OnPointer` returns early for that sid.
    if (auto* handler = image.Get<TipHandler>()) handler->sid = sid;
}

void TextPointHelper::TipInitialize(Label& label, int sid, std::string_view text) {
    label.SetText(text);
    if (auto* handler = label.Get<TipHandler>()) handler->sid = sid;
}

void MultipleRewardTip::Describe(Fields<MultipleRewardTip>& f) {
    f("iconsPanel", &MultipleRewardTip::_iconsPanel);
    f("title", &MultipleRewardTip::_title);
}

void MultipleRewardTip::Initialize(const Params& params) {
    // Without a parent the tip stays where it stood last.
    if (params.Parent) GetObject().SetWorldPosition(params.Parent->WorldPosition());
    GetObject().SetLast();
    IconFieldPanel::Params rewards;
    for (const auto& [sid, count] : params.Materials) rewards.Items.push_back({sid, count});
    _iconsPanel->Initialize(rewards);
    _title->SetText(params.Title);
}

void MultipleRewardTip::CleanUp() {
    _iconsPanel->GetObject().SetActive(false);
}
