#pragma once
#include <functional>

#include "engine/render/text/text_renderer.h"
#include "gamedata/world/world_files.h"
#include "tools/map_editor/map_editor_click.h"

class MapMarks;

/// On the map at a zone's centre, with the size of the view that the camera takes there.
class CenterOfZoneMarker : public Component {
public:
    void SetZoomCoef(float coef);
    static void Describe(Fields<CenterOfZoneMarker>& f);

protected:
    void OnCreate() override;

private:
    Ref<TextRenderer> _zoneId;
};

/// On the map where a zone's sound comes from, with its volume.
class ZoneSoundMarker : public Component {
public:
    void SetTextCoef(float coef);
    static void Describe(Fields<ZoneSoundMarker>& f);

private:
    Ref<TextRenderer> _coefText;
};

/// Tells everybody which zone the developer works on.
class MapEditorZoneSelected final : public MapEditorTool {
public:
    MapEditorZoneSelected() : MapEditorTool({0, 1, 0}) {}
    void ClickOnMap(Vec2 position) override;
    int SelectedZone() const { return _selectedZone; }

    std::function<void(int zoneSid)> OnZoneSelect;
};

/// The sid of the zone at a point of the map; no value, logged, when there is none, or when the map shows another world
/// than the one that is being edited.
std::optional<int> FindEditedZone(Vec2 position);

/// What a tool places once in each zone: its parameters by the zone's sid, each with a marker on the map.
template <class Params, class Marker>
class ZoneMarkers : public MapEditorTool {
public:
    using ParamsByZone = OrderedMap<int, Params>;
    ZoneMarkers(Color markerColor, std::string markerTemplate, Object& parent)
        : MapEditorTool(markerColor), _template(std::move(markerTemplate)), _parent(parent) {}

    /// Into the zone there, whose parameters stay when it has some.
    void ClickOnMap(Vec2 position) override {
        if (const auto zoneSid = FindEditedZone(position)) Place(*zoneSid, position);
    }
    /// In place of all that there are.
    void LoadParams(const ParamsByZone& params);

protected:
    void Place(int zoneSid, Vec2 position);
    Params* Selected() { return _zones.Find(_selectedZone); }
    const Params* Selected() const { return _zones.Find(_selectedZone); }
    /// Shows the parameters' number on their marker.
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

/// The point where the game shows that a zone is being opened, and at which the camera looks then.
class MapEditorTimer final : public ZoneMarkers<ZoneCenterParams, CenterOfZoneMarker> {
public:
    explicit MapEditorTimer(Object& parent);
    const ParamsByZone& TimersParam() const { return _zones; }
    void SpawnZoneCenter(int zoneSid, Vec2 worldPosition) { Place(zoneSid, worldPosition); }
    /// How much of the map the camera shows of the selected zone.
    void SetCoef(std::string_view text);
    /// The selected zone's outline, and what the camera will show of it.
    void DrawGizmos(MapMarks& marks) const;

    bool IsShowScaleCoef = false;

protected:
    void Label(CenterOfZoneMarker& marker, const ZoneCenterParams& params) override;
};

/// Where a zone's sound comes from, and how far it reaches.
class MapEditorSounds final : public ZoneMarkers<ZoneSoundParams, ZoneSoundMarker> {
public:
    explicit MapEditorSounds(Object& parent);
    const ParamsByZone& ZoneSoundsParams() const { return _zones; }
    // Of the selected zone.
    void SetMinCoef(float value);
    void SetMaxnCoef(float value);
    void SetSoundVolume(float value);
    void DrawGizmos(MapMarks& marks) const;

protected:
    void Label(ZoneSoundMarker& marker, const ZoneSoundParams& params) override;

private:
    /// Says so when there is none.
    bool IsContainsZone() const;
};
