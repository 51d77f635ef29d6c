#pragma once

/// Registers the port's window, and what drives can do there:
///
///     get port                            # the record of all ports and vehicles
///     do port-step 3                      # as its tutorial does; the tap that it asks for ends the step
void StartPortWindow();
