#pragma once
#include "engine/core/fields.h"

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
inline auto Names(TutorialMainStateV3) {
    using enum TutorialMainStateV3;
    return EnumNames<TutorialMainStateV3>{{"TutorialEnd", TutorialEnd},
                                          {"TutorialStart", TutorialStart},
                                          {"TutorialSkip", TutorialSkip},
                                          {"LoadAssetBundlesStartup", LoadAssetBundlesStartup},
                                          {"LoadAssetBundlesMap", LoadAssetBundlesMap},
                                          {"LoadGrid", LoadGrid},
                                          {"LoadWorldManagers", LoadWorldManagers},
                                          {"AcceptPrivacy", AcceptPrivacy}};
}
