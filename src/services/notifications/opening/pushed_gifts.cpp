#include "services/notifications/opening/pushed_gifts.h"

#include <algorithm>

#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "save/save_system.h"
#include "services/notifications/push_notification_save_data.h"
#include "social/visit_friend_service.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"
#include "units/save/parcels.h"

bool PushedGifts::IsGift(const std::vector<ScriptableIntInt>& gift) {
    // Searches the list of goods itself, since the model's own search logs an error for unknown goods.
    const CommonGameDataModel* model = AdminDataHelper::GetModel();
    const auto isKnown = [model](const ScriptableIntInt& goods) {
        return goods.Value > 0 && (!model || std::ranges::count(model->All(), goods.Key, &CommonGameData::sId) > 0);
    };
    return !gift.empty() && std::ranges::all_of(gift, isKnown);
}

void PushedGifts::SetDependency(PushNotificationSaveData& saveData) {
    _saveData = &saveData;
    OfferOnReturn();
}

void PushedGifts::Add(std::vector<ScriptableIntInt> gift) {
    _saveData->pushedGifts.push_back({std::move(gift)});
    SaveSystem::SetDirty(*_saveData);
    OfferOnReturn();
}

void PushedGifts::OfferOnReturn() {
    PlayState::OnWorldLoaded().Unsubscribe(this);
    PlayState::OnWorldLoaded().Subscribe(this, [this] { Offer(); });
}

void PushedGifts::Offer() {
    // Offers a building only in the world where it can be built: other worlds don't have its picture.
    const auto isForHere = [](const std::vector<ScriptableIntInt>& gift) {
        return IsGift(gift) && std::ranges::all_of(gift, Parcels::BelongsHere, &ScriptableIntInt::Key);
    };
    const auto next = std::ranges::find_if(_saveData->pushedGifts, isForHere, &NotificationRemoteRewardData::reward);
    if (next == _saveData->pushedGifts.end() || VisitFriendService::IsVisitingFriend()) return;
    OfferOnReturn();  // the player may close the window without taking the gift
    // Holds gifts back until the main tutorial is complete: before that, each start begins the city anew, without them.
    if (_offered || !PlayState::IsMainTutorialComplete()) return;
    const std::vector<ScriptableIntInt>& gift = next->reward;
    auto thanks = std::make_unique<ThanksPanelParams>(ScriptableListHelper::ToDictionarySafe(gift));
    thanks->IsNeedGetReward = true;
    thanks->OnTaken = [this, gift] { Taken(gift); };
    _offered = thanks.get();
    WindowManager::AddQueue<PopupWindow>(WindowPriority::High, std::move(thanks));
}

/// Removes a gift from the record in the frame in which the stock gets it, so that it is neither lost nor paid twice
/// when the game is killed.
void PushedGifts::Taken(const std::vector<ScriptableIntInt>& gift) {
    auto& waiting = _saveData->pushedGifts;
    const auto taken = std::ranges::find(waiting, gift, &NotificationRemoteRewardData::reward);
    if (taken != waiting.end()) waiting.erase(taken);  // a new save may have forgotten the gift
    SaveSystem::SetDirty(*_saveData);
    _offered = {};
    Offer();
}
