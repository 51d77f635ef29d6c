#pragma once

class Component;

/// Lets the window that `part` belongs to take no taps for a moment: for a button that brings another one under the
/// finger, which the second tap of a double tap is not meant for.
void ShieldFromDoubleTap(const Component& part);
