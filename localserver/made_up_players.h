#pragma once
#include <string>
#include <vector>

#include "localserver/players.h"

/// Players whom the local server makes up, so that one person alone has somebody to ask and to visit. Their towns are
/// made of the mayor's, each with houses of its own. They are not in the file of players.
class MadeUpPlayers {
public:
    static constexpr int FirstId = 2'000'000, FirstOfCrowd = 2'000'100;

    /// The mayor's save as the design data has it; without one their towns are empty.
    std::string MayorSave;
    /// So many more, for long lists.
    int Crowd = 0;

    std::vector<std::string> Ids() const;
    bool Has(const std::string& player) const;
    /// As JSON.
    static std::string Profile(const std::string& player);
    std::vector<Players::Record> Town(const std::string& player) const;
};
