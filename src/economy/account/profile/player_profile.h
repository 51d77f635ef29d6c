/*
 * Groups a player's data into who they are, what they have done and how they look, so that code
 * can copy or replace one part without the others. Each `Describe` hands the fields with their
 * text names to whatever visitor it is given, and a field missing there would stay unknown to it.
 */
#pragma once
#include <string>

#include "gamedata/texts/language.h"

/// What players see of one another: each player has a profile, and friends get a copy of it.
struct PlayerProfile {
    struct CommonPlayerData {
        std::string Name;
        // A copy of the account's level: 0 until `MyProfileService::Initialize` fills it in.
        int Level = 0;
        std::string DeviceId;  // only in the player's own profile
        std::string FacebookId;
        SystemLanguage Language{};
        static void Describe(auto& f) {
            using C = CommonPlayerData;
            f("Name", &C::Name);
            f("Level", &C::Level);
            f("DeviceId", &C::DeviceId);
            f("FacebookId", &C::FacebookId);
            f("Language", &C::Language);
        }
        friend bool operator==(const CommonPlayerData&, const CommonPlayerData&) = default;
    };
    // Counters that the game raises. `MyProfileService::ApplyChanges` keeps the live ones when the
    // player edits the profile.
    struct ProfileStatisticsData {
        int TimeInGame = 0;  // seconds
        int FoodProfit = 0, CoinsProfit = 0;
        int QuestCompleted = 0, AchievementComplete = 0;
        // Replaced by the current count, whereas the other statistics add up.
        int WorkersAmountAcrossAllMaps = 0;
        static void Describe(auto& f) {
            using S = ProfileStatisticsData;
            f("TimeInGame", &S::TimeInGame);
            f("FoodProfit", &S::FoodProfit);
            f("CoinsProfit", &S::CoinsProfit);
            f("QuestCompleted", &S::QuestCompleted);
            f("AchievementComplete", &S::AchievementComplete);
            f("WorkersAmountAcrossAllMaps", &S::WorkersAmountAcrossAllMaps);
        }
        friend bool operator==(const ProfileStatisticsData&, const ProfileStatisticsData&) = default;
    };
    struct ProfileViewData {
        // Sids; 0 stands for no choice, which `MyProfileService::Initialize` replaces by the
        // default.
        int AvatarId = 0, BannerId = 0, FrameId = 0;
        static void Describe(auto& f) {
            using V = ProfileViewData;
            f("AvatarId", &V::AvatarId);
            f("BannerId", &V::BannerId);
            f("FrameId", &V::FrameId);
        }
        friend bool operator==(const ProfileViewData&, const ProfileViewData&) = default;
    };

    // May be empty during the load, until the server has given the id.
    std::string Id;  // the player's id on the server
    CommonPlayerData Common;
    ProfileStatisticsData Statistics;
    ProfileViewData View;

    static void Describe(auto& f) {
        using P = PlayerProfile;
        f("Id", &P::Id);
        f("Common", &P::Common);
        f("Statistics", &P::Statistics);
        f("View", &P::View);
    }
    // Compares the statistics too, so one more second in `TimeInGame` makes two profiles unequal.
    friend bool operator==(const PlayerProfile&, const PlayerProfile&) = default;
};
