#pragma once

/// Registers what units show themselves with, and what drives can ask and do about it:
///
///     get look 12              # what is seen of a unit: its bubble, elements, crop, timer, stand and plan
///     do stand 12 98 176       # holds it over a cell, as placement does; without a cell it goes back
///     do plan on               # the city's plan
///     do bubbles off           # as windows hide them
///     do look-at 12 4          # the camera goes there, and takes that size
void StartUnitParts();
