#pragma once
#include <cstdint>

#include "save/save_object.h"

/// Stores whether the player has had the reward for connecting the social network, and when to invite them to it again.
class FbUserSave final : public SaveRecord<FbUserSave> {
public:
    std::int64_t NextFBPopUpWindow() const { return _nextPopUp; }
    void SetNextFBPopUpWindow(std::int64_t time) { Change(_nextPopUp, time); }
    bool IsRewarded() const { return _isRewarded; }
    void SetRewarded() { Change(_isRewarded, true); }

    std::string GetSaveKey() const override { return SaveKeys::User("FacebookManager"); }
    static void Describe(auto& f) {
        f("FbConnectTime", &FbUserSave::_connectTime);
        f("NextFBPopUpWindow", &FbUserSave::_nextPopUp);
        f("IsRewarded", &FbUserSave::_isRewarded);
    }

private:
    std::int64_t _connectTime = 0;  // not used, only kept in the record
    std::int64_t _nextPopUp = 0;
    bool _isRewarded = false;
};
