/*
 * Shows the facts about the unit and its composition, and turns choices and button clicks into
 * calls to the assembly section. The drop-downs get all their options in Init; the levels and
 * types are then narrowed by filters as units and levels change. A newly chosen level or type
 * leads to the section's ShowComposition, which reads the choices back from here. The save button
 * follows the composition's name, and is off while that is missing or taken.
 */
#include "tools/units_constructor/assembly/info_panel.h"

#include <fmt/format.h>

#include "engine/device/device.h"
#include "tools/units_constructor/assembly/i_assembly.h"

namespace UnitsConstructor {

constexpr Color NameColor{1, 1, 1}, TakenNameColor{1, 0.25f, 0.2f};

void InfoPanel::Describe(Fields<InfoPanel>& f) {
    f.Base<Component>();
    f("size", &InfoPanel::_sizeText);
    f("identifier", &InfoPanel::_identifierText);
    f("elementsCount", &InfoPanel::_elementsCountText);
    f("compositionName", &InfoPanel::_compositionNameText);
    f("spriteName", &InfoPanel::_spriteNameText);
    f("level", &InfoPanel::_levelDropDown);
    f("plantLevel", &InfoPanel::_plantLevelDropDown);
    f("compositionType", &InfoPanel::_compositionTypeDropDown);
    f("save", &InfoPanel::_saveButton);
    f.Method("OnButtonGenerateNewName", &InfoPanel::OnButtonGenerateNewName);
    f.Method("OnButtonClearComposition", &InfoPanel::OnButtonClearComposition);
    f.Method("OnButtonSaveComposition", &InfoPanel::OnButtonSaveComposition);
}

void InfoPanel::Init(IAssembly& assemblySection, const InitParams& params) {
    // Set before the drop-downs, whose callbacks use it.
    _assemblySection = &assemblySection;
    const auto show = [this] { _assemblySection->ShowComposition(); };
    const std::vector<int> none;
    _plantLevelDropDown->Init(params.PlantLevels, show);
    _compositionTypeDropDown->Init(params.CompositionTypes, show);
    // Leaves no type to choose until ChangeLevel offers those of a unit.
    _compositionTypeDropDown->FilterOptions(none);
    _levelDropDown->Init(params.AllLevels, [this] { _assemblySection->ChangeLevel(*_levelDropDown->ActiveKey); });
    _levelDropDown->FilterOptions(none);
    CleanUp();
    ClearCompositionData();
    ShowPlantLevels();
}

std::optional<CompositionType> InfoPanel::GetActiveCompositionType() const {
    const std::optional<int> key = _compositionTypeDropDown->ActiveKey;
    return key ? std::optional(CompositionType(*key)) : std::nullopt;
}

// ---- the unit

void InfoPanel::ShowNewUnit(const FullUnitData& unit) {
    _levelDropDown->FilterOptions(unit.Data.Levels, unit.Data.Level);
    _sizeText->SetText(fmt::format("{}X{}", unit.Size.W, unit.Size.H));
    _identifierText->SetText(std::to_string(unit.Sid));
}
void InfoPanel::ChangeLevel(int level, const std::vector<int>& animationTypes, const std::string& spriteName) {
    _levelDropDown->ChangeActiveKey(level);
    _spriteNameText->SetText(spriteName);
    // Remembered before the filter runs, with Infinity as the wish when nothing was chosen.
    const int chosen = _compositionTypeDropDown->ActiveKey.value_or(int(CompositionType::Infinity));
    _compositionTypeDropDown->FilterOptions(animationTypes, chosen);
    // The filter may have changed the type, and the plant levels are shown for Plant alone.
    ShowPlantLevels();
}
// Empties the unit's part alone; the composition's name, count and save button are left to
// ClearCompositionData.
void InfoPanel::CleanUp() {
    const std::vector<int> none;
    _levelDropDown->FilterOptions(none);
    for (const auto& text : {_sizeText, _identifierText, _spriteNameText}) text->SetText("");
}
void InfoPanel::ShowPlantLevels() {
    _plantLevelDropDown->GetObject().SetActive(GetActiveCompositionType() == CompositionType::Plant);
}

// ---- its composition

void InfoPanel::ShowCompositionData(const CompositionData& composition) {
    // Undoes the red that OnButtonGenerateNewName may have left for a taken name.
    _compositionNameText->SetColor(NameColor);
    _compositionNameText->SetText(composition.Name);
    // A composition without a name can't be saved from here until one has been generated.
    _saveButton->SetInteractable(!composition.Name.empty());
    ShowPlantLevels();
}
void InfoPanel::ShowCompositionsElementsCount(std::size_t count) {
    _elementsCountText->SetText(std::to_string(count));
}
void InfoPanel::ClearCompositionData() {
    ShowCompositionsElementsCount(0);
    _compositionNameText->SetText("");
    _saveButton->SetInteractable(false);
}

// A free name already belongs to the composition by the time it is shown here. A taken one appears
// in red with saving off, while the composition keeps its old name.
void InfoPanel::OnButtonGenerateNewName() {
    const auto [isTaken, name] = _assemblySection->GenerateNewCompositionName();
    // There was nothing to name, so the panel and the clipboard stay as they are.
    if (name.empty()) return;
    _saveButton->SetInteractable(!isTaken);
    _compositionNameText->SetColor(isTaken ? TakenNameColor : NameColor);
    _compositionNameText->SetText(name);
    // Puts a colour tag around the copied name when another composition has it already. No composition can have a
    // tagged name, so pasting it by mistake does no harm.
    Device::Get().SetClipboard(isTaken ? "<color=red>" + name + "</color>" : name);
}
void InfoPanel::OnButtonClearComposition() {
    _assemblySection->ClearComposition();
}
void InfoPanel::OnButtonSaveComposition() {
    _assemblySection->SaveComposition();
}

}  // namespace UnitsConstructor
