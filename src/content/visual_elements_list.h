#pragma once
#include <string>

#include "engine/render/gl/material.h"
#include "foundation/scene/singletons.h"

/// The materials for drawing that things of the world share. Each is called like its file in "materials".
enum class TypeMaterials { Gray, Colors, Table, ZonesShadow, Units, ZonesLines, SchemeMaterial };
inline auto Names(TypeMaterials) {
    using enum TypeMaterials;
    return EnumNames<TypeMaterials>{{"Gray", Gray},
                                    {"Colors", Colors},
                                    {"Table", Table},
                                    {"ZonesShadow", ZonesShadow},
                                    {"Units", Units},
                                    {"ZonesLines", ZonesLines},
                                    {"SchemeMaterial", SchemeMaterial}};
}

/// How the city's plan marks each sort of building: the colour of its diamond, and the name of its icon's sprite.
struct SchemesVisual {
    Color AgrarianColor, CommercialColor, CrownColor, DecorColor, ImportantColor, LivingColor, ProductionColor;
    std::string AgrarianSprite, CommercialSprite, CrownSprite, DecorSprite, ImportantSprite, LivingSprite,
        ProductionSprite;
    static void Describe(Fields<SchemesVisual>& f);
};

/// Gives the game its shared materials for drawing, and the colours and icons of the city's plan, which the start scene
/// sets.
class VisualElementsList : public HiddenSingleton<VisualElementsList> {
public:
    static Material* MaterialsList(TypeMaterials type) { return Materials::Get().Find(NameOf(type)); }
    static const SchemesVisual& SchemeVisual() { return Instance()._schemeVisual; }

    static void Describe(Fields<VisualElementsList>& f) {
        f.Base<Component>();
        f("scheme", &VisualElementsList::_schemeVisual);
    }

private:
    SchemesVisual _schemeVisual;
};
