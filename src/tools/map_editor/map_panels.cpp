/*
 * Connects the editor's input controls with callbacks that the panels are given in
 * `InitialInitialize`, which must run before any button or input is used. Values go from text to
 * numbers here, and bad input is either refused or thrown as an error. `MapData` also starts
 * journeys and uploads drafts itself, with `MapEditor` asked first whether work would be lost.
 * What happens comes back to the developer through the log, whose last lines `LastLogLines` shows.
 */
#include "tools/map_editor/map_panels.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/text/numbers.h"
#include "engine/net/http.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "server/configuration/app_config_root.h"
#include "server/requests/content_operations.h"
#include "start/entry_point.h"
#include "tools/map_editor/map_editor.h"
#include "tools/map_editor/map_editor_files.h"
#include "world/world_manager.h"

std::optional<float> ParseEditorNumber(std::string_view text) {
    // A comma anywhere makes the comma the decimal mark, so "1,5" and "1.5" both give 1.5.
    const char mark = text.find(',') == text.npos ? '.' : ',';
    // The range is checked before the number becomes a float: 1e39 is finite here, but lies beyond
    // the largest float of about 3.4e38.
    const auto value = ParseNumber(text, mark);
    // Infinite numbers are refused, since the world's files cannot hold them.
    return value && std::abs(*value) <= std::numeric_limits<float>::max() ? std::optional(float(*value)) : std::nullopt;
}

// ---- the brush

void MapInform::InitialInitialize(int territoryId, int pointerSize) {
    OnChangedTerritoryId(territoryId);
    OnChangedPointerSize(pointerSize);
}
void MapInform::OnChangedPointerSize(int value) {
    _textPointerSize->SetText(fmt::format("Pointer Size: {}", value));
}
void MapInform::OnChangedTerritoryId(int value) {
    _textTerritoryId->SetText(fmt::format("Territory Identifier: {}", value));
}
void MapInform::Describe(Fields<MapInform>& f) {
    f.Base<Component>();
    f("textPointerSize", &MapInform::_textPointerSize);
    f("textTerritoryId", &MapInform::_textTerritoryId);
}

// ---- the size

void MapSize::InitialInitialize(InitialParams params) {
    _initialParams = std::move(params);
    // Gives both inputs a valid number, so that `GetSize` can read them before anything is typed.
    SetSize({0, 0});
}
Int2 MapSize::GetSize() const {
    const auto read = [](const InputField& field) {
        const auto value = ParseNumber(field.Text());
        // The range comes before the conversion to int, which is undefined for numbers that don't
        // fit. "2.5" becomes 2, differs from it and is refused. The sign isn't checked here.
        if (!value || std::abs(*value) > std::numeric_limits<int>::max() || *value != int(*value))
            throw std::runtime_error(fmt::format("\"{}\" is no size in cells", field.Text()));
        return int(*value);
    };
    return {read(*_inputFieldWidth), read(*_inputFieldHeight)};
}
void MapSize::SetSize(Int2 size) {
    _inputFieldWidth->SetText(std::to_string(size.x));
    _inputFieldHeight->SetText(std::to_string(size.y));
}
void MapSize::OnEndEdit() {
    // An input left empty would make `GetSize` throw.
    for (InputField* field : {_inputFieldWidth.Get(), _inputFieldHeight.Get()})
        if (field->Text().empty()) field->SetText("0");
}
void MapSize::Describe(Fields<MapSize>& f) {
    f.Base<Component>();
    f("inputFieldWidth", &MapSize::_inputFieldWidth);
    f("inputFieldHeight", &MapSize::_inputFieldHeight);
    f.Method("OnEndEdit", &MapSize::OnEndEdit);
    f.Method("CreateButton", &MapSize::CreateButton);
}

// ---- the world and its files

