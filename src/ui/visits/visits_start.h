#pragma once

/// Registers what a guest sees in a friend's world.
void StartVisitWindows();
