#pragma once

/// Registers what test scripts ask of the analytics:
///
///     do analytics Production          # or Testing, None; as a script's first step it counts for the start too
///     get analytics                    # the calls of this run, each as a short text
///     get analytics Level Payment      # only those whose text has one of these words
///     do forget-analytics              # later questions leave out the calls so far
void StartStatistics();
