#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "save/save_object.h"

/// A request for friendship that waits for its answer.
struct SentFriendsRequest {
    std::string Id;         // of who was asked
    std::int64_t Time = 0;  // when it expires
    static void Describe(Fields<SentFriendsRequest>& f);
    friend bool operator==(const SentFriendsRequest&, const SentFriendsRequest&) = default;
};

/// How the player has helped one friend today.
struct GuestData {
    std::string Id;
    int AvailableGuestActionsCount = 0;
    bool IsGuestActionAssigned = false;
    std::vector<int> ClickedBuildingsIds = {};
    static void Describe(Fields<GuestData>& f);
};

/// The player's friends, open requests and help as a guest. Whoever changes a field calls `SetDirty`.
class SocialDataUserSave final : public SaveRecord<SocialDataUserSave> {
public:
    std::vector<std::string> FriendsIds;  // with the mayor
    std::vector<std::string> ReceivedFriendsRequestIds;
    std::vector<SentFriendsRequest> SentFriendsRequestIds;
    std::vector<GuestData> FriendGuestDatas;
    std::vector<int> ObtainedGuestRewardId;  // always empty
    int FriendGuestRewardGiftCounter = 0;    // rewards taken this week
    int DayForRefreshFriendGuestAction = 0;  // days of this week that are over
    int GuestActionPerDay = 0;               // left today, for all friends together
    int SpentGuestActionPerWeek = 0;
    int DaysBegunAsGuest = 0;  // in saves of earlier games; they count when the player is home
    /// Of the last poll, by the server's ids. It keeps them until a save has come that names them here.
    std::vector<std::string> HeardMessages;
    /// Until then, only who was asked can accept a friendship: the server looks here. Older saves do not tell.
    std::optional<bool> HasSharedLink;

    using SaveObject::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("SocialDataManager"); }
    static void Describe(Fields<SocialDataUserSave>& f);
};
