#pragma once

/// Registers the map editor's components. `EntryPoint` begins it when the command line asks for it.
void StartMapEditor();
