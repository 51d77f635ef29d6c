#pragma once

/// The steps of a new player's first minutes, as `TutorialEventData` tells them.
// TODO: tutorial: its own steps follow from 6 on.
enum class TutorialMainStateV3 {
    TutorialEnd = -2,
    TutorialStart,
    TutorialSkip,
    LoadAssetBundlesStartup,
    LoadAssetBundlesMap,
    LoadGrid,
    LoadWorldManagers,
    AcceptPrivacy
};
