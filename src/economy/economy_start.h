#pragma once

/// Registers the commands with which test scripts and developers read and change the economy: "get wallet", "do give
/// 101 50".
void StartEconomy();
