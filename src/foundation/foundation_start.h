#pragma once

/// Registers the components of `foundation/`.
void StartFoundation();
