#pragma once

/// Registers the story characters' bubble and window, and what test scripts can ask about them.
void StartStories();
