/*
 * Offers the one call that registers the stock's windows and operations.
 */
#pragma once

void StartStockWindows();
