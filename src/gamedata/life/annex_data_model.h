/*
 * Describes how the side goals in the "annex" list are read and kept. Each Describe ties the names
 * used in the data to fields, going from the list to its items and on to the event that an item
 * counts.
 */
#pragma once
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/common/probability_element.h"
#include "gamedata/list_model.h"
#include "gamedata/names.h"

/// The event that counts towards an annex, a side goal.
struct AnnexEventParams {
    ::EventType EventType = ::EventType::ConfirmUnitReplace;
    int Required = 0;
    CountingFunction Function = CountingFunction::count;
    std::vector<int> Targets, Crafting;
    static void Describe(auto& f) {
        using P = AnnexEventParams;
        // The names in the data differ from those of the fields, so renaming a field leaves the
        // data readable, while changing a string here does not.
        f("Event", &P::EventType);
        f("required", &P::Required);
        f("func", &P::Function, ByName);
        f("Target", &P::Targets, RowsOrObject | NamesThing);
        f("crafting", &P::Crafting, RowsOrObject | NamesRecipe);
    }
};

/// An annex: a side goal, whose reward is random.
struct AnnexDataItem : IntervalDrivenData {
    int Probability = 0;
    std::vector<ProbabilityElement> ProbabilityElements;
    bool Enabled = false;
    ::AnnexEventParams AnnexEventParams;
    static void Describe(auto& f) {
        using A = AnnexDataItem;
        // Brings in the fields of the base, from which the Id used as the key in AnnexDataModel is
        // inherited.
        f.template Base<IntervalDrivenData>();
        f("Probability", &A::Probability);
        f("reward", &A::ProbabilityElements, RowsOrObject | NamesGift);
        f("Enabled", &A::Enabled);
        f("Params", &A::AnnexEventParams);
    }
};
struct AnnexData {
    std::vector<AnnexDataItem> AnnexDataItems;
    static void Describe(auto& f) { f("annex", &AnnexData::AnnexDataItems, RowsOrObject); }
};
class AnnexDataModel final : public ListModel<&AnnexData::AnnexDataItems, &AnnexDataItem::Id> {
public:
    const std::vector<AnnexDataItem>& AnnexCollection() const { return Items(); }
};
