#pragma once

/// Registers material fields and income panels, and the tips and counters of materials.
void StartFields();
