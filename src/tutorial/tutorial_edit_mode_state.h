#pragma once

/// The steps of the tutorial of edit mode, each named after what the player has just done.
enum class TutorialEditModeState {
    TutorialEnd = -2,
    TutorialStart,
    TutorialSkip,
    EditModeStart,
    OnMessageTap1,
    OnDeleteRoadTap,
    OnSelectedFirstRoadTile,
    OnSelectedSecondRoadTile,
    OnDeleteRoadTiles,
    OnMovingModeTap,
    OnSelectBuilding,
    OnBuildingMoveConfirm,
    OnMessageTap2,
    OnBuildRoadTap,
    OnChooseRoadType,
    OnChooseStartPoint,
    OnChooseEndPoint,
    OnConfirmRoadBuilding
};
