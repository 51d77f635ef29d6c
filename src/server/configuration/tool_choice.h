#pragma once
#include <filesystem>
#include <string>

#include "engine/core/current.h"

/// What the command line asked for beyond a player's game: the developers' tools, which start only in a build whose
/// profile has `IsNeedDebug`. Tests start the game with a `ToolChoice` too.
struct ToolChoice : Current<ToolChoice> {
    bool IsShipped = false;      // plays the profile of builds for players, which has no tools
    bool IsMapEditor = false;    // edits the world, see `AppConfigRoot::IsMapEditorEnabled`
    bool IsConstructor = false;  // the units constructor takes the game's place
    std::string Added;           // a template to be placed in the start scene
    /// The project's content/ folder or a copy of it: what the tools and the local server change, and what the next
    /// `./play` builds. See `Sources`.
    std::string Source;

    static bool Has(bool ToolChoice::*choice) { return Exists() && Get().*choice; }
    static bool HasTools() { return Exists() && (Get().IsMapEditor || Get().IsConstructor || !Get().Added.empty()); }
    /// The folder with the sources of the game's content. Empty where they may not be changed: in builds for players,
    /// and when the program was not told where they lie.
    static std::filesystem::path Sources() { return Exists() && !Get().IsShipped ? Get().Source : std::string(); }
};
