#pragma once
#include <vector>

#include "engine/render/components/sprite_renderer.h"
#include "units/views/scheme_view_base.h"

/// One part of a unit's template, such as one level's look. Its pictures keep their drawing order among themselves.
class ComplexSubUnit : public Component, public IUpdateableSortingOrder {
public:
    /// Shows or hides the part. Its pictures are looked up here, by the names of their objects, since they may be
    /// loaded later than the template.
    void Show(bool isShown);
    void UpdateSortingOrder(int sortingOrder) override;
    static void Describe(Fields<ComplexSubUnit>& f) {
        f.Base<Component>();
        f("renders", &ComplexSubUnit::_spriteRenderers);
    }

private:
    std::vector<Ref<SpriteRenderer>> _spriteRenderers;
};

/// Draws a unit whose template brings all its pictures. Only the part named like the current level's picture is shown.
class PrefabView final : public SchemeViewBase {
public:
    explicit PrefabView(UnitBase& unit);

    Vec2 AimTargetPosition() const override;
    float AimTargetSize() const override;
    void RefreshSortingOrder(Vec2 positionInGrid) override;
    void Initialize() override;
    void UpdateView() override;
    void ChangeColor(UnitViewColorChangeState state) override;

private:
    void ShowArt(bool isShown) override;
    /// The first visible picture; null for none.
    const SpriteRenderer* Shown() const;

    std::vector<SpriteRenderer*> _renders, _looseRenders;  // all pictures, and those of no part
    std::vector<ComplexSubUnit*> _subUnits;                // all parts, also those of other levels
};
