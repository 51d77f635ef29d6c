#pragma once

/// Finds what the player taps in the world. There is nothing to tap yet.
class RaycastSystem {
public:
    static void Initialize() {}
};
