#pragma once
#include <string>

class UnitBase;
class UnitData;

/// Shortens a building's running upgrade or production: in part for a video, entirely for bucks.
namespace UnitProcessSpeedUpService {

/// How many seconds a building's upgrade or production still takes; below 0 after its deadline, 0 when nothing runs.
int GetProcessRemainTime(const UnitData& unitData);

/// Takes the bucks and completes the building's upgrade or production. False, and nothing has changed, when the player
/// has too few bucks or nothing runs. With `tellsGoods`, analytics hear not only of the building, but also of the
/// goods.
[[nodiscard]] bool SpeedUpProcessByBucks(UnitBase& unit, int price, bool tellsGoods = false);

bool IsCanShowAd(const UnitBase& unit);
/// The text of the button for a video: how much time the video would save now.
std::string GetSpeedUpButtonText(const UnitData& unitData);
/// Shows a video that shortens the building's upgrade or production, unless that ends during the video.
void WatchAdForSpeedUp(UnitBase& unit);
void SpeedUpProcessByAds(UnitBase& unit);

}  // namespace UnitProcessSpeedUpService
