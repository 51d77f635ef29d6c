#pragma once

/// Registers what drives do to videos and offers.
void StartMonetisation();
