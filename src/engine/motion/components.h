#pragma once
class ComponentTypes;

/// Makes animators, timelines, particles and trails known to templates.
void RegisterMotionComponents(ComponentTypes& types);
