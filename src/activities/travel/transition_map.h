#pragma once
#include <memory>
#include <string>
#include <vector>

#include "activities/transition_map_controller.h"
#include "interaction/camera_control.h"

class EventData;
class ParticleSystem;
class TransitionMapWorldTile;

/// The map of all worlds, "scene/travel/map", with its camera. `TransitionMapController` creates it at each opening.
class TransitionMap : public Component {
public:
    std::unique_ptr<CameraControlBase> CameraControl;
    TransitionMapMode Mode = TransitionMapMode::BaseMode;

    void Initialize(TransitionMapMode mode);
    void CleanUp();

    void SelectWorldTile(TransitionMapWorldTile& tile);
    void MarkTileAsSelected(WorldName world);
    void DeselectCurrentTile();

    void InitDeliveryPaths();
    void CleanUpDeliveryPaths();

    void SetTutorialState(TutorialMapState state);
    void SetTutorialState(TutorialPortState state);

    static void Describe(Fields<TransitionMap>& f);

private:
    /// The limits of a tap on the map: its duration in seconds, and how far the finger may stray, as a multiple of a
    /// button's limit.
    static constexpr float ClickTime = 1, ClickDelta = 1;

    void InitTiles();
    void InitTile(TransitionMapWorldTile& tile) const;
    bool NeedShine() const { return Mode == TransitionMapMode::BaseMode; }
    TransitionMapWorldTile* TileOf(WorldName world) const;
    void AimAt(const TransitionMapWorldTile& tile) const;
    void ShowNextUpdate();
    void OnLandOpened(const EventData& event);

    void ClampCamera();
    void OnInputBegan();
    void OnInputEnded();
    template <class T>
    T* UnderFinger() const;

    Ref<Camera> _camera;
    Vec2 _minClamp{-19, -9}, _maxClamp{19, 9};
    std::vector<Ref<TransitionMapWorldTile>> _mapWorldTiles;
    Ref<ParticleSystem> _shineParticleSystem;
    Ref<Object> _pathLayer;
    std::string _pathPointerOrigin;

    Ref<TransitionMapWorldTile> _currentSelectedTile;
    bool _mayClick = false;  // the present touch may become a tap
};
