/*
 * Lets a developer place a centre and a sound source in each zone of a world, and draws the
 * selected zone's values on the map. A click passes through FindEditedZone to Place, which stores
 * the position in the parameters kept by zone sid and creates or moves the marker. The setters
 * work on the record of the selected zone instead, and label its marker again when the number it
 * shows has changed. Placing something in a zone does not select that zone.
 */
#include "tools/map_editor/zone_tools.h"

#include <algorithm>
#include <array>

#include "engine/core/text/numbers.h"
#include "engine/scene/picking.h"
#include "engine/scene/template.h"
#include "interaction/interaction_system.h"
#include "tools/map_editor/map_editor.h"
#include "tools/map_editor/map_marks.h"
#include "tools/map_editor/map_panels.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

// ---- markers

void CenterOfZoneMarker::OnCreate() {
    // The input position is converted to world coordinates first, since the collider is compared
    // with a point of the map. A marker without a Collider ignores the input.
    InteractionSystem::Input().EndedInputEvent.Subscribe(this, [this] {
        const Vec2 point = InteractionSystem::CameraControl().ScreenToWorldPoint(InteractionSystem::Input().Position());
        if (const auto* area = Get<Collider>(); area && area->Contains(point)) Log::Info("Click");
    });
}
void CenterOfZoneMarker::SetZoomCoef(float coef) {
    _zoneId->Text = FixedNumber(coef, 1);
}
void CenterOfZoneMarker::Describe(Fields<CenterOfZoneMarker>& f) {
    f.Base<Component>();
    f("zoneId", &CenterOfZoneMarker::_zoneId);
}

void ZoneSoundMarker::SetTextCoef(float coef) {
    _coefText->Text = FixedNumber(coef, 2);
}
void ZoneSoundMarker::Describe(Fields<ZoneSoundMarker>& f) {
    f.Base<Component>();
    f("coefText", &ZoneSoundMarker::_coefText);
}

// ---- zones

std::optional<int> FindEditedZone(Vec2 position) {
    // The parameters belong to the edited world, while the zone is looked up in the one on
    // display. Without this check, a position could be filed under a sid of the wrong world.
    if (WorldManager::CurrentWorldName() != MapEditor::CurrentWorldId()) {
        Log::Error("The map shows {}: load {} to place something in its zones",
                   NameOf(WorldManager::CurrentWorldName()), NameOf(MapEditor::CurrentWorldId()));
        return std::nullopt;
    }
    const UnitBase* zone = UnitsManager::GetZone.GetZoneByUnitPosition(position);
    // A unit with sid -1 counts as no zone, so a click cannot make -1 a key of the parameters.
    if (zone && zone->UnitData.SId() != -1) return zone->UnitData.SId();
    Log::Error("Not found zone");
    return std::nullopt;
}

// A click that finds no zone keeps the earlier selection. The sid is stored before OnZoneSelect
// runs, so a callback that asks for SelectedZone gets the new one. The callback has to be set
// before the first successful click, because calling an empty std::function throws.
void MapEditorZoneSelected::ClickOnMap(Vec2 position) {
    const auto zoneSid = FindEditedZone(position);
    if (!zoneSid) return;
    _selectedZone = *zoneSid;
    OnZoneSelect(*zoneSid);
}

template <class Params, class Marker>
void ZoneMarkers<Params, Marker>::Place(int zoneSid, Vec2 position) {
    // Indexing creates a default record when a zone gets its first position. Later calls find that
    // record and change only its position.
    Params& params = _zones[zoneSid];
    static_cast<Vec2&>(params.Position) = position;
    Ref<Marker>& marker = _markers[zoneSid];
    // A zone keeps one marker through all its moves. If none can be created, the position stays
    // stored and the next placement tries again.
    if (!marker) marker = Templates::Get().Create<Marker>(_template, &_parent);
    if (!marker) return;
    marker->GetObject().SetPosition(position);
    Label(*marker, params);
}

