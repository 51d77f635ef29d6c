#pragma once

/// Registers the tutorial's hand, finger, arrows, spotlight and input block for templates, and lets test scripts see
/// where they are.
void StartGuidance();
