/*
 * Joins the stage, the unit's panels and the two lists of animations, and passes changes between
 * them. LoadUnit puts a unit on the stage, then ChangeLevel and ShowComposition follow, each
 * reading what the step before has set: the level, then the type chosen in the info panel. Edits
 * go to the stage's composition first, and to the rows and the count afterwards. SetDependency
 * must run before Initialize, since the animation rows receive their services while they are made.
 */
#include "tools/units_constructor/assembly/assembly_section.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/scene/coroutine_hosts.h"
#include "tools/units_constructor/assembly/info_service.h"
#include "tools/units_constructor/assembly/view_mode_panel.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/core/tool_server.h"
#include "tools/units_constructor/stage/unit_data_helper.h"

namespace UnitsConstructor {

void AssemblyView::Describe(Fields<AssemblyView>& f) {
    f.Base<SectionBaseView>();
    f("collector", &AssemblyView::Collector);
    f("info", &AssemblyView::Info);
    f("units", &AssemblyView::UnitView);
    f("group", &AssemblyView::Group);
    f("animations", &AssemblyView::Animations);
}

void AssemblySection::SetDependency(InputHandler& inputHandler, CursorService& cursorService,
                                    BufferService& bufferService) {
    _viewModesService.SetDependency(*_panels.ViewMode, *this, inputHandler);
    Stage().SetDependency(*this, inputHandler, _viewModesService, bufferService, _panels);
    _view->UnitView->SetDependency(*this, &cursorService);
    _view->Group->SetDependency(*this, &cursorService, _panels.Tooltip.Get());
    _view->Animations->SetDependency(*this, &cursorService, _panels.Tooltip.Get());
}

// ---- the lists

namespace {

// Includes both ends and enters the greatest first: 3 gives 3, 2, 1, 0. A negative number gives an
// empty map.
OrderedMap<int, std::string> NumbersDownFrom(int greatest) {
    OrderedMap<int, std::string> numbers;
    for (int number = greatest; number >= 0; --number) numbers[number] = std::to_string(number);
    return numbers;
}

InfoPanel::InitParams InfoOptions(const ConvertedData& catalogue) {
    std::size_t mostLevels = 0;
    // Offers enough levels for the unit that has the most; InfoPanel::ShowNewUnit narrows them to
    // the unit's own.
    for (const FullUnitData& unit : catalogue.Units) mostLevels = std::max(mostLevels, unit.Levels.size());
    InfoPanel::InitParams options{
        NumbersDownFrom(InfoService::NumberOfPlantLevels), NumbersDownFrom(int(mostLevels)), {}};
    for (const auto& [name, type] : NamesOf<CompositionType>()) options.CompositionTypes[int(type)] = name;
    return options;
}

UnitViewPanel::InitParams UnitOptions(const ConvertedData& catalogue) {
    UnitViewPanel::InitParams options;
    // Passes pointers into the catalogue, so its Units must not move or go away while the panel
    // uses them.
    for (const FullUnitData& unit : catalogue.Units) options.Items.push_back(&unit);
    options.Sections = catalogue.Sections;
    for (const SectionNamesData& section : catalogue.Sections)
        options.SectionDropDownOptions[int(section.Key)] = NameOf(section.Key);
    for (const std::string& type : catalogue.AllTypes) options.TypeDropDownOptions[type] = type;
    return options;
}

}  // namespace

void AssemblySection::Initialize() {
    const DataKeeper& data = DataKeeper::Get();
    _view->Info->Init(*this, InfoOptions(data.ConvertedData));
    _view->UnitView->Initialize(UnitOptions(data.ConvertedData));
    const auto addTicked = [this](AnimationGroupItem::Params params) {
        _view->Group->ChangeAnimationState(std::move(params));
    };
    _view->Animations->Init(data.AllAnimationsData, addTicked);
}

// ---- entering and leaving

Task<bool> AssemblySection::Open() {
    using Compositions = std::vector<CompositionData>;
    const std::optional<Compositions> newest =
        co_await ToolServer::Read<Compositions>(_panels.Error, "composition", "read", "");
    // Without an answer, the section opens all the same, with the compositions it already has.
    if (newest) Stage().Composition().Update(*newest);
    co_return true;
}

Routine AssemblySection::Fill() {
    co_await _view->UnitView->ShowAll();
    co_await _view->Animations->ShowAll();
    _viewModesService.Subscribe();
}

/// Sends the server the changes to the unit on the stage, and frees the unit for other devices. Without an answer, the
/// section stays open, since the changes would be lost.
Task<bool> AssemblySection::Close() {
    _viewModesService.UnSubscribe();
    co_await Stage().ReloadUnit(0);
    // A unit still on the stage was not given up, so the section goes on as before, with its view
    // modes subscribed again.
    if (HasActiveUnit()) {
        _viewModesService.Subscribe();
        co_return false;
    }
    _view->Info->CleanUp();
    HideComposition();
    co_await EndOfFrame();
    co_return true;
}

// ---- units

Routine AssemblySection::LoadUnit(int identifier) {
    co_await Stage().ReloadUnit(identifier);
    const FullUnitData* unit = Stage().ActiveUnitData();
    if (!unit) {
        _view->Info->CleanUp();
        HideComposition();
        co_return;
    }
    if (unit->Sid != identifier) co_return;  // the unit before has stayed
    // Narrows the level list to this unit before ChangeLevel picks a level in it.
    _view->Info->ShowNewUnit(*unit);
    ChangeLevel(unit->Data.Level);
}

// Needs an active unit and a level that indexes its Levels. The stage changes first, because the
// types and the view are read from the unit afterwards. The composition comes last, as it depends
// on the type that the info panel settles on.
void AssemblySection::ChangeLevel(int level) {
    Stage().ChangeLevel(level);
    const FullUnitData& unit = *Stage().ActiveUnitData();
    _view->Info->ChangeLevel(level, InfoService::CompositionTypesOf(unit), unit.Levels[std::size_t(level)].View);
    ShowComposition();
}

// ---- the composition

void AssemblySection::ShowComposition() {
    // Comes before the checks, so a missing unit or type leaves an empty view rather than the old
    // composition. It also clears the rows, to which ShowCompositionElements only adds.
    HideComposition();
    FullUnitData* unit = Stage().ActiveUnitData();
    const std::optional<CompositionType> type = _view->Info->GetActiveCompositionType();
    if (!unit || !type) return;
    const int stage = _view->Info->GetActivePlantLevel();
    // Gives, for a unit titled Mill with Sid 12 at level 3, "Mill (12) level 3, " and the type's
    // name. Plant also adds the chosen plant level.
    std::string place = fmt::format("{} ({}) level {}, {}", unit->Title, unit->Sid, unit->Data.Level, NameOf(*type));
    if (type == CompositionType::Plant) place += fmt::format(" {}", stage);
    Stage().Composition().ShowComposition(UnitDataHelper::LoadComposition(*unit, *type, stage), place);
    const CompositionData& shown = *Stage().Composition().ActiveComposition();
    _view->Info->ShowCompositionData(shown);
    ShowElementsCount();
    _view->Group->ShowCompositionElements(shown.Elements);
}
void AssemblySection::HideComposition() {
    Stage().Composition().ClearComposition();
    _view->Info->ClearCompositionData();
    _view->Group->CleanUp();
}
void AssemblySection::ClearComposition() {
    // Comes first, since HideComposition takes the active composition off the stage.
    Stage().Composition().GiveUp();
    HideComposition();
}
void AssemblySection::ShowElementsCount() {
    const CompositionData* shown = Stage().Composition().ActiveComposition();
    _view->Info->ShowCompositionsElementsCount(shown ? shown->Elements.size() : 0);
}

void AssemblySection::SaveComposition() {
    // Starts the save without waiting for its end. With no type chosen or no composition shown,
    // nothing is saved.
    if (const auto type = _view->Info->GetActiveCompositionType(); type && HasActiveComposition())
        CoroutineManager::StartNewCoroutine(Stage().SaveComposition(*type));
}

namespace {
/// Returns a name for the unit's current level that no other building has. The name of the level's picture won't do for
/// level 0: all buildings of one size begin as the same building site.
std::string OwnPictureOf(const FullUnitData& unit) {
    const std::string& view = unit.Levels[std::size_t(unit.Data.Level)].View;
    // With the views "site" for level 0 and "mill" for level 1, level 0 gives "site_mill" and
    // level 1 gives "mill". A unit with a single level has no next view to add.
    return unit.Data.Level > 0 || unit.Levels.size() < 2 ? view : view + "_" + unit.Levels[1].View;
}
}  // namespace

// Builds the name from the picture, the type and, for Plant, the chosen plant level, and renames
// the composition only if that name is free. When there is nothing to name, it returns an empty
// name, which the info panel ignores.
std::pair<bool, std::string> AssemblySection::GenerateNewCompositionName() {
    const FullUnitData* unit = Stage().ActiveUnitData();
    const std::optional<CompositionType> type = _view->Info->GetActiveCompositionType();
    if (!unit || !type || !HasActiveComposition()) return {true, ""};
    const std::string& shown = Stage().Composition().ActiveComposition()->Name;
    if (type == CompositionType::Plant && !shown.empty()) return {false, shown};  // the game looks for no other name
    std::string name = fmt::format("{}_{}", OwnPictureOf(*unit), NameOf(*type));
    if (type == CompositionType::Plant) name += fmt::format("_{}", _view->Info->GetActivePlantLevel());
    // Checked before the search, which could find the shown composition itself and report its own
    // name as taken.
    if (shown == name) return {false, name};
    if (DataKeeper::Get().FindComposition(name) || Stage().Composition().IsNameOfNew(name)) return {true, name};
    Stage().Composition().Rename(name);
    return {false, name};
}

// ---- its elements

void AssemblySection::AddAnimationsToComposition(const std::vector<AnimationGroupItem*>& newItems) {
    std::vector<ElementData> elements;
    for (const AnimationGroupItem* item : newItems) {
        ElementData& element = elements.emplace_back();
        element.Name = item->AnimationData()->Name;
        element.IsStatic = item->AnimationData()->State.Static;
    }
    // The result is matched to newItems by position, so AddElements must keep the order. Copying
    // it into the rows lets later clicks select and delete by the right name and index.
    elements = Stage().Composition().AddElements(std::move(elements));
    for (std::size_t i = 0; i < elements.size(); ++i) newItems[i]->ElementData = elements[i];
    ShowElementsCount();
}
void AssemblySection::AddAnimationsToComposition(const std::vector<ElementData>& newElements) {
    // Makes the rows from what AddElements returns, not from the argument, so that they match the
    // composition's own elements.
    _view->Group->ShowCompositionElements(Stage().Composition().AddElements(newElements));
    ShowElementsCount();
}

void AssemblySection::SelectCompositionElement(const std::string& elementName, std::int64_t index) {
    Stage().Composition().SetPointer(elementName, index);
    _view->Group->SelectCompositionElement(elementName, index);
}
void AssemblySection::DeleteCompositionElement(const std::string& elementName, std::int64_t index) {
    Stage().Composition().DeleteElement(elementName, index);
    _view->Group->DeleteCompositionElement(elementName, index);
    ShowElementsCount();
}

}  // namespace UnitsConstructor
