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

/// Everything that the tool has read at its start. The records stay in their places, where the sections change them.
class DataKeeper : public Current<DataKeeper> {
public:
    UnitsConstructor::ConvertedData ConvertedData;
    std::deque<CompositionData> AllCompositions;
    std::vector<UConstructorAnimationData> AllAnimationsData;
    ::AtlasList* AtlasList = nullptr;
    ::AnimationsList* AnimationsList = nullptr;

    void LoadAllDataFromBundles();
    /// Answers whether everything has come; the error panel tells what has not.
    Task<bool> LoadDataFromServer(Ref<ErrorPanel> errors);

    /// Null for an unknown name, and for none.
    CompositionData* FindComposition(std::string_view name);
    /// A composition has been saved: whatever shows one of its name shows this from now on. Answers the kept record.
    CompositionData& Keep(const CompositionData& saved);
    const UConstructorAnimationData* FindAnimation(std::string_view name) const;
    FullUnitData* FindUnit(int sid);
    /// Of a still element, where the game looks for it too: among the still parts, then among the buildings. Null when
    /// there is none, and without any picture at all.
    const Sprite* FindStill(const std::string& name) const;

    /// Gives the server's animations their previews, and adds those that the server doesn't know yet.
    void MergeDataFromServerAndTextures(std::vector<UConstructorAnimationData> answer);
    /// Others have set these since. What is marked here and has not been sent yet stays.
    void UpdateMarks(const std::vector<UConstructorAnimationData>& newest);
    void ReadConvertedData(UnitsConstructor::ConvertedData answer);

private:
    void Merge(const std::string& name, const Sprite* preview, bool isStatic);
};

}  // namespace UnitsConstructor
