#pragma once
#include <string>
#include <vector>

#include "localserver/players.h"

/// Players whom the local server makes up, so that somebody who plays alone has friends to ask and to visit. Their
/// towns are copies of the mayor's (a character who is everybody's friend), each with a choice of its houses. The file
/// of players does not contain them.
class MadeUpPlayers {
public:
    static constexpr int FirstId = 2'000'000, FirstOfCrowd = 2'000'100;

    /// The mayor's save, from the design data; without it the towns of made-up players are empty.
    std::string MayorSave;
    /// The number of additional made-up players, to try out long lists.
    int Crowd = 0;

    std::vector<std::string> Ids() const;
    bool Has(const std::string& player) const;
    /// Returns the player's public profile as JSON.
    static std::string Profile(const std::string& player);
    std::vector<Players::Record> Town(const std::string& player) const;
};
