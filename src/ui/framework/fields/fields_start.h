#pragma once

/// Registers material fields and income panels, and the tips and counters that show materials too.
void StartFields();
