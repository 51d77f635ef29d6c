#pragma once
#include <memory>

#include "engine/motion/sequence.h"
#include "gamedata/world_name.h"

class SpriteRenderer;

/// What a tap on a tile of the travel map does.
class ITransitionMapTileService {
public:
    virtual ~ITransitionMapTileService() = default;
    virtual void Select(WorldName world) const = 0;
};

/// Shows the banner of the tapped world, or closes the map when the player is already in that world.
class TransitionBaseTileService final : public ITransitionMapTileService {
public:
    void Select(WorldName world) const override;
};

/// Lists the vehicles that can go to the tapped world's port, or says why there is none.
class DeliveryTileService final : public ITransitionMapTileService {
public:
    void Select(WorldName world) const override;
};

/// One world on the travel map, with a marker that says whether it is locked, for sale, open or the present one. The
/// tile of the world `Undefined` stands for the game's next update, as a tap on it tells.
class TransitionMapWorldTile : public Component {
public:
    void Initialize(std::unique_ptr<ITransitionMapTileService> service);
    /// Does what a tap on the tile does, by the service given to `Initialize`; nothing without a service.
    void Select() const;

    void ActiveShine();
    void DisableShine();
    void ActivateFireworks() const;

    WorldName World() const { return _worldName; }
    const SpriteRenderer& Picture() const { return *_sprite; }
    /// The point on the travel map where the paths of deliveries to and from this world end.
    Vec2 GetDeliveryAnchor() const { return _playerPoint->WorldPosition(); }

    static void Describe(Fields<TransitionMapWorldTile>& f);

private:
    WorldName _worldName = WorldName::Undefined;
    Ref<SpriteRenderer> _sprite;
    Ref<Object> _lock, _buyPoint, _playerPoint, _openPoint;

    std::unique_ptr<ITransitionMapTileService> _service;
    Sequence _shineSequence;
};
