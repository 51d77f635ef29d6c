#pragma once
#include <vector>

#include "save/save_object.h"

/// Which stories the characters have for the player, and which the player has heard, in all worlds.

struct SmartInvaderSaveData {
    int Id = 0;                        // the character's sid
    std::vector<int> ActiveStories{};  // the next one first
    std::vector<int> ViewedStories{};

    static void Describe(auto& f) {
        f("Id", &SmartInvaderSaveData::Id);
        f("ActiveStories", &SmartInvaderSaveData::ActiveStories);
        f("ViewedStories", &SmartInvaderSaveData::ViewedStories);
    }
};

class SmartInvaderSaveContainerUser final : public SaveRecord<SmartInvaderSaveContainerUser> {
public:
    /// The stories of a character. A new character gets an entry. The reference is valid until the next call.
    const SmartInvaderSaveData& Of(int sid) { return Entry(sid); }
    /// Adds a story to those that the character has to tell. False when it is waiting already, or was heard.
    bool Activate(int sid, int storyId);
    void SetViewed(int sid, int storyId);

    std::string GetSaveKey() const override { return SaveKeys::User("SmartInvaderManager"); }
    static void Describe(auto& f) { f("SmartInvaders", &SmartInvaderSaveContainerUser::_smartInvaders); }

private:
    SmartInvaderSaveData& Entry(int sid);

    std::vector<SmartInvaderSaveData> _smartInvaders;
};
