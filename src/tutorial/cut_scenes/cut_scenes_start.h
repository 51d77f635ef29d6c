#pragma once

/// Registers the cut scenes' window, and adds the commands of test scripts for cut scenes:
///
///     do cut-scenes on|off    whether events start cut scenes; off-screen they do not, unless a script says so
///     do cut-scene NAME       plays a cut scene, as its event would: Lumbermill, FishMans, ... or Banker
///     get cut-scenes          the scenes that are showing, and counts of figures, closed road nodes and saved entries
void StartCutScenes();
