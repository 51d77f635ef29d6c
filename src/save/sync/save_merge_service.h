#pragma once
#include <string>
#include <vector>

#include "engine/core/json.h"
#include "gamedata/world_name.h"

/// A change that was made to the player's save on the server, such as a present from the game's makers.
struct MergedData {
    std::string Operation;
    std::string Manager;    // whose record was changed: "StockManager"
    std::string Container;  // what has come, as JSON
    WorldName World = WorldName::Undefined;
};

/// Collects what answers tell of such changes, and tells the player once the city is in view. The records themselves
/// come with the save.
class SaveMergeService {
public:
    /// Throws `JsonError` when it is not as expected.
    void DeserializeChangedField(const std::string& changed);
    void OnWorldLoaded();

private:
    std::vector<MergedData> _mergedData;
};
