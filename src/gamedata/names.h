#pragma once
#include "engine/core/fields.h"

/// What a number or text of the design data names, as its field table says:
///
///     f("Personage", &CharachterItem::Personage, NamesPerson);
///
/// The build looks whether there is one (`import/content_check.h`).
inline constexpr FieldFlags NamesThing = 1 << 8;  // a sid
inline constexpr FieldFlags NamesGift = 2 << 8;   // a sid of what the player keeps; on a list, for all in it
inline constexpr FieldFlags NamesPerson = 3 << 8;
inline constexpr FieldFlags NamesPicture = 4 << 8;
inline constexpr FieldFlags NamesSound = 5 << 8;
inline constexpr FieldFlags NamesComposition = 6 << 8;
inline constexpr FieldFlags NamesText = 7 << 8;
inline constexpr FieldFlags NamesUpdate = 8 << 8;
inline constexpr FieldFlags NamesProduct = 9 << 8;  // of the store
inline constexpr FieldFlags NamesRecipe = 10 << 8;
inline constexpr FieldFlags NamesDialog = 11 << 8;
inline constexpr FieldFlags NamesQuest = 12 << 8;
inline constexpr FieldFlags NamesWorld = 13 << 8;
inline constexpr FieldFlags NamesTheme = 14 << 8;
inline constexpr FieldFlags NamesOther = 15 << 8;  // nothing that the build looks for
inline constexpr FieldFlags AllNames = 15 << 8;

inline constexpr FieldFlags MayBeNegative = 1 << 12;  // other numbers below 0 are mistakes
