#pragma once

/// Registers the component `VisualElementsList`, so that templates can contain it.
void StartContent();
