#pragma once
#include "ui/framework/windows/window.h"

/// Sends a letter to support. It has no template yet, so whoever offers support opens the mail program instead.
// TODO: support: the window and its template.
class SupportWindow : public Window<> {};
