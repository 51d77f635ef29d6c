#pragma once

/// Registers the port's window, and what test scripts can do there:
///
///     get port                            # the record of all ports and vehicles
///     do port-step 3                      # as the port's tutorial does; the tap that it asks for ends the step
void StartPortWindow();
