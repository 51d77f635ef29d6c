#pragma once

/// Registers the windows that a guest sees in a friend's world.
void StartVisitWindows();
