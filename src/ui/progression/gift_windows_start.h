#pragma once

/// Registers the windows of levels, bonuses and presents, and their commands for test scripts.
void StartGiftWindows();
