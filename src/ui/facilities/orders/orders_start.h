#pragma once

/// Registers the orders' windows, and what drives ask and do about orders.
void StartOrders();
