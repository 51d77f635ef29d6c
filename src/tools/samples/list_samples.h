#pragma once

/// Registers what fills the screen "samples/lists", and the operations with which drives work its lists. The classes
/// show how a window's panel uses a long list, the wheel and the carousel.
void StartListSamples();
