#pragma once

/// Registers the orders' windows, and what test scripts can ask and do about orders.
void StartOrders();
