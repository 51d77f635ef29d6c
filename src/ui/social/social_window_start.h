#pragma once

/// Registers the friends window with its tabs and cards.
void StartSocialWindow();
