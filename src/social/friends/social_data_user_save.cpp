/*
 * Ties the fields of the friends' records to the keys under which the save stores them. The keys
 * are part of the save format: renaming a C++ field is harmless, but a changed key no longer finds
 * the value in existing saves.
 */
#include "social/friends/social_data_user_save.h"

void SentFriendsRequest::Describe(Fields<SentFriendsRequest>& f) {
    f("Id", &SentFriendsRequest::Id);
    f("Time", &SentFriendsRequest::Time);
}

void GuestData::Describe(Fields<GuestData>& f) {
    f("Id", &GuestData::Id);
    f("AvailableGuestActionsCount", &GuestData::AvailableGuestActionsCount);
    f("IsGuestActionAssigned", &GuestData::IsGuestActionAssigned);
    f("ClickedBuildingsIds", &GuestData::ClickedBuildingsIds);
}

void SocialDataUserSave::Describe(Fields<SocialDataUserSave>& f) {
    using S = SocialDataUserSave;
    f("FriendsIds", &S::FriendsIds);
    f("ReceivedFriendsRequestIds", &S::ReceivedFriendsRequestIds);
    f("SentFriendsRequestIds", &S::SentFriendsRequestIds);
    f("FriendGuestDatas", &S::FriendGuestDatas);
    f("ObtainedGuestRewardId", &S::ObtainedGuestRewardId);
    // The key is spelled differently from the field, and has to stay so for existing saves to keep
    // their counter.
    f("FirendGuestRewardGiftCounter", &S::FriendGuestRewardGiftCounter);
    f("DayForRefreshFriendGuestAction", &S::DayForRefreshFriendGuestAction);
    f("GuestActionPerDay", &S::GuestActionPerDay);
    f("SpentGuestActionPerWeek", &S::SpentGuestActionPerWeek);
    f("DaysBegunAsGuest", &S::DaysBegunAsGuest, OmitDefault);
    f("HeardMessages", &S::HeardMessages);
    f("HasSharedLink", &S::HasSharedLink, OmitDefault);
}
