/*
 * Ties each colour and sprite name of the city's plan to a text name equal to its member's,
 * colours first, so a member added to the struct needs its own line here to be described.
 */
#include "content/visual_elements_list.h"

void SchemesVisual::Describe(Fields<SchemesVisual>& f) {
    using S = SchemesVisual;
    f("AgrarianColor", &S::AgrarianColor);
    f("CommercialColor", &S::CommercialColor);
    f("CrownColor", &S::CrownColor);
    f("DecorColor", &S::DecorColor);
    f("ImportantColor", &S::ImportantColor);
    f("LivingColor", &S::LivingColor);
    f("ProductionColor", &S::ProductionColor);
    f("AgrarianSprite", &S::AgrarianSprite);
    f("CommercialSprite", &S::CommercialSprite);
    f("CrownSprite", &S::CrownSprite);
    f("DecorSprite", &S::DecorSprite);
    f("ImportantSprite", &S::ImportantSprite);
    f("LivingSprite", &S::LivingSprite);
    f("ProductionSprite", &S::ProductionSprite);
}
