#pragma once

/// Registers what drives and developers ask of the economy and do to it: "get wallet", "do give 101 50".
void StartEconomy();
