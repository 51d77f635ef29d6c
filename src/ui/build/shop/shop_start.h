#pragma once

/// Registers the shop's components and its operations for drives.
void StartShop();
