#pragma once

/// Registers the main screen and the windows of loading, errors, saves and updates.
void StartMainWindows();
