#pragma once
#include <functional>

#include "engine/render/text/text_renderer.h"
#include "gamedata/world/world_files.h"
#include "tools/map_editor/map_editor_click.h"

class MapMarks;

/// Marks a zone's centre on the map, with the size of the view that the camera takes there.
class CenterOfZoneMarker : public Component {
public:
    void SetZoomCoef(float coef);
    static void Describe(Fields<CenterOfZoneMarker>& f);

protected:
    void OnCreate() override;

private:
    Ref<TextRenderer> _zoneId;
};

/// Marks the source of a zone's sound on the map, with its volume.
class ZoneSoundMarker : public Component {
public:
    void SetTextCoef(float coef);
    static void Describe(Fields<ZoneSoundMarker>& f);

private:
    Ref<TextRenderer> _coefText;
};

/// Selects the zone that the developer clicks, and tells all tools about it.
class MapEditorZoneSelected final : public MapEditorTool {
public:
    MapEditorZoneSelected() : MapEditorTool({0, 1, 0}) {}
    void ClickOnMap(Vec2 position) override;
    int SelectedZone() const { return _selectedZone; }

    std::function<void(int zoneSid)> OnZoneSelect;
};

/// Returns the sid of the zone at a point of the map. No value, which is logged, when there is no zone, or when the map
/// shows another world than the edited one.
std::optional<int> FindEditedZone(Vec2 position);

/// A tool that places one thing in each zone: keeps its parameters by the zone's sid, and marks its place on the map.
template <class Params, class Marker>
class ZoneMarkers : public MapEditorTool {
public:
    using ParamsByZone = OrderedMap<int, Params>;
    ZoneMarkers(Color markerColor, std::string markerTemplate, Object& parent)
        : MapEditorTool(markerColor), _template(std::move(markerTemplate)), _parent(parent) {}

    /// Moves the marker of the zone at `position` there. The zone's other parameters stay.
    void ClickOnMap(Vec2 position) override {
        if (const auto zoneSid = FindEditedZone(position)) Place(*zoneSid, position);
    }
    /// Replaces the parameters and markers of all zones.
    void LoadParams(const ParamsByZone& params);

protected:
    void Place(int zoneSid, Vec2 position);
    Params* Selected() { return _zones.Find(_selectedZone); }
    const Params* Selected() const { return _zones.Find(_selectedZone); }
    /// Shows a number from the zone's parameters on its marker.
    virtual void Label(Marker& marker, const Params& params) = 0;
    void LabelSelected() {
        if (const auto& marker = _markers[_selectedZone]) Label(*marker, *Selected());
    }

    ParamsByZone _zones;

private:
    std::string _template;
    Object& _parent;
    OrderedMap<int, Ref<Marker>> _markers;
};

/// Sets each zone's centre, where the game shows that the zone is being opened, and where the camera looks then.
class MapEditorTimer final : public ZoneMarkers<ZoneCenterParams, CenterOfZoneMarker> {
public:
    explicit MapEditorTimer(Object& parent);
    const ParamsByZone& TimersParam() const { return _zones; }
    void SpawnZoneCenter(int zoneSid, Vec2 worldPosition) { Place(zoneSid, worldPosition); }
    /// Sets how much of the map the camera shows when it looks at the selected zone.
    void SetCoef(std::string_view text);
    /// Draws the selected zone's outline, and a frame around what the camera will show of it.
    void DrawGizmos(MapMarks& marks) const;

    bool IsShowScaleCoef = false;

protected:
    void Label(CenterOfZoneMarker& marker, const ZoneCenterParams& params) override;
};

/// Sets where each zone's sound comes from, how loud it is, and how far it reaches.
class MapEditorSounds final : public ZoneMarkers<ZoneSoundParams, ZoneSoundMarker> {
public:
    explicit MapEditorSounds(Object& parent);
    const ParamsByZone& ZoneSoundsParams() const { return _zones; }
    // `SetMinCoef`, `SetMaxnCoef` and `SetSoundVolume` change the sound of the selected zone.
    void SetMinCoef(float value);
    void SetMaxnCoef(float value);
    void SetSoundVolume(float value);
    void DrawGizmos(MapMarks& marks) const;

protected:
    void Label(ZoneSoundMarker& marker, const ZoneSoundParams& params) override;

private:
    /// True when the selected zone has a sound. Otherwise that is logged.
    bool IsContainsZone() const;
};
