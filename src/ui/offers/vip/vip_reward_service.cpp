/*
 * Gathers what the VIP panel shows for the current status: the texts, each calendar day's gift
 * before and after the last step in status, and the building, if the status brings one. Gathering
 * gives nothing to the player; the building reaches the stock only when the returned action is
 * run.
 */
#include "ui/offers/vip/vip_reward_service.h"

#include <stdexcept>

#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/bank_data_model.h"
#include "gamedata/offers/reward_models.h"
#include "monetisation/vip_manager.h"

namespace VipRewardService {
namespace {

const Sprite* PictureOfDay(int day) {
    constexpr const char* Names[] = {"QX_coins_2_0", "QX_burger_menu", "QX_coins_5_0", "QX_burger_big_menu",
                                     "QX_money_2_0"};
    // Days count from 1, so day 5 takes the last name, and day 0 or 6 gets no picture.
    return day >= 1 && day <= std::ssize(Names) ? PointerHelper::LoadSprite(Names[day - 1], AtlasPackingTag::IC)
                                                : nullptr;
}

VipRewardDailyItemData DayOf(const DailyRewardDataItem& day, int status) {
    // Status 3 compares entries 2 and 3 of the day's list. Status 0 has no entry before it, and a
    // list of six entries reaches up to status 5.
    if (status < 1 || status >= std::ssize(day.VipExtraList))
        throw std::out_of_range(fmt::format("VIP status {} has no reward on day {}", status, day.DayNumber));
    const ScriptableIntInt &from = day.VipExtraList[std::size_t(status - 1)],
                           &to = day.VipExtraList[std::size_t(status)];
    // The icon comes from the new status's entry; the old one supplies only its amount.
    return {CountedWords::Days(day.DayNumber), from.Value, to.Value, IconHelper::LoadIcon(to.Key),
            PictureOfDay(day.DayNumber)};
}

}  // namespace

VipRewardPanelData GetParams() {
    using PointerHelper::LoadLocale;
    VipRewardPanelData data;
    const int status = data.CurrentVipStatus = VipManager::CurrentVipStatus();
    data.TitleLocale = ToUpper(LoadLocale("flash:1505133590358"));
    data.VipButtonText = LoadLocale("flash:1503413316824");
    data.VipInitialHintText = LoadLocale("flash:1505133628309");
    data.ButtonLocale = LoadLocale("flash:1495030811636");
    for (const DailyRewardDataItem& day : PointerHelper::LoadModel<DailyRewardDataModel>()->GetCollections().listData)
        data.VipRewardDailyItemDatas.push_back(DayOf(day, status));

    const std::vector<VipData>& rows = VipManager::VipDatas();
    // A status beyond the last row falls back to 0 instead of reading outside the list.
    const int sid = std::size_t(status) < rows.size() ? rows[std::size_t(status)].RewardItemSid : 0;
    if (AdminDataHelper::IsUnit(sid)) {
        // Each run adds one more building, so the caller must run it just once. The id is captured
        // by value because the action outlives this function.
        data.BuildingRewardAction = [sid] { StockManager::Transaction().Add({.Materials = {{sid, 1}}}); };
        data.BuildingSprite = IconHelper::LoadSprite(sid);
    }
    return data;
}

}  // namespace VipRewardService
