/*
 * Hands presents to the reward manager, for the current world or a named one, and reads from the
 * popup which of them are shown and when.
 */
#include "progression/admin_reward_manager.h"
#include "support/game_test.h"

namespace {

class Presents : public GameTest {
protected:
    static void Give(std::string manager, std::string container, WorldName world = WorldName::Undefined) {
        AdminRewardManager::AddDataFoReward({{"give", std::move(manager), std::move(container), world}});
        AdminRewardManager::GetRewardForCurrentWorld();
    }
};

TEST_F(Presents, WhatIsUnknownOrMisshapenIsLoggedAndTheRestIsShown) {
    AllowError("a present cannot be read");
    AllowError("a present has the unknown sid 77777");
    Give("UnitsManager", "[7]");
    // Only 101 can be shown: 77777 is unknown, and 5 has a count of zero.
    Give("StockManager", R"({"77777":4,"101":3,"5":0})");
    Play("wait 1 ; expect PopupWindow/rewards x3");
}

TEST_F(Presents, ThoseOfAnotherWorldWaitUntilThePlayerIsThere) {
    Give("StockManager", R"({"101":3})", WorldName::ReraDed);
    // Without this check, a popup shown too early could pass for the one expected after the
    // journey.
    Play("wait 1 ; wait gone PopupWindow");
    Play("do travel ReraDed ; wait 1 ; wait loaded ; wait 1 ; expect PopupWindow/rewards x3");
}

}  // namespace
