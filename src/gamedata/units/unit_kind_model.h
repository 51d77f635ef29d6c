#pragma once
#include "gamedata/list_model.h"
#include "gamedata/units/unit_admin_item.h"

/// All kinds of buildings in one family.
template <class TRecord>
struct UnitKinds {
    std::vector<TRecord> Admin;
    static void Describe(auto& f) { f("Admin", &UnitKinds::Admin); }
};

/// Base of the models that each hold one family of buildings. An entry's `RawType` in the designers' export tells its
/// family.
template <class TRecord>
class UnitKindModel : public ListModel<&UnitKinds<TRecord>::Admin, &UnitAdminItem::sId> {
public:
    using Record = TRecord;
    const std::vector<TRecord>& GetCollection() const { return this->Items(); }
};
