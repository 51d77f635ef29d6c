#pragma once

/// Makes the small animations of single elements known to templates.
void StartSmallAnimations();
