#pragma once

/// Makes hand, finger, arrows, spotlight and input block known to templates, and lets drives use them as a tutorial
/// would.
void StartGuidance();
