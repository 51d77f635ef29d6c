/*
 * Shows a reward as a picture with a tip and an amount, and chooses the picture for a gift by the
 * kind of its sid.
 */
#include "ui/progression/rewards/icon_quest_reward.h"

#include "engine/ui/label.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/tips/tip_handler.h"

void IconQuestReward::Initialize(const RewardElementParam& param) {
    _sid = param.Sid;
    ImagePointerHelper::TipInitialize(*_icon, param.Sid, param.Sprite);
    _amountText->SetText(ObjectExtensions::Times(param.Amount));
}

void IconQuestReward::Clear() {
    // The default parameter resets the sid to 0 and drops the sprite. It also writes an amount of
    // 0, so the text is emptied afterwards.
    Initialize({});
    _amountText->SetText("");
    GetObject().SetActive(false);
}

void IconQuestReward::Describe(Fields<IconQuestReward>& f) {
    f("icon", &IconQuestReward::_icon);
    f("amountText", &IconQuestReward::_amountText);
}

// The kinds are tested in order and the first match wins; `bucksSprite` matters only for bucks.
const Sprite* GiftSprite(int sid, const std::string& bucksSprite) {
    if (AdminDataHelper::IsUnit(sid)) return PointerHelper::LoadSprite(IconHelper::GetSpriteName(sid));
    if (AdminDataHelper::IsCoin(sid)) return PointerHelper::LoadSprite("QX_coins_7_0", AtlasPackingTag::IC);
    return AdminDataHelper::isBuck(sid) ? PointerHelper::LoadSprite(bucksSprite, AtlasPackingTag::IC)
                                        : IconHelper::LoadIcon(sid);
}
