#pragma once
#include "ui/framework/windows/window.h"

/// The chapters of the player's way. It has no template yet, so it does not open.
// TODO: road map: the window and its template.
class RoadMapWindow : public Window<> {};
