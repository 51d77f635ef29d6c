#include "content/visual_elements_list.h"

void SchemesVisual::Describe(Fields<SchemesVisual>& f) {
    using S = SchemesVisual;
    f("AgrarianColor", &S::AgrarianColor)("CommercialColor", &S::CommercialColor)("CrownColor", &S::CrownColor)(
        "DecorColor", &S::DecorColor)("ImportantColor", &S::ImportantColor)("LivingColor", &S::LivingColor)(
        "ProductionColor", &S::ProductionColor);
    f("AgrarianSprite", &S::AgrarianSprite)("CommercialSprite", &S::CommercialSprite)("CrownSprite", &S::CrownSprite)(
        "DecorSprite", &S::DecorSprite)("ImportantSprite", &S::ImportantSprite)("LivingSprite", &S::LivingSprite)(
        "ProductionSprite", &S::ProductionSprite);
}
