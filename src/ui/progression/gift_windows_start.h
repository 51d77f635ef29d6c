#pragma once

/// Registers the windows of levels, bonuses and presents, and the commands that open them in test scripts.
void StartGiftWindows();
