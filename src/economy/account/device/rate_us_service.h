#pragma once
#include "economy/account/user_save_data.h"

/// Asks the player for a rating, as long as he lets it.
class RateUsService {
public:
    explicit RateUsService(UserSaveData& save) : _save(save) {}

    void CheckAndShow();
    /// The stars that he has given. After few of them he is asked again, each time a day later than the last.
    void SetStars(int rateCount);
    bool IsDontShowAgain() const { return _save.IsUserClickedDontShowAgain; }
    /// As if that had been yesterday, for developers.
    void SetLastDayBack();

private:
    UserSaveData& _save;
};
