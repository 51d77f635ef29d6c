/*
 * Declares the call that registers the small animations' component types.
 */
#pragma once

void StartSmallAnimations();
