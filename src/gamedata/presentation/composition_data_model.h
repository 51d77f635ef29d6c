#pragma once
#include <string_view>
#include <unordered_map>

#include "engine/assets/assets.h"
#include "gamedata/common/points.h"

/// One moving or still picture of a composition.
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
/// What moves around a building in one of its states.
struct CompositionData {
    std::string Name;
    std::vector<ElementData> Elements;
    static void Describe(auto& f) {
        f("Name", &CompositionData::Name);
        f("Elements", &CompositionData::Elements);
    }
};
/// The worker's animation for elements of some names.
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
    /// Null for an unknown name.
    const CompositionData* GetData(std::string_view stateName) const;
    /// The stages of a crop: all compositions with the name and "_" in theirs.
    std::vector<const CompositionData*> GetCulture(std::string_view stateName) const;
    /// By the last three parts of the element's name.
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
