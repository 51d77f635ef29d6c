#pragma once

/// Registers what fills the sample screen "fields", and the operations by which drives change it.
void StartFieldsSample();
