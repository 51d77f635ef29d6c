#pragma once
#include "ui/framework/windows/window.h"

/// Thanks a visitor for the last help. It has no template yet, so it does not open.
// TODO: visits to friends: the window and its template.
class GuestRewardWindow : public Window<> {};
