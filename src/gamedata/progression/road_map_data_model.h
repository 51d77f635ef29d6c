/*
 * Holds the road map records and finds them by world or by id. Worlds and stages lie in two
 * separate lists: a world's item names its stages by number, and each number is resolved with
 * `GetStage`. A stage carries its own missions and the range of levels it covers. The `Describe`
 * functions tie the fields to their JSON names.
 */
#pragma once
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/list_model.h"
#include "gamedata/names.h"

/// The road map (long-term missions) of one world: its stages, each with missions for some of the player's levels.
struct RoadMapDataItem {
    int Id = 0;
    WorldName World = WorldName::Undefined;
    std::string Title, Image;
    bool Enabled = false;
    // Each matches a `RoadMapStage::Id`; the stages themselves are in the other list of
    // `RoadMapData`.
    std::vector<int> Stages;  // ids
    static void Describe(auto& f) {
        using I = RoadMapDataItem;
        f("_id", &I::Id);
        f("World", &I::World);
        f("Title", &I::Title);
        f("Image", &I::Image, NamesPicture);
        f("Enabled", &I::Enabled);
        f("Stages", &I::Stages, RowsOrObject);
    }
};

/// The player's levels that a stage of the road map covers.
struct RoadMapUserLevels {
    int From = 0, To = 0;
    static void Describe(auto& f) {
        f("From", &RoadMapUserLevels::From);
        f("To", &RoadMapUserLevels::To);
    }
};
struct RoadMapMission : IntervalDrivenData {
    int StageId = 0;  // filled in by the road map
    std::string Title;
    static void Describe(auto& f) {
        f.template Base<IntervalDrivenData>();
        f("Title", &RoadMapMission::Title);
    }
};
enum class TextPosition { Top, Middle, Bottom };
enum class ArrowDirection { Over, Under };

struct RoadMapStage {
    int Id = 0;
    std::string Title, Image;
    RoadMapUserLevels Levels;
    std::vector<RoadMapMission> Missions;
    ::TextPosition TextPosition = ::TextPosition::Top;
    ::ArrowDirection ArrowDirection = ::ArrowDirection::Over;
    static void Describe(auto& f) {
        using S = RoadMapStage;
        f("_id", &S::Id);
        f("Title", &S::Title);
        f("Image", &S::Image, NamesPicture);
        f("Levels", &S::Levels);
        f("Missions", &S::Missions, RowsOrObject | RowsWithId);
        f("TextPosition", &S::TextPosition);
        f("ArrowDirection", &S::ArrowDirection);
    }
};

struct RoadMapData {
    std::vector<RoadMapDataItem> RoadMap;
    std::vector<::RoadMapStage> RoadMapStage;
    static void Describe(auto& f) {
        f("RoadMap", &RoadMapData::RoadMap);
        f("RoadMapStage", &RoadMapData::RoadMapStage);
    }
};
// The inherited `GetItem` answers null for any id, because `RoadMapData` is not itself a
// `RoadMapDataItem`. Look records up through the methods below.
class RoadMapDataModel final : public ScriptableObjectBase<RoadMapData, RoadMapDataItem> {
public:
    const std::vector<RoadMapDataItem>& RoadMapItemCollection() const { return _collection.RoadMap; }
    // Compares the worlds as numbers and returns the first match, or null. `Enabled` is not looked
    // at, so a caller that cares must check it. The pointer leads into the model's own list.
    const RoadMapDataItem* GetItemByWorldId(WorldName world) const {
        return FirstWithId(_collection.RoadMap, &RoadMapDataItem::World, world);
    }
    const RoadMapStage* GetStage(int id) const { return FirstWithId(_collection.RoadMapStage, &RoadMapStage::Id, id); }
};
