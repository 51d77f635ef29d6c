#pragma once

/// Drives and tests play somebody who has done all tutorials, unless they begin with `do tutorials all` or `small`.
/// That switch belongs to the installation, so it outlasts a kill. On a screen
/// nothing is skipped, but for who edits a map.
namespace DrivenTutorials {
enum class Wanted { None, Small, All };
Wanted Get();
void Set(Wanted wanted);
}  // namespace DrivenTutorials
