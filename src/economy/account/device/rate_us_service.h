#pragma once
#include "economy/account/user_save_data.h"

/// Asks the player for a rating, until the player declines for good.
class RateUsService {
public:
    explicit RateUsService(UserSaveData& save) : _save(save) {}

    /// The player has closed the window in this run, so the main screen offers it again. Not stored.
    bool IsShowRateUse = false;

    void CheckAndShow();
    /// The stars that the player has given. Whoever has answered is not asked again.
    void SetStars(int rateCount);
    bool IsDontShowAgain() const { return _save.IsUserClickedDontShowAgain; }
    /// As if that had been yesterday, for developers.
    void SetLastDayBack();

private:
    UserSaveData& _save;
};
