#pragma once
#include <string>

/// A user of the social network, the player or a friend, as the network's answers describe them.
struct FbQueryResult {
    std::string id, name;
    static void Describe(auto& f) {
        f("id", &FbQueryResult::id);
        f("name", &FbQueryResult::name);
    }
};
