#pragma once

/// Registers the commands with which test scripts ask about working buildings and act on them.
void StartActivities();
