#pragma once
#include <string>
#include <vector>

#include "gamedata/scriptable_object_base.h"

// What a new player finds before any server has answered: a city to begin with, a first friend, names to choose from.

/// The mayor: every player's first friend, whose city can be visited before there are others.
struct MayorData {
    std::string Id = "1";
    std::string Name = "flash:1565883778";
    std::string Sex = "male";
    int CurrentUserLevel = 15;
    int AvailableGuestActionsCount = 5;
    std::string CurrentUserAvatar = "QX_Ava_MayorWithGlass";
    std::string Device = "1", Hash = "1";
    int TimeInGame = 606606;
    int FoodProfit = 100500, CoinsProfit = 500100;
    int QuestCompleted = 150;
    std::string SaveData;  // the mayor's city, as the server would send it

    static void Describe(auto& f) {
        using M = MayorData;
        f("Id", &M::Id);
        f("Name", &M::Name);
        f("Sex", &M::Sex);
        f("CurrentUserLevel", &M::CurrentUserLevel);
        f("AvailableGuestActionsCount", &M::AvailableGuestActionsCount);
        f("CurrentUserAvatar", &M::CurrentUserAvatar);
        f("Device", &M::Device);
        f("Hash", &M::Hash);
        f("TimeInGame", &M::TimeInGame);
        f("FoodProfit", &M::FoodProfit);
        f("CoinsProfit", &M::CoinsProfit);
        f("QuestCompleted", &M::QuestCompleted);
        f("SaveData", &M::SaveData);
    }
};

/// The records with which a new player's world begins: a JSON object of stored keys.
struct FirstStartWorldData {
    std::string WorldName;
    std::string WorlStartData;

    static void Describe(auto& f) {
        f("WorldName", &FirstStartWorldData::WorldName);
        f("WorlStartData", &FirstStartWorldData::WorlStartData);
    }
};

/// A switch in the player's settings. The design data has its default, and the save the player's choice.
struct PermissionData {
    int Id = 0;
    std::string Locale, Description;  // text keys
    bool IsActive = false;

    static void Describe(auto& f) {
        f("ID", &PermissionData::Id);
        f("Locale", &PermissionData::Locale);
        f("Description", &PermissionData::Description);
        f("state", &PermissionData::IsActive);
    }
};

struct OfflineData {
    MayorData Mayor;
    std::vector<FirstStartWorldData> SaveData;
    std::string UserData;
    std::vector<PermissionData> Permissions;

    static void Describe(auto& f) {
        f("Mayor", &OfflineData::Mayor);
        f("SaveData", &OfflineData::SaveData);
        f("UserData", &OfflineData::UserData);
        f("Permissions", &OfflineData::Permissions);
    }
};
class OfflineDataModel final : public ScriptableObjectBase<OfflineData, OfflineData> {};

struct RandomNamesData {
    std::vector<std::string> Names;
    static void Describe(auto& f) { f("Names", &RandomNamesData::Names); }
};
class RandomNamesModel final : public ScriptableObjectBase<RandomNamesData, RandomNamesData> {};

/// A question of the help page with its answer.
struct AnswerData {
    std::string Question, Answer;
    static void Describe(auto& f) {
        f("Question", &AnswerData::Question);
        f("Answer", &AnswerData::Answer);
    }
};
struct RootAnswerData {
    std::string RootQuestion;
    std::vector<AnswerData> Questions;
    static void Describe(auto& f) {
        f("RootQuestion", &RootAnswerData::RootQuestion);
        f("Questions", &RootAnswerData::Questions);
    }
};
struct FaqData {
    std::vector<RootAnswerData> Data;
    static void Describe(auto& f) { f("faq", &FaqData::Data); }
};
class FaqDataModel final : public ScriptableObjectBase<FaqData, FaqData> {};
