#pragma once
#include "ui/framework/windows/window.h"

/// Asks a new player to accept the privacy policy. It has no template yet, so it does not open.
// TODO: privacy policy: the window and its template.
class PrivacyPoliceWindow : public Window<> {};
