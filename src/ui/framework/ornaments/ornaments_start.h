#pragma once

/// Registers gradients, outlines, sheens and small effects, for templates to use.
void StartOrnaments();
