#include "gamedata/common/common_game_data_model.h"

#include <algorithm>
#include <cstdint>
#include <unordered_set>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/log.h"

namespace {
void KeepFirstOfEach(std::vector<int>& sids) {
    std::unordered_set<int> seen;
    std::erase_if(sids, [&](int sid) { return !seen.insert(sid).second; });
}

/// Logs a sid (a thing's id) that the design data lacks, but only once a frame: when the player gains something, many
/// listeners look it up.
void LogUnknownSid(int sid) {
    thread_local std::unordered_set<int> logged;
    thread_local std::int64_t frame = 0;
    if (Clock::Exists()) {
        if (std::exchange(frame, Clock::Get().Frame()) != Clock::Get().Frame()) logged.clear();
        if (!logged.insert(sid).second) return;
    }
    Log::Line(sid ? Log::Level::Error : Log::Level::Warning,
              fmt::format("Not found common game data for sid: {}", sid));
}
}  // namespace

// Groups of related sids are made in one pass and never joined: a record adds its relations to the first group that
// names it, or opens one. So a sid may be in several groups, of which the first counts.
void CommonGameDataModel::OnLoad() {
    for (const CommonGameData& data : All()) {
        if (!_dictionary.try_emplace(data.sId, &data).second) continue;
        const auto [place, isNew] = _firstGroup.try_emplace(data.sId, _connectednessByTwoWays.size());
        const std::size_t number = place->second;
        if (isNew) _connectednessByTwoWays.emplace_back();
        std::vector<int>& group = _connectednessByTwoWays[number];
        group.insert(group.end(), data.Relation.begin(), data.Relation.end());
        if (isNew) group.push_back(data.sId);
        for (const int sid : data.Relation) {
            std::size_t& first = _firstGroup.try_emplace(sid, number).first->second;
            first = std::min(first, number);  // a later record may add the sid to an earlier group
        }
    }
}

const CommonGameData* CommonGameDataModel::GetItem(ItemId sid) const {
    static const CommonGameData empty;
    const std::optional<int> number = sid.As<int>();
    if (!number) return &empty;
    const auto found = _dictionary.find(*number);
    if (found != _dictionary.end()) return found->second;
    LogUnknownSid(*number);
    return &empty;
}

void CommonGameDataModel::GetConnectednessByMainSid(std::vector<int>& result, const std::vector<int>& sids) const {
    for (const int sid : sids) {
        const CommonGameData& data = *GetItem(sid);
        if (!data.sId) continue;
        result.push_back(sid);
        result.insert(result.end(), data.Relation.begin(), data.Relation.end());
    }
    KeepFirstOfEach(result);
}

void CommonGameDataModel::GetConnectednessByTwoWays(std::vector<int>& result, const std::vector<int>& sids) const {
    for (const int sid : sids) {
        const auto found = _firstGroup.find(sid);
        if (found == _firstGroup.end()) continue;
        const std::vector<int>& group = _connectednessByTwoWays[found->second];
        result.insert(result.end(), group.begin(), group.end());
    }
    KeepFirstOfEach(result);
}

std::vector<int> CommonGameDataModel::GetProductionSources(int materialSid) const {
    std::vector<int> sources;
    for (const CommonGameData& data : All())
        if (std::ranges::any_of(data.Profit, [&](const ProfitData& profit) { return profit.Sid == materialSid; }))
            sources.push_back(data.sId);
    return sources;
}
