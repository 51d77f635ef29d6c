#pragma once

/// Registers the components with which units show themselves, and what scripts (`./play --drive`) can ask about them
/// and do with them:
///
///     get look 12              # what is seen of a unit: its bubble, elements, crop, timer, stand and plan
///     do stand 12 98 176       # holds a unit over a cell, as placement does; without a cell puts it back
///     do plan on               # shows the city's plan
///     do bubbles off           # hides all bubbles, as windows do
///     do look-at 12 4          # moves the camera to a unit, and gives it the size 4
void StartUnitParts();
