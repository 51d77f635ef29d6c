#pragma once
#include <deque>
#include <string_view>
#include <vector>

#include "content/containers/animations_list.h"
#include "content/containers/atlas_list.h"
#include "engine/scene/routine.h"
#include "gamedata/presentation/units_constructor_records.h"

namespace UnitsConstructor {

class ErrorPanel;

/// Holds what the units constructor has loaded at its start. The records keep their places in memory, where the tool's
/// sections change them.
class DataKeeper : public Current<DataKeeper> {
public:
    UnitsConstructor::ConvertedData ConvertedData;
    std::deque<CompositionData> AllCompositions;
    std::vector<UConstructorAnimationData> AllAnimationsData;
    ::AtlasList* AtlasList = nullptr;
    ::AnimationsList* AnimationsList = nullptr;

    void LoadAllDataFromBundles();
    /// Loads the units, the compositions (groups of animations around a building) and the artists' marks on animations.
    /// Returns false when something is missing, which the error panel names.
    Task<bool> LoadDataFromServer(Ref<ErrorPanel> errors);

    /// Returns the composition of this name; null when the name is empty or unknown.
    CompositionData* FindComposition(std::string_view name);
    /// Takes over a saved composition: copies its elements into all records with its name. Returns the record that is
    /// kept.
    CompositionData& Keep(const CompositionData& saved);
    const UConstructorAnimationData* FindAnimation(std::string_view name) const;
    FullUnitData* FindUnit(int sid);
    /// Returns the picture of a composition's still element. Like the game, looks among the still parts, and then among
    /// the buildings; null when the picture is in neither.
    const Sprite* FindStill(const std::string& name) const;

    /// Takes over the server's list of animations, gives each its preview, and adds those that the server doesn't know
    /// yet.
    void MergeDataFromServerAndTextures(std::vector<UConstructorAnimationData> answer);
    /// Takes over the marks, such as "still picture", that others have set on animations meanwhile. Marks that were set
    /// on this device and not sent yet stay.
    void UpdateMarks(const std::vector<UConstructorAnimationData>& newest);
    void ReadConvertedData(UnitsConstructor::ConvertedData answer);

private:
    void Merge(const std::string& name, const Sprite* preview, bool isStatic);
};

}  // namespace UnitsConstructor
