#pragma once
#include "engine/core/geometry.h"

/// A tool of the map editor. Its button arms it, and the next click of the right button on the map is its own.
class IMapEditorClick {
public:
    virtual ~IMapEditorClick() = default;
    virtual void ClickOnMap(Vec2 position) = 0;
    virtual bool IsActiveMode() const = 0;
    virtual void SetIsActiveMode(bool value) = 0;
    /// Of the cursor while the tool is armed.
    virtual Color MarkerColor() const = 0;
    /// Another zone is the one that the inputs are about.
    virtual void SelectZone(int zoneSid) = 0;
};

/// What most tools have in common.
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
