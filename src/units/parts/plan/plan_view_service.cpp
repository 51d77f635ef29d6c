/*
 * Sorts units by the shop section that sells them and draws each as a tinted diamond with an icon.
 * One table joins sort, section, colour and icon, and serves both the sorting and the drawing. The
 * diamond is built on the first EnableScheme; after that, showing and hiding only switch its
 * object, and RebuildPlane reshapes it when the unit's size changes.
 */
#include "units/parts/plan/plan_view_service.h"

#include <algorithm>

#include "content/visual_elements_list.h"
#include "engine/render/components/mesh_renderer.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "gamedata/world/vector_extension.h"
#include "units/parts/fitted_sprite.h"
#include "units/unit_base.h"

namespace {

struct PlanSection {
    SchemeType Type;
    // Empty for a sort that no section of the shop stands for.
    std::optional<ShopUnitSection> Shelf;
    // A pointer to a member lets the table be constant, while the colour itself is read from the
    // visual list at run time.
    Color SchemesVisual::*Tint;
    std::string SchemesVisual::*Icon;
};
constexpr PlanSection PlanSections[] = {
    {SchemeType::Commercial, ShopUnitSection::Commercial, &SchemesVisual::CommercialColor,
     &SchemesVisual::CommercialSprite},
    {SchemeType::Agrarian, ShopUnitSection::Agrarian, &SchemesVisual::AgrarianColor, &SchemesVisual::AgrarianSprite},
    {SchemeType::Living, ShopUnitSection::Living, &SchemesVisual::LivingColor, &SchemesVisual::LivingSprite},
    {SchemeType::Production, ShopUnitSection::Production, &SchemesVisual::ProductionColor,
     &SchemesVisual::ProductionSprite},
    {SchemeType::Decor, ShopUnitSection::Decor, &SchemesVisual::DecorColor, &SchemesVisual::DecorSprite},
    {SchemeType::Important, ShopUnitSection::Important, &SchemesVisual::ImportantColor,
     &SchemesVisual::ImportantSprite},
    {SchemeType::Promotion, std::nullopt, &SchemesVisual::CrownColor, &SchemesVisual::CrownSprite},
};

/// Makes a unit's diamond in the city's plan: its footprint with the corners drawn in, so that neighbours stand apart.
Mesh PlanDiamond(Int2 size) {
    using namespace VectorExtension;
    const Vec2 right = toWorldDimension(Int2(size.x, 0)), left = toWorldDimension(Int2(0, size.y));
    const Vec2 across(CellWidth / 10, 0), down(0, -CellHeight / 10);
    Mesh mesh;
    // The corners go round the edge: origin, x side, far end, y side. Each is drawn inwards by a
    // tenth of a cell's width or height.
    mesh.AddQuad(down, right - across, right + left - down, left + across);
    return mesh;
}

}  // namespace

SchemeType UnitViewPlanHelpService::GetSchemeTypeForUnit(const UnitBase& unit) {
    const auto* shop = PointerHelper::LoadModel<ShopUnitDataModel>();
    const int sid = unit.UnitData.SId();
    // GetItem is reached only for a unit that the shop contains; the others have no sort.
    if (!shop || !shop->IsContains(sid)) return SchemeType::None;
    for (const PlanSection& section : PlanSections)
        if (section.Shelf == shop->GetItem(sid)->MarketId) return section.Type;
    return SchemeType::None;
}

void PlanViewService::EnableScheme() {
    if (!_plane) PlanCreation();
    _plane->GetObject().SetActive(true);
}
void PlanViewService::DisableScheme() {
    if (_plane) _plane->GetObject().SetActive(false);
}

void PlanViewService::PlanCreation() {
    // Makes the plan's diamond a child of the unit's root, which stays on the unit's cell wherever the picture is.
    Object& plane = _unit.Root().AddChild("Plane");
    _plane = &plane.Add<MeshRenderer>();
    _plane->SetSorting(SortingLayers::Unit, 1);
    _plane->SetMaterial(VisualElementsList::MaterialsList(TypeMaterials::SchemeMaterial));
    _icon = &plane.AddChild("Icon").Add<SpriteRenderer>();
    _icon->SetSorting(SortingLayers::Unit, 2);

    // A type without a row in the table, such as None, keeps this clear colour and gets no icon.
    Color color{0, 0, 0, 0};
    if (const auto* section = std::ranges::find(PlanSections, _type, &PlanSection::Type);
        section != std::end(PlanSections)) {
        const SchemesVisual& visual = VisualElementsList::SchemeVisual();
        color = visual.*section->Tint;
        _icon->SetSprite(PointerHelper::LoadSprite(visual.*section->Icon, AtlasPackingTag::IC));
    }
    _plane->OwnMaterial().Set("_Color", color);
    RebuildPlane();
}

void PlanViewService::RebuildPlane() {
    // Before the plan is first shown there is nothing to fit. The icon is made together with the
    // plane, so this test covers both.
    if (!_plane) return;
    const Int2 size = _unit.ReplaceComponent->UnitSize();
    _plane->SetMesh(PlanDiamond(size));
    // One tile spans two grid cells: a unit of 6 by 4 cells gets 3 by 2 tiles.
    _plane->OwnMaterial().Set("_TilesX", float(size.x) / 2);
    _plane->OwnMaterial().Set("_TilesY", float(size.y) / 2);

    const int shorter = std::min(size.x, size.y);
    const float height = std::clamp(float(shorter) * VectorExtension::CellHeight, 0.1f, 0.8f);
    // Units up to four cells on the shorter side get a smaller icon: a height held at 0.8 becomes
    // 0.48 for them. The icon's centre is the middle of the footprint, cell (3, 2) for a unit of 6
    // by 4.
    FitSprite(*_icon, shorter > 4 ? height : height * 0.6f, VectorExtension::toWorldDimension(Vec2(size) / 2.0f));
}
