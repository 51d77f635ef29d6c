#pragma once

/// Registers what drives can ask of working buildings and do to them.
void StartActivities();
