#pragma once

/// Everything that is shown in the world. There is nothing yet.
struct MapSystem {
    /// Of what sounds on the map: the harbour, the woods.
    static void SetVolume(float /*volume*/) {}
};
