#pragma once

/// Registers the windows of levels, bonuses and presents, and the steps that show them in drives.
void StartGiftWindows();
