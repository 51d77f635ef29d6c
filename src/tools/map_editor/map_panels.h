#pragma once
#include <functional>
#include <span>

#include "engine/core/log_book.h"
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/toggle.h"
#include "gamedata/world/world_files.h"

// The panels of the map editor. They show values and pass on what the developer does; `MapEditor` does the work.

/// Reads a typed number, with a decimal point or a decimal comma.
std::optional<float> ParseEditorNumber(std::string_view text);

/// Shows the size of the map editor's brush, and what it paints.
class MapInform : public Component {
public:
    void InitialInitialize(int territoryId, int pointerSize);
    void OnChangedPointerSize(int value);
    void OnChangedTerritoryId(int value);
    static void Describe(Fields<MapInform>& f);

private:
    Ref<Label> _textPointerSize, _textTerritoryId;
};

/// Lets the developer choose the width and height, in cells, of a new map.
class MapSize : public Component {
public:
    struct InitialParams {
        std::function<void()> CreateAction;
    };
    void InitialInitialize(InitialParams params);
    /// Reads the new map's size from the inputs. Throws `std::runtime_error` unless both are whole numbers.
    Int2 GetSize() const;
    void SetSize(Int2 size);
    void OnEndEdit();
    void CreateButton() { _initialParams.CreateAction(); }
    static void Describe(Fields<MapSize>& f);

private:
    Ref<InputField> _inputFieldWidth, _inputFieldHeight;
    InitialParams _initialParams;
};

/// Lets the developer choose a world and one of its matrices (a number for each cell), and load, save and publish them.
class MapData : public Component {
public:
    struct InitialParams {
        std::function<bool()> LoadSatisfied, SaveSatisfied;
        std::function<void(MatrixType)> OnTypeChange;
        std::function<void(bool)> OnUnitsShow;
        std::function<void()> LoadAction, SaveAction;
    };
    void InitialInitialize(InitialParams params);
    void InteractableSatisfied();
    void LoadButton();
    void SaveButton();
    void SatisfiedByOnValueChanged() { InteractableSatisfied(); }
    void OnDropdownChange();
    void ShowUnits(bool areShown);
    void OnUnitsShowChange() { _initialParams.OnUnitsShow(_unitsToggle->IsOn()); }
    /// Travels to the chosen world.
    void LoadWorld();
    /// Publishes the world's start save: from then on, new players get it.
    void UploadData();
    static void SortUnitsOnServer(const std::string& fileName);

    bool IsNeedSaveZone() const { return _saveZones->IsOn(); }
    WorldName Current() const { return WorldName(_dropdownCurrentWorld->Value() + 1); }
    static void Describe(Fields<MapData>& f);

private:
    Ref<Dropdown> _dropdownCurrentWorld, _dropDownType;
    Ref<Button> _buttonLoad, _buttonSave;
    Ref<Toggle> _unitsToggle, _saveZones;
    Ref<InputField> _passwordField;
    InitialParams _initialParams;
};

/// The panel for a world's characteristic: where the camera may go and begins, and how the bridge joins the roads.
class Aditional : public Component {
public:
    struct InitialParams {
        std::function<void(int)> OnConnectionChange;
        std::function<void(Vec2 min, Vec2 max)> OnClampChange;
        std::function<void(Vec2)> SetCameraPosition;
    };
    void InitialInitialize(InitialParams params);
    void OnConnectionChange() { _params.OnConnectionChange(_connection->Value()); }
    void SetConnectionType(int connect) { _connection->SetValue(connect); }
    void OnClampChange();
    /// Reads the camera's bounds from the inputs. False unless all four are numbers.
    bool GetClampSize(Vec2& min, Vec2& max) const;
    void SetClampChange(Vec2 min, Vec2 max);
    void OnDisableCameraClamp();
    void OnSetCameraPositionButtonClick();
    static void Describe(Fields<Aditional>& f);

private:
    Ref<Dropdown> _connection;
    Ref<InputField> _x1, _y1, _x2, _y2;
    InitialParams _params;
};

/// Shows the last lines of the log that come from the map editor, or are warnings or errors.
class LastLogLines : public Component {
public:
    static void Describe(Fields<LastLogLines>& f);

protected:
    void OnUpdate() override;

private:
    void Show(std::span<const LogBook::Entry> lines);
    Ref<Label> _text;
    std::size_t _shown = 0;  // how many lines the log had when they were last shown
};
