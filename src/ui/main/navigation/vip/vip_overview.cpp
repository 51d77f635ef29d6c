/*
 * Puts the results of `VipPanel` on the screen and works out nothing about the statuses itself.
 * Each time the overview is enabled, `VipOverview` takes one card for each status from its pool,
 * and the card fills its digits, day lines and bonus. The progress panel fetches its own numbers,
 * so it needs no parameters.
 */
#include "ui/main/navigation/vip/vip_overview.h"

#include "foundation/lookups/pictures.h"
#include "ui/framework/fields/slots.h"
#include "ui/offers/vip/vip_digits.h"

void VipItemLine::Describe(Fields<VipItemLine>& f) {
    f("day", &VipItemLine::_vipDayNumber);
    f("icon", &VipItemLine::_vipDayRevardIcon);
    f("count", &VipItemLine::_vipDayRevardCount);
}

void VipItemLine::Initialize(const VipPanel::Line& line) {
    _vipDayNumber->SetText(line.VipDayNumber);
    // The key of the reward chooses the icon, and its value is the amount shown.
    _vipDayRevardIcon->SetSprite(IconHelper::LoadIcon(line.VipDayReward.Key));
    _vipDayRevardCount->SetText(std::to_string(line.VipDayReward.Value));
}

void VipItem::Describe(Fields<VipItem>& f) {
    f("firstDigit", &VipItem::_imageVip1);
    f("secondDigit", &VipItem::_imageVip2);
    f("lines", &VipItem::_vipItemLine);
    f("bonus", &VipItem::_rightBar);
    f("bonusPicture", &VipItem::_imageBeautyShot);
    f("bonusName", &VipItem::_bonusName);
    f("check", &VipItem::_imageCheckMark);
    f("glow", &VipItem::_glow);
    f("fader", &VipItem::_fader);
}

void VipItem::Initialize(const VipPanel::Status& status) {
    GetObject().Name = fmt::format("vip{}", status.VipIndex);
    ShowVipDigits(*_imageVip1, *_imageVip2, status.VipIndex);
    FillSlots(_vipItemLine, status.VipItemLine, &VipPanel::Line::VipDayNumber);
    // Without a picture the whole bonus bar is hidden. Sprite and name are written even so, which
    // clears what the card may have shown for another status.
    _rightBar->SetActive(bool(status.BeautyShot));
    _imageBeautyShot->SetSprite(status.BeautyShot.Get());
    _bonusName->SetText(status.BonusName);
    // For a player at status 2, card 2 gets the check mark and the glow, the cards from 3 on get
    // the fader, and the lower ones get none of them.
    _imageCheckMark->SetActive(status.MyCurrentVipStatus);
    _glow->SetActive(status.MyCurrentVipStatus);
    _fader->SetActive(status.OpanedVipFader);
}

void VipProgressPanel::Describe(Fields<VipProgressPanel>& f) {
    f("status", &VipProgressPanel::_vipNumber);
    f("counter", &VipProgressPanel::_progressCounter);
    f("bar", &VipProgressPanel::_progressBar);
}

void VipProgressPanel::Initialize() {
    const VipPanel::Progress progress = VipPanel::GetProgress();
    _vipNumber->SetText(progress.VipNumber);
    _progressCounter->SetText(progress.ProgressCounter);
    // The bar counts money from 0 up to the target: 30 spent of 50 fills three fifths.
    _progressBar->SetRange(0, float(progress.MaxValSlider));
    _progressBar->SetValue(float(progress.CurrentValSlider));
}

void VipOverview::Describe(Fields<VipOverview>& f) {
    f("cards", &VipOverview::_items);
    f("progress", &VipOverview::_progressPanel);
}

void VipOverview::OnEnable() {
    // The cards of the last showing go back first, or each showing would add another set.
    _items.ReturnAll();
    for (const VipPanel::Status& status : VipPanel::GetParams()) _items.Take(status.VipIndex).Initialize(status);
    _progressPanel->Initialize();
}
