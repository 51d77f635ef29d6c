#pragma once

/// Makes placement and edit mode ready: their components for templates, and what drives can ask and do with them.
void StartPlacementWindows();
