#pragma once
#include "engine/scene/routine.h"

/// Why the game is loading, or that it is being played. Managers decide by it what their `Load` has to do.
enum class GameState {
    LoadingFromStart,
    LoadFriendWorld,
    ReloadWithNewSave,
    DownloadingUpdate,
    TransitToNewWorld,
    GameSession
};

/// A long-lived part of the game. It is created once, then loaded and unloaded again with every new save, friend's
/// world and journey: `Load` resets what it holds.
class IManager {
public:
    virtual ~IManager() = default;
    virtual Routine Load(GameState state) = 0;
    /// Releases what `Load` has built.
    virtual void Unload(GameState) {}
};