void MapData::InitialInitialize(InitialParams params) {
    _initialParams = std::move(params);
    std::vector<std::string> worlds, types;
    // `Current` adds 1 to the chosen option to get the world, as `Undefined` isn't offered: option
    // 0 is the world with number 1. The names must therefore come in the order of their numbers,
    // without gaps.
    for (const auto& [name, world] : NamesOf<WorldName>())
        if (world != WorldName::Undefined) worlds.emplace_back(name);
    // Here the option's place is the type's number itself, as `OnDropdownChange` converts it
    // without an offset.
    for (const auto& [name, type] : NamesOf<MatrixType>()) types.emplace_back(name);
    _dropdownCurrentWorld->SetOptions(std::move(worlds));
    _dropDownType->SetOptions(std::move(types));
    _passwordField->GetObject().SetActive(AppConfigRoot::Get().BuildProfile.BundleRemoteUrl == ServerType::Production);
    // Calls the callbacks, so the parameters must be stored by now.
    InteractableSatisfied();
}
// Whether loading and saving are possible can change with each action, so the handlers below call
// this again once theirs is done.
void MapData::InteractableSatisfied() {
    _buttonLoad->SetInteractable(_initialParams.LoadSatisfied());
    _buttonSave->SetInteractable(_initialParams.SaveSatisfied());
}
void MapData::LoadButton() {
    _initialParams.LoadAction();
    InteractableSatisfied();
}
void MapData::SaveButton() {
    _initialParams.SaveAction();
    InteractableSatisfied();
}
void MapData::OnDropdownChange() {
    _initialParams.OnTypeChange(MatrixType(_dropDownType->Value()));
    InteractableSatisfied();
}

void MapData::ShowUnits(bool areShown) {
    _unitsToggle->SetOn(areShown);
    // Called directly, so the units are shown or hidden even if the toggle already stood that way.
    _initialParams.OnUnitsShow(areShown);
}

void MapData::LoadWorld() {
    if (!PlayState::IsWorldLoaded()) return;
    if (!WorldManager::HasMap(Current())) return Log::Error("{} has no map yet", NameOf(Current()));
    // Asked only after the checks that could refuse the journey anyway.
    if (!MapEditor::MayTravel()) return;
    ShowUnits(true);
    MapEditor::ShowInterface(true);
    // The journey takes more than this call: it goes on as a coroutine after the button's handler
    // has returned.
    SceneNavigator::StartCoroutine(EntryPoint::LoadNewWorld(Current()));
}

// Sends the draft as it lies on disk, not the units as they stand on the map. An exception at any
// step skips the rest, so the draft isn't confirmed then.
void MapData::UploadData() {
    AttemptInEditor([this] {
        const std::string fileName = WorldFiles::StartSaveFile(Current());
        const auto path = MapEditorPaths::WorldSavePath(Current());
        if (!std::filesystem::exists(path)) return Log::Error("File don't exists \n{}", path.generic_string());
        MapEditorPaths::CheckDraft(Current());
        // Only the world the developer is in has its units on the map, so only there can unsaved
        // ones be left out of the upload.
        if (Current() == WorldManager::CurrentWorldName() && !MapEditor::MayLeaveUnits()) return;
        WebRequestService::SendFileToServer(path, "app/data/jsonWorldData/", fileName, _passwordField->Text(), false);
        SortUnitsOnServer(fileName);
        // Comes last, since it copies the time of the published file, which the upload replaces.
        MapEditorPaths::ConfirmDraft(Current());
    });
}
void MapData::SortUnitsOnServer(const std::string& fileName) {
    // Waits for the answer. A failure is logged and not thrown, so `UploadData` goes on after it.
    const HttpResult result =
        Http::Post(AppConfigRoot::Get().JsonWorldDataUrl() + "/sort.php", {{"fileName", fileName}}).RunNow();
    if (!result.IsOk()) Log::Error("{} on sort", result.Error);
    // The mark that this puts before the text lets the server's answer through the filter of
    // `LastLogLines`, which drops other lines of this level.
    TellInEditor("{}: {}", fileName, result.Body);
}

void MapData::Describe(Fields<MapData>& f) {
    f.Base<Component>();
    f("dropdownCurrentWorld", &MapData::_dropdownCurrentWorld);
    f("dropDownType", &MapData::_dropDownType);
    f("buttonLoad", &MapData::_buttonLoad);
    f("buttonSave", &MapData::_buttonSave);
    f("unitsToggle", &MapData::_unitsToggle);
    f("saveZones", &MapData::_saveZones);
    f("passwordField", &MapData::_passwordField);
    f.Method("LoadButton", &MapData::LoadButton);
    f.Method("SaveButton", &MapData::SaveButton);
    f.Method("SatisfiedByOnValueChanged", &MapData::SatisfiedByOnValueChanged);
    f.Method("OnDropdownChange", &MapData::OnDropdownChange);
    f.Method("OnUnitsShowChange", &MapData::OnUnitsShowChange);
    f.Method("LoadWorld", &MapData::LoadWorld);
    f.Method("UploadData", &MapData::UploadData);
}

// ---- the characteristic

