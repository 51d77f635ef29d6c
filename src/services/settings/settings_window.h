#pragma once
#include "ui/framework/windows/window.h"

/// Sound, language and account. It has no template yet, so it does not open.
// TODO: settings: the window and its template.
class SettingsWindow : public Window<> {};
