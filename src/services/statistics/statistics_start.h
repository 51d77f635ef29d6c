#pragma once

/// Registers what drives ask of the analytics:
///
///     do analytics Production          # or Testing, None; as a drive's first step it counts for the start too
///     get analytics                    # the calls of this run, each as a short text
///     get analytics Level Payment      # only those whose text has one of these words
///     do forget-analytics              # from here on
void StartStatistics();
