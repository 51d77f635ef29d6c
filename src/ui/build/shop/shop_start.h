#pragma once

/// Registers the shop's components, and what test scripts can ask and do in the shop.
void StartShop();