void Aditional::InitialInitialize(InitialParams params) {
    _params = std::move(params);
    // The order is the meaning: the option's place is passed on as the connection's number, from 0
    // for "None" to 4 for "Down". `SetConnectionType` takes the same numbers.
    _connection->SetOptions({"None", "Up", "Left", "Right", "Down"});
}
void Aditional::OnClampChange() {
    // Half-typed bounds are not passed on: while one input is no number, the last valid bounds
    // stay in force.
    if (Vec2 min, max; GetClampSize(min, max)) _params.OnClampChange(min, max);
}
bool Aditional::GetClampSize(Vec2& min, Vec2& max) const {
    min = max = Vec2(0);
    const std::pair<const InputField*, float*> inputs[] = {
        {_x1.Get(), &min.x}, {_x2.Get(), &max.x}, {_y1.Get(), &min.y}, {_y2.Get(), &max.y}};
    // Stops at the first input that is no number. If that is `_y1`, both x values are already set
    // and both y values are still 0, so the results count only when this returns true.
    return std::ranges::all_of(inputs, [](const auto& input) {
        const auto value = ParseEditorNumber(input.first->Text());
        if (value) *input.second = *value;
        return value.has_value();
    });
}
void Aditional::SetClampChange(Vec2 min, Vec2 max) {
    _x1->SetText(GeneralNumber(min.x));
    _y1->SetText(GeneralNumber(min.y));
    _x2->SetText(GeneralNumber(max.x));
    _y2->SetText(GeneralNumber(max.y));
}
void Aditional::OnDisableCameraClamp() {
    // Lets the camera leave its bounds. Nothing in this panel puts the limit back.
    InteractionSystem::CameraControl().IsBoundsClampBlock = true;
}
void Aditional::OnSetCameraPositionButtonClick() {
    // The developer moves the camera to the wanted place first; its present position is what gets
    // passed on.
    _params.SetCameraPosition(InteractionSystem::CameraControl().Position());
}
void Aditional::Describe(Fields<Aditional>& f) {
    f.Base<Component>();
    f("connection", &Aditional::_connection);
    f("x1", &Aditional::_x1);
    f("y1", &Aditional::_y1);
    f("x2", &Aditional::_x2);
    f("y2", &Aditional::_y2);
    f.Method("OnConnectionChange", &Aditional::OnConnectionChange);
    f.Method("OnClampChange", &Aditional::OnClampChange);
    f.Method("OnDisableCameraClamp", &Aditional::OnDisableCameraClamp);
    f.Method("OnSetCameraPositionButtonClick", &Aditional::OnSetCameraPositionButtonClick);
}

// ---- the log

void LastLogLines::OnUpdate() {
    // Laying out the text is repeated only when the log has grown, not in each frame.
    if (_shown == LogBook::Get().CountOfEntries()) return;
    _shown = LogBook::Get().CountOfEntries();
    // A copy, since the filter below also shortens the lines it keeps.
    std::vector<LogBook::Entry> lines = LogBook::Get().Recent();
    std::erase_if(lines, [](LogBook::Entry& line) {
        // Must be found out before the mark is cut off, as the decision to keep the line depends
        // on it.
        const bool isOfEditor = line.Text.starts_with(EditorLineMark);
        if (isOfEditor) line.Text.erase(0, EditorLineMark.size());
        return !isOfEditor && line.Level == Log::Level::Info;
    });
    // The newest line of the log must be seen: when it is long, fewer older ones are shown.
    const Vec2 room = _text->Area().Local().Size();
    std::size_t count = std::min<std::size_t>(5, lines.size());
    // Shows the lines, measures them, and tries again without the oldest while they are too high:
    // five, then four, and so on. A single line stays even if it is too high. The test of `count`
    // before `--count` keeps an empty log from wrapping round to a huge number.
    do Show(std::span(lines).last(count));
    while (count && --count && _text->PreferredSize(room.x).y > room.y);
}
void LastLogLines::Show(std::span<const LogBook::Entry> lines) {
    std::string text;
    for (const LogBook::Entry& entry : lines) {
        const char* color = entry.Level == Log::Level::Error     ? "#ff9d8f"
                            : entry.Level == Log::Level::Warning ? "#ffd27a"
                                                                 : "#f4f1fa";
        // Tags inside the log's own text are removed, since the label would otherwise obey them
        // and could lose the colour of the line.
        text +=
            fmt::format("{}<color={}>{}</color>", text.empty() ? "" : "<br>", color, Fonts::WithoutTags(entry.Text));
    }
    _text->SetText(text);
}
void LastLogLines::Describe(Fields<LastLogLines>& f) {
    f.Base<Component>();
    f("text", &LastLogLines::_text);
}
