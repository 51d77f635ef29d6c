#pragma once
class ComponentTypes;

/// Animators, timelines, particles and trails, for templates.
void RegisterMotionComponents(ComponentTypes& types);
