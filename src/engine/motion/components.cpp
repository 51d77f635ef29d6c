/*
 * Hands the component types to the registry in one place, so callers need none of their headers.
 */
#include "engine/motion/components.h"

#include "engine/motion/animator.h"
#include "engine/motion/timeline.h"
#include "engine/render/components/particles.h"
#include "engine/render/components/trail.h"

void RegisterMotionComponents(ComponentTypes& types) {
    types.Register<Animator, Timeline, ParticleSystem, Trail>();
}
