#pragma once
#include <string>
#include <string_view>

enum class WorldName;

/// The short way to texts:
///
///     _title->SetText(PointerHelper::LoadTitle(sid));
namespace PointerHelper {

/// In the player's language or else in English. Never empty: a missing text shows its key.
std::string LoadLocale(std::string_view key);
/// What a world is called.
std::string LoadLocale(WorldName world);
bool IsExistLocale(std::string_view key);
/// What a material or building is called.
std::string LoadTitle(int sid);

}  // namespace PointerHelper
