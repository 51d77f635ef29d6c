#pragma once

/// The steps of the tutorial that shows the travel map.
enum class TutorialMapState {
    TutorialEnd = -2,
    TutorialStart,
    TutorialSkip,
    OnMapButtonTap,
    OnMapTileSelect,
    OnMapTileDeselect
};