template <class Params, class Marker>
void ZoneMarkers<Params, Marker>::LoadParams(const ParamsByZone& params) {
    // The member map is emptied before the old markers go, so Place finds no entry for a destroyed
    // marker and creates a new one.
    for (const auto& [zoneSid, marker] : std::exchange(_markers, {}))
        if (marker) marker->GetObject().Destroy();
    // The records must be in place before the loop: Place sets only the position, and labels the
    // marker from the record it finds here.
    _zones = params;
    for (const auto& [zoneSid, one] : params)
        if (one.Position != Vec2(0)) Place(zoneSid, one.Position);  // a zone at (0, 0) has no marker
}

// ---- centres

MapEditorTimer::MapEditorTimer(Object& parent)
    : ZoneMarkers({83 / 255.0f, 52 / 255.0f, 129 / 255.0f}, "tools/map_editor/zone_center_marker", parent) {}

void MapEditorTimer::Label(CenterOfZoneMarker& marker, const ZoneCenterParams& params) {
    marker.SetZoomCoef(params.ZoomCoef);
}

// Both checks come before the assignment, so a missing centre or unreadable text leaves the old
// zoom as it was.
void MapEditorTimer::SetCoef(std::string_view text) {
    ZoneCenterParams* center = Selected();
    if (!center) return Log::Error("Selected zone sid:{0} haven't center", _selectedZone);
    const auto value = ParseEditorNumber(text);
    if (!value) return Log::Error("Incorrect zoom scale value ");
    center->ZoomCoef = *value;
    LabelSelected();
}

// Joins each pair of the territory's key points, so four points give six lines, diagonals
// included. A selected sid of 0 gets no lines.
void MapEditorTimer::DrawGizmos(MapMarks& marks) const {
    const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem();
    if (!world) return;
    for (const WorldStructureDataTerritory& territory : world->Territories)
        if (territory.SecurityId == _selectedZone && _selectedZone)
            for (auto from = territory.KeyPoints.begin(); from != territory.KeyPoints.end(); ++from)
                for (auto to = from + 1; to != territory.KeyPoints.end(); ++to)
                    marks.Polygon(std::array{*from, *to}, {0, 1, 0});
    const ZoneCenterParams* center = Selected();
    const Camera* camera = InteractionSystem::CameraControl().GetCamera();
    if (!IsShowScaleCoef || !center || !camera) return;
    const Rect view = camera->View();
    // ZoomCoef is half the height of the frame, and the width follows the camera's proportions.
    // With a view of 16 by 9 and a ZoomCoef of 4.5, half is (8, 4.5), which makes a frame of 16 by
    // 9.
    const Vec2 half(center->ZoomCoef * view.Size().x / view.Size().y, center->ZoomCoef);
    marks.Rectangle({center->Position - half, center->Position + half}, {1, 0, 0});
}

// ---- sounds

MapEditorSounds::MapEditorSounds(Object& parent)
    : ZoneMarkers({0, 0, 0}, "tools/map_editor/zone_sound_marker", parent) {}

void MapEditorSounds::Label(ZoneSoundMarker& marker, const ZoneSoundParams& params) {
    marker.SetTextCoef(params.SoundVolume);
}

bool MapEditorSounds::IsContainsZone() const {
    if (!Selected()) Log::Error("Not have sound position for zone {0}", _selectedZone);
    return Selected();
}
void MapEditorSounds::SetMinCoef(float value) {
    // The inner max keeps the upper bound from falling below 0, since std::clamp needs its bounds
    // in order. With a MaxDistance of 10, a value of 15 becomes 10 and -2 becomes 0.
    if (IsContainsZone()) Selected()->MinDistance = std::clamp(value, 0.0f, std::max(0.0f, Selected()->MaxDistance));
}
void MapEditorSounds::SetMaxnCoef(float value) {
    if (IsContainsZone()) Selected()->MaxDistance = std::max(value, 0.0f);
}
void MapEditorSounds::SetSoundVolume(float value) {
    if (!IsContainsZone()) return;
    Selected()->SoundVolume = value;
    LabelSelected();
}

void MapEditorSounds::DrawGizmos(MapMarks& marks) const {
    if (const ZoneSoundParams* sound = Selected())
        for (const float radius : {sound->MinDistance, sound->MaxDistance})
            marks.Circle(sound->Position, radius, {0, 0, 1});
}
