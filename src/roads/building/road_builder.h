#pragma once
#include <string>

#include "foundation/scene/singletons.h"
#include "interaction/raycast_system.h"
#include "roads/building/road_builder_delete_service.h"
#include "roads/building/road_builder_service.h"

/// The tool with which the player lays and deletes roads in the edit mode: hold a tile and drag. New tiles stay
/// unpaid and unsaved until they are confirmed.
class RoadBuilder : public MonoSingleton<RoadBuilder>, public IRayCastHandler {
public:
    /// Turns the road tool on: presses in the city go to it from now on.
    static void Activate(int sid);
    /// Chooses the kind of road to lay. Throws for a sid below 1.
    static void SelectRoad(int sid) { Instance()._service.SetSid(sid); }
    static int SelectedRoad() { return Instance()._service.Sid(); }
    /// True once the player has held a road tile, or marked one to delete it, until the next `Cancel`.
    static bool IsRoadBuilderActive() { return Instance()._isRoadBuilderActive; }

    static int RoadToAddCount() { return Instance()._service.RoadToAddCount(); }
    static int RoadToDeleteCount() { return Instance()._deleteService.RoadToDeleteCount(); }
    static RoadBuilderService& Service() { return Instance()._service; }
    static RoadBuilderDeleteService& DeleteService() { return Instance()._deleteService; }
    static const std::string& DirtyConnectionDetail() { return Instance()._dirtyConnectionDetail; }

    /// Pays for the new tiles and builds them. When the player cannot pay, the bank opens, and the tiles wait.
    static void ConfirmFinal();
    /// Pays for the new tiles and builds them. The shop offers what is missing; if the player refuses, the tiles are
    /// taken back.
    static void Confirm();
    static void DeleteSelectedRoad() { DeleteService().DeleteSelectedRoad(); }

    /// Takes back the unpaid new tiles.
    static void ClearRoadToAdd();
    /// Takes back the new tiles, and the marks on those that were to be deleted.
    static void ClearDeletePool();
    /// Turns the road tool off: takes back new tiles and marks, and presses go to the buildings again.
    static void Cancel();
    /// Called when the world is unloaded: drops all roads that were not confirmed.
    static void Unload();
    /// Forgets the road tile under the finger.
    static void Disable() { Instance()._service.MouseDownedInfrastructureUnit = nullptr; }
    /// Lays a paved road tile that is neither paid nor saved; null where no road can be.
    static UnitBase* SetNewRoad(Int2 position);

    RaycastState ActiveIn() const override { return RaycastState::RoadBuilderManagerActive; }
    void SetUpClickedUnit(Object* mouseDownedObject) override { _service.SetUpClickedUnit(mouseDownedObject); }
    void MouseDown() override;
    void MouseUp() override;
    void MouseCancel(bool isTakenAway) override;

    static void Describe(Fields<RoadBuilder>& f);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    Routine CheckHold();
    void Follow(Vec2 finger);
    void EndDrag();
    void Leave();

    std::string _startFlag, _endFlag, _dirtyConnectionDetail;  // names of templates
    RoadBuilderService _service;
    RoadBuilderDeleteService _deleteService;
    RoutineHandle _holdCheck;
    Vec2 _fingerBefore{0, 0};  // where the finger was in the world a frame ago
    int _tilesBefore = 0;      // how many new tiles there were when this drag began
    bool _isRoadBuilderActive = false, _isDragHaveBegun = false;
};
