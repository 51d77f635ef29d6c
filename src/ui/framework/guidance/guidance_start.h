#pragma once

/// Makes the tutorial's hand, finger, arrows, spotlight and input block known to templates, and lets test scripts see
/// where they are.
void StartGuidance();
