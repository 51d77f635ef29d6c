#pragma once
#include <functional>

#include "ui/framework/windows/window.h"

struct QuestRewardWindowParams : IWindowParams {
    int QuestId = 0;
    std::function<void()> GetRewardCallback;  // pays, once however often it is called
};
/// Hands out the reward of a finished quest.
// TODO: quests: the window and its template.
class QuestRewardWindow : public Window<QuestRewardWindowParams> {};
