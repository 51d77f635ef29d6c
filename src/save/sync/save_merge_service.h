#pragma once
#include <string>
#include <vector>

#include "engine/core/json.h"
#include "gamedata/world_name.h"

/// A change made to the player's save on the server, such as a present from the game's makers.
struct MergedData {
    std::string Operation;
    std::string Manager;    // whose record was changed: "StockManager"
    std::string Container;  // what the player got by the change, as JSON
    WorldName World = WorldName::Undefined;
};

/// Collects the server's changes to the player's save, and tells the player of them once the city is in view. The
/// changed records themselves come with the save.
class SaveMergeService {
public:
    /// Reads the changes that a server's answer lists. Throws `JsonError` for unexpected ones.
    void DeserializeChangedField(const std::string& changed);
    void OnWorldLoaded();

private:
    std::vector<MergedData> _mergedData;
};
