#pragma once
#include "gamedata/names.h"

/// One of the story's people in one pose: see `PersonageDataModel`.
struct CharachterItem {
    int Personage = 0, Poses = 0;

    static void Describe(auto& f) {
        f("Personage", &CharachterItem::Personage, NamesPerson);
        f("Poses", &CharachterItem::Poses);
    }
};
