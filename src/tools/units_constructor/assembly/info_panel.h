#pragma once
#include "gamedata/presentation/units_constructor_records.h"
#include "tools/units_constructor/framework/drop_down.h"

namespace UnitsConstructor {

class IAssembly;

/// Describes the unit on the stage, and lets the developer choose its level and its composition of animations.
class InfoPanel : public Component {
public:
    struct InitParams {
        OrderedMap<int, std::string> PlantLevels, AllLevels, CompositionTypes;
    };
    void Init(IAssembly& assemblySection, const InitParams& params);

    void ShowNewUnit(const FullUnitData& unit);
    /// Shows another level of the unit. The chosen type of animations, such as for crafting, stays if that level has it
    /// too.
    void ChangeLevel(int level, const std::vector<int>& animationTypes, const std::string& spriteName);
    std::optional<CompositionType> GetActiveCompositionType() const;
    int GetActivePlantLevel() const { return _plantLevelDropDown->ActiveKey.value_or(0); }

    void ShowCompositionData(const CompositionData& composition);
    void ShowCompositionsElementsCount(std::size_t count);
    void ClearCompositionData();
    void CleanUp();

    void OnButtonGenerateNewName();
    void OnButtonClearComposition();
    void OnButtonSaveComposition();
    static void Describe(Fields<InfoPanel>& f);

private:
    void ShowPlantLevels();
    Ref<Label> _sizeText, _identifierText, _elementsCountText, _compositionNameText, _spriteNameText;
    Ref<DropDownInt> _levelDropDown, _plantLevelDropDown, _compositionTypeDropDown;
    Ref<Button> _saveButton;
    IAssembly* _assemblySection = nullptr;
};

}  // namespace UnitsConstructor
