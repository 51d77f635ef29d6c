/*
 * Puts a built-in character among the player's friends, with a profile made from design data
 * instead of a server's answer. `Initialize` registers the profile first, then adds his fixed id
 * to the friends and has his guest record made. The profile holds plain text, so each change of
 * language builds and registers it again.
 */
#include "social/friends/mayor_service.h"

#include "economy/locale/locale_manager.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"
#include "gamedata/first_start/first_start_models.h"
#include "social/social_data_manager.h"

void MayorService::Initialize() {
    RegisterProfile();
    Befriend();
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] { RegisterProfile(); });
}

/// Makes the mayor a friend, and creates the record of the player's help in his city, so that the first visit finds it.
void MayorService::Befriend() {
    // A save may already list him, and the check keeps his id from being added a second time.
    if (!_profiles.IsQxFriend(SocialDataManager::MayorId)) _profiles.AddFriends({SocialDataManager::MayorId});
    _profiles.GetGuestDataById(SocialDataManager::MayorId);
}

void MayorService::RegisterProfile() {
    _profiles.RegisterUploadedProfile(SocialDataManager::MayorId, GetMayorProfile());
}

PlayerProfile MayorService::GetMayorProfile() {
    constexpr int LongestName = 14;
    const MayorData& mayor = PointerHelper::LoadModel<OfflineDataModel>()->GetItem()->Mayor;
    PlayerProfile profile;
    profile.Id = profile.Common.DeviceId = SocialDataManager::MayorId;
    // Cuts the name after the lookup, because the limit of 14 applies to the translated text,
    // whose length differs between languages.
    profile.Common.Name = StringExtension::CutTo(PointerHelper::LoadLocale(mayor.Name), LongestName);
    profile.Common.Level = mayor.CurrentUserLevel;
    profile.Statistics = {.TimeInGame = mayor.TimeInGame,
                          .FoodProfit = mayor.FoodProfit,
                          .CoinsProfit = mayor.CoinsProfit,
                          .QuestCompleted = mayor.QuestCompleted,
                          .AchievementComplete = 3,            // all achievements
                          .WorkersAmountAcrossAllMaps = 352};  // the workers of his houses
    profile.View = {.AvatarId = 3648, .BannerId = 5410, .FrameId = 5409};
    return profile;
}
