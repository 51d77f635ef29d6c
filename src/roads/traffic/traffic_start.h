#pragma once

/// Registers the bubbles over walkers, and what drives can ask and do about cars, citizens and wishes.
void StartTraffic();
