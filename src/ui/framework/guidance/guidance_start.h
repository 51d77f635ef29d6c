#pragma once

/// Makes the tutorial's hand, finger, arrows, spotlight and input block known to templates, and lets drives see where
/// they are.
void StartGuidance();
