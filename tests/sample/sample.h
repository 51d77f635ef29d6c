#pragma once

class Application;

/// A little town made of nothing but the engine: 3,000 pictures, 300 walkers, a camera that follows the fingers, and a
/// window that shows the whole interface kit. Tests look at it and benchmarks measure it.
namespace Sample {
void Start(Application& application);
}  // namespace Sample
