#pragma once
#include "engine/scene/routine.h"

/// Why the game is loading, or that it is being played. Managers' `Load` depends on it.
enum class GameState {
    LoadingFromStart,
    LoadFriendWorld,
    ReloadWithNewSave,
    DownloadingUpdate,
    TransitToNewWorld,
    GameSession
};

/// A long-lived part of the game. Created once, then loaded and unloaded with every new save, friend's world and
/// journey: `Load` resets what it holds.
class IManager {
public:
    virtual ~IManager() = default;
    virtual Routine Load(GameState state) = 0;
    virtual void Unload(GameState) {}
};
