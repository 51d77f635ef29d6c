#pragma once
#include "gamedata/pairs.h"
#include "ui/framework/fields/field_panels.h"

class UnitBase;

/// Knows which tree or rock the bubble of `CollectionConfirmationPanel` is about, keeps it lit, and works out what the
/// bubble shows.
class CollectionConfirmationService {
public:
    struct Params {
        Vec2 CrucialPosition{0, 0};  // where the bubble stands in the world
        IconFieldPanel::Params CostParams{}, IncomeParams{};
    };

    /// What clearing away one kind of tree or rock costs and yields.
    struct Terms {
        int Sid = 0;
        std::vector<ScriptableIntInt> Cost{}, Yield{};
        friend bool operator==(const Terms&, const Terms&) = default;
    };

    static Terms TermsOf(const UnitBase& unit);
    static IconFieldPanel::ParamsByDefault GetParamsByDefault();
    static Vec2 PreviewPosition(const UnitBase& unit);
    /// Returns what the bubble shows for this tree or rock, which stays lit until `ResetState`.
    Params GetParams(UnitBase& unit);
    void ResetState();

    UnitBase* Unit() const { return _unitBase.Get(); }
    bool IsReferenceEquals(const UnitBase& unit) const { return Unit() == &unit; }

private:
    Ref<UnitBase> _unitBase;
};
