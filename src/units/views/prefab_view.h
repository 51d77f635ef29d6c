#pragma once
#include <vector>

#include "engine/render/components/sprite_renderer.h"
#include "units/views/scheme_view_base.h"

/// A part of a unit that has a template of its own. Its pictures keep their order among each other.
class ComplexSubUnit : public Component, public IUpdateableSortingOrder {
public:
    /// Pictures are found by the names of their objects: their atlas may come only now.
    void Show(bool isShown);
    void UpdateSortingOrder(int sortingOrder) override;
    static void Describe(Fields<ComplexSubUnit>& f) {
        f.Base<Component>();
        f("renders", &ComplexSubUnit::_spriteRenderers);
    }

private:
    std::vector<Ref<SpriteRenderer>> _spriteRenderers;
};

/// A unit whose template brings all its pictures: of its parts that one is shown which is called like the current
/// level's picture.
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
    /// The first picture that can be seen; null when there is none.
    const SpriteRenderer* Shown() const;

    std::vector<SpriteRenderer*> _renders, _looseRenders;  // all, and those of no part
    std::vector<ComplexSubUnit*> _subUnits;                // also those of other levels
};
