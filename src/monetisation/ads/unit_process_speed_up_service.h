#pragma once
#include <string>

class UnitBase;
class UnitData;

/// Shortens a building's running upgrade or production: for a video by a part, for bucks entirely.
namespace UnitProcessSpeedUpService {

/// Seconds; below 0 after the deadline, 0 when nothing runs.
int GetProcessRemainTime(const UnitData& unitData);

/// Takes the bucks and completes the process. False, and nothing has changed, when they are short or nothing runs.
/// With `tellsGoods` the analytics hear which goods they were for, and not only in which building.
[[nodiscard]] bool SpeedUpProcessByBucks(UnitBase& unit, int price, bool tellsGoods = false);

bool IsCanShowAd(const UnitBase& unit);
/// What a video would do now.
std::string GetSpeedUpButtonText(const UnitData& unitData);
/// Shows a video. Its reward goes to the process that runs now, and lapses when that ends meanwhile.
void WatchAdForSpeedUp(UnitBase& unit);
/// The reward.
void SpeedUpProcessByAds(UnitBase& unit);

}  // namespace UnitProcessSpeedUpService
