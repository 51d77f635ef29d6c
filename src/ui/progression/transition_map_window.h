#pragma once
#include "ui/framework/windows/window.h"

/// The buttons over the travel map. It has no template yet, so it does not open.
// TODO: travel map: the window and its template.
class TransitionMapWindow : public Window<> {};
