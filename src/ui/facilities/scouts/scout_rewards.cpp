/*
 * Turns a scout's possible rewards into what the windows show. AccumulateItems merges the elements
 * of one material into a range, which GetCountString writes as text. ShowKinds leaves the amounts
 * out and fills a row with one icon for each distinct material.
 */
#include "ui/facilities/scouts/scout_rewards.h"

#include <algorithm>
#include <limits>
#include <set>

#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/tips/tip_handler.h"

std::vector<DistinctProbabilityItem> DistinctProbabilityItem::AccumulateItems(
    const std::vector<ProbabilityElement>& elements) {
    std::vector<DistinctProbabilityItem> items;
    for (const ProbabilityElement& element : elements) {
        auto item = std::ranges::find(items, element.Sid, &DistinctProbabilityItem::Sid);
        // The extreme start values give way to the first element's numbers. The iterator is taken
        // from insert, because the old one is no longer valid once the vector has grown.
        if (item == items.end()) item = items.insert(item, {element.Sid, std::numeric_limits<int>::max(), 0});
        // A find that isn't certain may bring nothing. With 5 at 100 percent in one try and 10 at
        // 50 percent in two tries, the least is min(5, 0) = 0 and the most is max(5, 20) = 20,
        // shown as "0-20".
        item->MinCount = std::min(item->MinCount, element.Probability < 100 ? 0 : element.Count);
        item->MaxCount = std::max(item->MaxCount, element.Count * element.Try);
    }
    return items;
}

std::string DistinctProbabilityItem::GetCountString() const {
    return MinCount == MaxCount ? std::to_string(MinCount) : fmt::format("{}-{}", MinCount, MaxCount);
}

void MissionHouseRewardField::Describe(Fields<MissionHouseRewardField>& f) {
    f("icon", &MissionHouseRewardField::_materialImage);
    f("count", &MissionHouseRewardField::_materialCount);
    f("title", &MissionHouseRewardField::_materialTitle);
}

void MissionHouseRewardField::Initialize(int sid, const std::string& count) {
    _sid = sid;
    ImagePointerHelper::TipInitialize(*_materialImage, sid, IconHelper::LoadIcon(sid));
    // Both labels are optional in a template, but the image isn't.
    if (_materialCount) _materialCount->SetText(count);
    if (_materialTitle) _materialTitle->SetText(PointerHelper::LoadTitle(sid));
}

void MissionHouseRewardField::ShowKinds(ItemPool<MissionHouseRewardField>& icons,
                                        const std::vector<ProbabilityElement>& elements) {
    // The set drops repeated materials and puts the icons in ascending order of sid.
    std::set<int> sids;
    for (const ProbabilityElement& element : elements) sids.insert(element.Sid);
    icons.ReturnAll();
    for (const int sid : sids) icons.Take(sid).Initialize(sid, {});
}
