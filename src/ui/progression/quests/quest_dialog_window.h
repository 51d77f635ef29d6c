#pragma once
#include <functional>

#include "gamedata/progression/quest_data_model.h"
#include "ui/framework/windows/window.h"

struct QuestDialogWindowParams : IWindowParams {
    QuestDataItem Quest;  // a copy; a dialog that belongs to no quest only sets its `DialogId`
    std::function<void()> OnCloseEvent;
};
/// Characters talk over the city.
// TODO: quests: the window and its template.
class QuestDialogWindow : public Window<QuestDialogWindowParams> {};
