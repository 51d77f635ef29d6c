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
    /// Presses in the city go to this tool from now on.
    static void Activate(int sid);
    /// The kind of road to lay. Throws for a sid below 1.
    static void SelectRoad(int sid) { Instance()._service.SetSid(sid); }
    static int SelectedRoad() { return Instance()._service.Sid(); }
    /// The player has held or marked a tile since the last `Cancel`.
    static bool IsRoadBuilderActive() { return Instance()._isRoadBuilderActive; }

    static int RoadToAddCount() { return Instance()._service.RoadToAddCount(); }
    static int RoadToDeleteCount() { return Instance()._deleteService.RoadToDeleteCount(); }
    static RoadBuilderService& Service() { return Instance()._service; }
    static RoadBuilderDeleteService& DeleteService() { return Instance()._deleteService; }
    static const std::string& DirtyConnectionDetail() { return Instance()._dirtyConnectionDetail; }

    /// Pays for the new tiles and builds them. When something is missing the bank opens, and they stay.
    static void ConfirmFinal();
    /// The same, but the shop offers what is missing; a refusal cancels.
    static void Confirm();
    static void DeleteSelectedRoad() { DeleteService().DeleteSelectedRoad(); }

    /// Takes the new tiles back.
    static void ClearRoadToAdd();
    /// Takes the new tiles and the marks back.
    static void ClearDeletePool();
    /// Both, and presses go to the buildings again.
    static void Cancel();
    /// The world goes, and with it all that was not confirmed.
    static void Unload();
    /// Forgets the tile under the finger.
    static void Disable() { Instance()._service.MouseDownedInfrastructureUnit = nullptr; }
    /// A paved tile that is neither paid nor saved; null where no road can be.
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

    std::string _startFlag, _endFlag, _dirtyConnectionDetail;  // templates
    RoadBuilderService _service;
    RoadBuilderDeleteService _deleteService;
    RoutineHandle _holdCheck;
    Vec2 _fingerBefore{0, 0};  // in the world
    int _tilesBefore = 0;      // this drag
    bool _isRoadBuilderActive = false, _isDragHaveBegun = false;
};
