#pragma once
#include "gamedata/names.h"

/// A character of the story in one of their poses, see `PersonageDataModel`.
struct CharachterItem {
    int Personage = 0, Poses = 0;

    static void Describe(auto& f) {
        f("Personage", &CharachterItem::Personage, NamesPerson);
        f("Poses", &CharachterItem::Poses);
    }
};
