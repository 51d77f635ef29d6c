#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "gamedata/presentation/composition_data_model.h"
#include "gamedata/presentation/picture_models.h"
#include "gamedata/units/unit_admin_item.h"

class Sprite;

/// The records that the units constructor (the tool that puts buildings together) and its server exchange, besides
/// compositions and offsets. The game data has other records by some of these names.
namespace UnitsConstructor {

struct UnitSize {
    int W = 0, H = 0;
    Int2 ToVector2() const { return {2 * W, 2 * H}; }  // in cells of the grid
    static void Describe(auto& f) {
        f("W", &UnitSize::W);
        f("H", &UnitSize::H);
    }
};

/// The names of the compositions (groups of animations) of a building's level, "" for none. `Infinity` plays while the
/// building is idle and `Craft` while it produces; `Upgrade` plays on the level before, while the building is upgraded
/// to this one.
struct UnitAnimation {
    std::string Craft, Upgrade, Infinity;
    static void Describe(auto& f) {
        f("Craft", &UnitAnimation::Craft, IgnoreNull);
        f("Upgrade", &UnitAnimation::Upgrade, IgnoreNull);
        f("Infinity", &UnitAnimation::Infinity, IgnoreNull);
    }
};

/// Which composition of a building's level is edited. A field of crops has one for each stage of its plant.
enum class CompositionType { Infinity, Upgrade, Craft, Plant };
inline auto Names(CompositionType) {
    using enum CompositionType;
    return EnumNames<CompositionType>{{"Infinity", Infinity}, {"Upgrade", Upgrade}, {"Craft", Craft}, {"Plant", Plant}};
}

struct LevelData {
    int Id = 0;
    std::string View;  // the level's picture
    UnitAnimation Animation;
    std::vector<CompositionData> PlantData;  // by stage
    static void Describe(auto& f) {
        f("Id", &LevelData::Id);
        f("View", &LevelData::View);
        f("Animation", &LevelData::Animation);
        f("PlantData", &LevelData::PlantData, IgnoreNull);
    }
};

/// Where the pictures of a unit and their bubbles stand. The server sends it to the device that edits the unit.
struct UnitServerData {
    std::vector<IsometricOffsetsDataItem> SpritesOffset;
    static void Describe(auto& f) { f("SpritesOffset", &UnitServerData::SpritesOffset); }
};

/// The state of a unit while it is edited, which is not sent to the server.
struct VariableUnitData {
    int Level = 0;            // the one that is edited, from 0
    std::vector<int> Levels;  // the levels that have a picture
    std::optional<UnitServerData> Data;
    std::optional<OrderedMap<std::string, const Sprite*>> Sprites;  // by name, once they have been looked up
};

struct ViewUnitData {
    int StoreSectionId = 0, Sid = 0;
    std::string Title, TypeName;
    const Sprite* PreviewSprite = nullptr;  // not sent to the server

    static constexpr const char* Field = "Field";  // the type name of fields for crops
    static void Describe(auto& f) {
        f("StoreSectionId", &ViewUnitData::StoreSectionId);
        f("Sid", &ViewUnitData::Sid);
        f("Title", &ViewUnitData::Title);
        f("TypeName", &ViewUnitData::TypeName);
    }
};
struct FullUnitData : ViewUnitData {
    std::string Preview;
    UnitSize Size;
    std::vector<LevelData> Levels;
    VariableUnitData Data;  // not sent to the server
    static void Describe(auto& f) {
        f.template Base<ViewUnitData>();
        f("Preview", &FullUnitData::Preview);
        f("Size", &FullUnitData::Size);
        f("Levels", &FullUnitData::Levels);
    }
};

/// A section of the shop with the types of buildings that it sells.
struct SectionNamesData {
    ShopUnitSection Key{};
    std::vector<std::string> Types;
    static void Describe(auto& f) {
        f("Key", &SectionNamesData::Key);
        f("Types", &SectionNamesData::Types);
    }
};

/// All buildings that can be edited in the units constructor, with the sections of the shop and all types.
struct ConvertedData {
    std::vector<FullUnitData> Units;
    std::vector<SectionNamesData> Sections;
    std::vector<std::string> AllTypes;
    static void Describe(auto& f) {
        f("Units", &ConvertedData::Units);
        f("Sections", &ConvertedData::Sections);
        f("AllTypes", &ConvertedData::AllTypes);
    }
};

/// The artists' marks on an animation or a still part of a building.
struct UConstructorAnimationState : MandatoryAnimation::AnimationState {
    bool New = false, ToDelete = false, Universal = false, ToDoStatic = false, IsShowDust = false;
    bool Changed = false;  // since the tool was started; not sent to the server
    /// True for a new animation without any of the marks above.
    bool IsUntouched() const { return New && !Important && !ToDelete && !Universal && !ToDoStatic && !IsShowDust; }
    static void Describe(auto& f) {
        using S = UConstructorAnimationState;
        f.template Base<MandatoryAnimation::AnimationState>();
        f("New", &S::New);
        f("ToDelete", &S::ToDelete);
        f("Universal", &S::Universal);
        f("ToDoStatic", &S::ToDoStatic);
        f("IsShowDust", &S::IsShowDust);
    }
};
struct UConstructorAnimationData {
    std::string Name;
    UConstructorAnimationState State;
    const Sprite* PreviewSprite = nullptr;  // not sent to the server
    static void Describe(auto& f) {
        f("Name", &UConstructorAnimationData::Name);
        f("State", &UConstructorAnimationData::State);
    }
};

/// The server's refusal of the request "unit/work", with which an artist's device takes a building to edit it.
struct UnitWorkResponseErrorModel {
    int error = 0;     // 0: none
    std::string data;  // the JSON text of a list of messages
    static void Describe(auto& f) {
        f("error", &UnitWorkResponseErrorModel::error);
        f("data", &UnitWorkResponseErrorModel::data);
    }
};

/// The request "admin/liberate": takes a building (by its sid) or a section of the units constructor from the device
/// that holds it, for other artists.
struct LiberationWish {
    std::string Password, Type, Unit;
    static void Describe(auto& f) {
        f("password", &LiberationWish::Password);
        f("type", &LiberationWish::Type);
        f("unit", &LiberationWish::Unit);
    }
};

}  // namespace UnitsConstructor
