#pragma once
#include "engine/core/fields.h"

/// Flags for the field tables of the design data. They say what kind of thing a field's number or text names:
///
///     f("Personage", &CharachterItem::Personage, NamesPerson);
///
/// The content build checks that the thing exists (`import/content_check.h`).
inline constexpr FieldFlags NamesThing = 1 << 8;  // a material, building, road or character, by its sid
inline constexpr FieldFlags NamesGift = 2 << 8;   // a thing that the player keeps, by its sid; on a list, for all in it
inline constexpr FieldFlags NamesPerson = 3 << 8;
inline constexpr FieldFlags NamesPicture = 4 << 8;
inline constexpr FieldFlags NamesSound = 5 << 8;
inline constexpr FieldFlags NamesComposition = 6 << 8;
inline constexpr FieldFlags NamesText = 7 << 8;
inline constexpr FieldFlags NamesUpdate = 8 << 8;
inline constexpr FieldFlags NamesProduct = 9 << 8;  // a product of the app store
inline constexpr FieldFlags NamesRecipe = 10 << 8;
inline constexpr FieldFlags NamesDialog = 11 << 8;
inline constexpr FieldFlags NamesQuest = 12 << 8;
inline constexpr FieldFlags NamesWorld = 13 << 8;
inline constexpr FieldFlags NamesTheme = 14 << 8;
inline constexpr FieldFlags NamesOther = 15 << 8;  // something that the build does not check
inline constexpr FieldFlags AllNames = 15 << 8;

inline constexpr FieldFlags MayBeNegative = 1 << 12;  // without this flag, a number below 0 is a mistake
