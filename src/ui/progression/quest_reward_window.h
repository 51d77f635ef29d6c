#pragma once
#include "ui/framework/windows/window.h"

/// Hands out the reward of a finished quest.
// TODO: quests: the window and its template.
class QuestRewardWindow : public Window<> {};
