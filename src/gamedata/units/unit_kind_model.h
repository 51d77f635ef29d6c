#pragma once
#include "gamedata/list_model.h"
#include "gamedata/units/unit_admin_item.h"

/// All kinds of one family.
template <class TRecord>
struct UnitKinds {
    std::vector<TRecord> Admin;
    static void Describe(auto& f) { f("Admin", &UnitKinds::Admin); }
};

/// Base of the families' models. `RawType`s tell in the designers' export which entries belong to a family.
template <class TRecord>
class UnitKindModel : public ListModel<&UnitKinds<TRecord>::Admin, &UnitAdminItem::sId> {
public:
    using Record = TRecord;
    const std::vector<TRecord>& GetCollection() const { return this->Items(); }
};
