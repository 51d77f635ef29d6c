#pragma once
#include "economy/account/user_save_data.h"

/// Asks the player for a rating, until the player declines for good.
class RateUsService {
public:
    explicit RateUsService(UserSaveData& save) : _save(save) {}

    /// True after the player has closed the rating window in this run: the main screen then offers the rating again.
    bool IsShowRateUse = false;

    void CheckAndShow();
    /// Stores the stars that the player has given, and never asks for a rating again.
    void SetStars(int rateCount);
    bool IsDontShowAgain() const { return _save.IsUserClickedDontShowAgain; }
    /// For developers: sets the date of the last low rating back to yesterday.
    void SetLastDayBack();

private:
    UserSaveData& _save;
};
