#pragma once
#include "ui/framework/windows/window.h"

struct QuestViewerBetterWindowParams : IWindowParams {
    int QuestSelected = 0;
    bool IsFocusHelpArrowOnMission = false;  // an arrow points at the first mission that is not done
};
/// The player's quests. It has no template yet, so it does not open.
// TODO: quests: the window, its template, and what the tutorial asks of it.
class QuestViewerBetterWindow : public Window<QuestViewerBetterWindowParams> {};
