#pragma once

/// Registers the stock's window and its sale.
void StartStockWindows();
