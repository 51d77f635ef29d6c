#pragma once

/// Registers material fields, income panels and quest marks, and the tips and counters that show materials too.
void StartFields();
