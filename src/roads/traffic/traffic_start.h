#pragma once

/// Registers the bubbles over walkers, and the commands of test scripts for cars, citizens and wishes.
void StartTraffic();
