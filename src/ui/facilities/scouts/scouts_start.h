#pragma once

/// Registers the scouts' windows, and what test scripts can ask about scouts.
void StartScouts();
