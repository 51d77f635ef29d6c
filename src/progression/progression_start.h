#pragma once

/// Registers what drives do to gifts and time windows.
void StartProgression();
