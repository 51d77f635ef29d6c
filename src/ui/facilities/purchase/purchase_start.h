/*
 * Registers the purchase window's components and a test-script action.
 */
#pragma once

void StartPurchaseWindows();
