#pragma once
#include "engine/core/geometry.h"

/// A tool of the map editor. Its button arms it for the next right click on the map.
class IMapEditorClick {
public:
    virtual ~IMapEditorClick() = default;
    virtual void ClickOnMap(Vec2 position) = 0;
    virtual bool IsActiveMode() const = 0;
    virtual void SetIsActiveMode(bool value) = 0;
    /// The colour of the cursor while the tool is armed.
    virtual Color MarkerColor() const = 0;
    /// Called when the developer selects another zone, to which the panel's inputs belong from then on.
    virtual void SelectZone(int zoneSid) = 0;
};

/// What most tools of the map editor have in common.
class MapEditorTool : public IMapEditorClick {
public:
    explicit MapEditorTool(Color markerColor) : _markerColor(markerColor) {}
    bool IsActiveMode() const override { return _isActiveMode; }
    void SetIsActiveMode(bool value) override { _isActiveMode = value; }
    Color MarkerColor() const override { return _markerColor; }
    void SelectZone(int zoneSid) override { _selectedZone = zoneSid; }

protected:
    int _selectedZone = 0;

private:
    Color _markerColor;
    bool _isActiveMode = false;
};
