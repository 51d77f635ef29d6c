#pragma once

/// Registers the story characters' bubble and window, and what drives ask about them.
void StartStories();
