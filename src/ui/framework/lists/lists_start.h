#pragma once

/// Registers the components of this folder.
void StartLists();
