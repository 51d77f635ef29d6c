#pragma once

/// Registers the map editor's components. `EntryPoint` starts the editor when the command line asks for it.
void StartMapEditor();
