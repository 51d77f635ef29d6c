#pragma once

/// Registers the window of the stock, and the one that sells goods from it.
void StartStockWindows();
