#pragma once

/// Registers the cut scenes' window, and for drives:
///
///     do cut-scenes on|off    whether events start them; off-screen they do not, unless a drive says so
///     do cut-scene NAME       plays one, as its event would: Lumbermill, FishMans, ... or Banker
///     get cut-scenes          those that are showing, their figures, closed road nodes, the entries of the save
void StartCutScenes();
