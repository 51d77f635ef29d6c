#pragma once
#include <fmt/format.h>

#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "gamedata/units/unit_admin_item.h"

/// Lists for those who deliver the art: which animations and pictures the design data needs.
namespace AssetDelivery {

/// Groups of animations, each with an atlas of its own.
enum class Group { BeginLvl, MainLvl, CommonAnimation, CutScene };
inline auto Names(Group) {
    using enum Group;
    return EnumNames<Group>{
        {"BeginLvl", BeginLvl}, {"MainLvl", MainLvl}, {"CommonAnimation", CommonAnimation}, {"CutScene", CutScene}};
}

struct AnimationData {
    std::string AnimationName, World, Category;
    AssetDelivery::Group Group = AssetDelivery::Group::BeginLvl;
    bool IsLoop = false;
    bool IsStatic = false;  // a still picture
    std::vector<int> Sids;  // what uses the animation

    std::string AnimationUniqueName() const {
        return fmt::format("{}_{}_{}_{}", World, Category, NameOf(Group), AnimationName);
    }
    /// Returns the name of the animation's atlas. A cut scene has an atlas for each character: the part of the
    /// animation's name before the "_".
    std::string SpriteAtlasName() const {
        const std::string group = fmt::format("{}_{}_{}", World, Category, NameOf(Group));
        return Group == Group::CutScene ? group + "_" + AnimationName.substr(0, AnimationName.find('_')) : group;
    }
    static void Describe(auto& f) {
        using A = AnimationData;
        f("AnimationName", &A::AnimationName);
        f("World", &A::World);
        f("IsLoop", &A::IsLoop);
        f("Category", &A::Category);
        f("Group", &A::Group);
        f("IsStatic", &A::IsStatic);
        f("Sids", &A::Sids);
    }
};

struct AnimationGraphData {
    std::vector<AnimationData> Data;
    static void Describe(auto& f) { f("Data", &AnimationGraphData::Data); }
};

/// An animation that one level of a building uses.
struct AnimationReport {
    int Sid = 0, Level = 0;
    std::string View, CompositionName, ElementName;

    std::string ToString() const {
        return fmt::format("{};{};{};{};{}", Sid, Level, View, CompositionName, ElementName);
    }
};
struct UnitAnimationData {
    int SId = 0;
    std::vector<AnimationReport> Compositions;
};
struct CarsUsingData {
    int Sid = 0;
    std::vector<int> Cars;
};
struct CitizenUsingData {
    int Sid = 0;
    std::vector<int> Citizens;
};
struct SpritesUsingData {
    int Sid = 0;
    std::vector<std::string> Sprites;
};

}  // namespace AssetDelivery

namespace MultilevelService {

std::vector<AssetDelivery::UnitAnimationData> GetAnimationCollection(const std::vector<const UnitAdminItem*>& kinds);
std::vector<AssetDelivery::SpritesUsingData> GetSpritesData(const std::vector<const UnitAdminItem*>& kinds);

}  // namespace MultilevelService
