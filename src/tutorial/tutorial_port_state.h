#pragma once

/// The steps of the tutorial that sends a first delivery, each named after what it asks the player for.
enum class TutorialPortState {
    TutorialEnd = -2,
    TutorialStart,
    TutorialSkip,
    Begin,
    SelectDestinationPort,
    SelectEngine,
    SelectBox,
    ChooseMaterial,
    IncrementCount,
    LoadAllClick,
    SendClick,
    AfterSend
};
