#pragma once

/// Registers the buy panel and its window.
void StartPurchaseWindows();
