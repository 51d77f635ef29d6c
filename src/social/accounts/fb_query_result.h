#pragma once
#include <string>

/// A user of the social network, as it tells of the player and of friends.
struct FbQueryResult {
    std::string id, name;
    static void Describe(auto& f) {
        f("id", &FbQueryResult::id);
        f("name", &FbQueryResult::name);
    }
};
