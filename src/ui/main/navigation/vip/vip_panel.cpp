/*
 * Turns the VIP table, the daily rewards and the player's spending into plain data for the
 * overview. `GetParams` makes one status for each VIP row and lets `GetVipItemLineDatas` pick that
 * status's reward from every day. `GetProgress` compares the money spent with the target of the
 * next status.
 */
#include "ui/main/navigation/vip/vip_panel.h"

#include <algorithm>

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/bank_data_model.h"
#include "gamedata/offers/reward_models.h"
#include "monetisation/vip_manager.h"

namespace VipPanel {
namespace {

std::vector<Line> GetVipItemLineDatas(const std::vector<DailyRewardDataItem>& datas, int vipNum) {
    std::vector<Line> lines;
    for (const DailyRewardDataItem& data : datas) {
        const int day = int(lines.size()) + 1;
        // The status is the index into the day's list, so a list of 5 serves statuses 0 to 4. The
        // first day without an entry ends the lines, and the days before it are kept.
        if (vipNum < 0 || vipNum >= std::ssize(data.VipExtraList)) {
            Log::Error("there is no daily reward for day {} at VIP status {}", day, vipNum);
            break;
        }
        lines.push_back({CountedWords::Days(day), data.VipExtraList[std::size_t(vipNum)]});
    }
    return lines;
}

}  // namespace

std::vector<Status> GetParams() {
    const auto& days = PointerHelper::LoadModel<DailyRewardDataModel>()->GetCollections().listData;
    std::vector<Status> statuses;
    for (const VipData& row : VipManager::VipDatas()) {
        Status& status = statuses.emplace_back();
        status.VipIndex = row.Id;
        status.MyCurrentVipStatus = VipManager::CurrentVipStatus() == row.Id;
        status.OpanedVipFader = VipManager::CurrentVipStatus() < row.Id;
        status.VipItemLine = GetVipItemLineDatas(days, row.Id);
        // Without a building as reward, the picture and name stay empty, and the card hides its
        // bonus bar.
        if (row.RewardItemSid == 0 || !AdminDataHelper::IsUnit(row.RewardItemSid)) continue;
        status.BeautyShot = IconHelper::LoadSprite(row.RewardItemSid);
        status.BonusName = PointerHelper::LoadTitle(row.RewardItemSid);
    }
    return statuses;
}

Progress GetProgress() {
    const int current = VipManager::CurrentVipStatus(), spent = VipManager::SpentDollarsAmount();
    const std::vector<VipData>& rows = VipManager::VipDatas();
    auto goal = std::ranges::find(rows, current + 1, &VipData::Id);
    // No row follows the highest status, so its own row is the goal then. If that is missing too,
    // the target equals the money spent.
    if (goal == rows.end()) goal = std::ranges::find(rows, current, &VipData::Id);
    const int target = goal == rows.end() ? spent : goal->TargetDollarsAmount;
    // The highest id is searched for, so the order of the rows doesn't matter. It caps the number
    // shown: at status 10 of 10 the label says 10, not 11.
    const int last = rows.empty() ? 0 : std::ranges::max_element(rows, {}, &VipData::Id)->Id;
    return {fmt::format(" {}  {}", PointerHelper::LoadLocale("flash:1562763091"), std::min(last, current + 1)),
            fmt::format("{}/{}", spent, target), spent, target};
}

}  // namespace VipPanel
