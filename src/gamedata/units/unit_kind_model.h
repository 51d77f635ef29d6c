#pragma once
#include "gamedata/list_model.h"
#include "gamedata/units/unit_admin_item.h"

/// All kinds of buildings in one family.
template <class TRecord>
struct UnitKinds {
    std::vector<TRecord> Admin;
    static void Describe(auto& f) { f("Admin", &UnitKinds::Admin); }
};

/// Base of the models that each hold one family of buildings. In the designers' export, the `RawType` of an entry tells
/// to which family it belongs.
template <class TRecord>
class UnitKindModel : public ListModel<&UnitKinds<TRecord>::Admin, &UnitAdminItem::sId> {
public:
    using Record = TRecord;
    const std::vector<TRecord>& GetCollection() const { return this->Items(); }
};
