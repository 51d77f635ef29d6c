#pragma once

/// Registers the buy panel, which sells what the player lacks for something, and its window.
void StartPurchaseWindows();
