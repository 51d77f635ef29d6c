#pragma once

/// Registers the scouts' windows, and what drives ask and do about scouts.
void StartScouts();
