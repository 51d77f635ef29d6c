#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "save/save_object.h"

/// A friend request that the player has sent, and that waits for its answer.
struct SentFriendsRequest {
    std::string Id;         // of the player who was asked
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
    std::vector<std::string> FriendsIds;  // including the mayor
    std::vector<std::string> ReceivedFriendsRequestIds;
    std::vector<SentFriendsRequest> SentFriendsRequestIds;
    std::vector<GuestData> FriendGuestDatas;
    std::vector<int> ObtainedGuestRewardId;  // not used, always empty
    int FriendGuestRewardGiftCounter = 0;    // rewards taken this week
    int DayForRefreshFriendGuestAction = 0;  // days of this week that are over
    int GuestActionPerDay = 0;               // help left today, for all friends together
    int SpentGuestActionPerWeek = 0;
    int DaysBegunAsGuest = 0;  // only in saves of earlier games; the days count when the player is home
    /// The server's ids of the messages of the last poll. The server keeps messages until it gets a save that names
    /// them here.
    std::vector<std::string> HeardMessages;
    /// Whether the player has ever shared an invite link. Until then, the server lets only players whom they have asked
    /// accept a friendship. Older saves have no value.
    std::optional<bool> HasSharedLink;

    using SaveObject::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("SocialDataManager"); }
    static void Describe(Fields<SocialDataUserSave>& f);
};
