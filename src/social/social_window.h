#pragma once
#include "ui/framework/windows/window.h"

/// Friends, their requests and the player's profile. It has no template yet, so it does not open.
// TODO: friends: the window and its template.
class SocialWindow : public Window<> {};
