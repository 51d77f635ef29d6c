#pragma once
#include <string>
#include <string_view>

enum class WorldName;

/// Looks up the texts that players read:
///
///     _title->SetText(PointerHelper::LoadTitle(sid));
namespace PointerHelper {

/// Returns a text in the player's language, or else in English. Never empty: a missing text shows its key.
std::string LoadLocale(std::string_view key);
/// Returns the name of a world.
std::string LoadLocale(WorldName world);
bool IsExistLocale(std::string_view key);
/// Returns the name of a material or building.
std::string LoadTitle(int sid);

}  // namespace PointerHelper
