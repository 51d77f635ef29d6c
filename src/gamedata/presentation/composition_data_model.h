#pragma once
#include <string_view>
#include <unordered_map>

#include "engine/assets/assets.h"
#include "gamedata/common/points.h"

/// One animated or still picture around a building.
struct ElementData {
    bool IsFlipX = false, IsStatic = false;
    std::string Name;
    int SortingOrder = 1;
    std::int64_t Index = 0;
    PointXY Coords{0, 0};
    static void Describe(auto& f) {
        using E = ElementData;
        f("IsFlipX", &E::IsFlipX);
        f("IsStatic", &E::IsStatic);
        f("Name", &E::Name);
        f("SortingOrder", &E::SortingOrder);
        f("Index", &E::Index);
        f("Coords", &E::Coords);
    }
};
/// A composition: all that is animated around a building in one of its states.
struct CompositionData {
    std::string Name;
    std::vector<ElementData> Elements;
    static void Describe(auto& f) {
        f("Name", &CompositionData::Name);
        f("Elements", &CompositionData::Elements);
    }
};
/// The animation that workers play at certain pictures of a building, and the names of these pictures.
struct AnimationMapping {
    std::string WorkerAnimName;
    std::vector<std::string> ElementDataNames;
    static void Describe(auto& f) {
        f("WorkerAnimName", &AnimationMapping::WorkerAnimName);
        f("ElementDataNames", &AnimationMapping::ElementDataNames);
    }
};

class CompositionDataModel final : public Asset {
public:
    std::vector<::AnimationMapping> AnimationMapping;

    const std::vector<CompositionData>& DataCollection() const { return _dataCollection; }
    /// Returns the composition of this name; null when there is none.
    const CompositionData* GetData(std::string_view stateName) const;
    /// Returns the stages in which a crop grows: all compositions whose names contain `stateName` and "_".
    std::vector<const CompositionData*> GetCulture(std::string_view stateName) const;
    /// Finds the animation that workers play at an element (a picture around a building) by the last three parts of its
    /// name; null when there is none.
    const ::AnimationMapping* GetAnimationMapping(std::string_view elementName) const;

    static void Describe(auto& f) {
        f("AnimationMapping", &CompositionDataModel::AnimationMapping);
        f("_dataCollection", &CompositionDataModel::_dataCollection);
    }

protected:
    void OnLoad() override;

private:
    std::vector<CompositionData> _dataCollection;
    std::unordered_map<std::string_view, const CompositionData*> _cachedDataCollection;
};
