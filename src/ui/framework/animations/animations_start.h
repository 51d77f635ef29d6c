#pragma once

/// Registers the small animations of single elements, so that templates can use them.
void StartSmallAnimations();
