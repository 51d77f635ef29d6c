#pragma once

/// Drives and tests play somebody who has accepted the terms, unless they begin with `do privacy asked`. That switch
/// belongs to the installation, so it outlasts a kill. On a screen the player is always asked, but
/// for who edits a map.
namespace DrivenPrivacy {
bool CountsAsAccepted();
void SetAsked(bool isAsked);
}  // namespace DrivenPrivacy
