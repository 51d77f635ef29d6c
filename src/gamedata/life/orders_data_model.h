/*
 * Holds the order tables, one row for a world, and hands them out as one list. Each struct has a
 * static Describe that passes f a data key and a pointer to the member behind it, so one table
 * serves whatever kind of f is given. OrdersDataItem ties the nested structs together, and
 * OrdersData wraps the rows for the model. A caller takes the list from GetAll and picks the row
 * by its World.
 */
#pragma once
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"
#include "gamedata/world_name.h"

/// The order table of one world: what may be ordered, by whom, and the rewards.
struct OrdersDataItem {
    struct Reward {
        int StepsToAchieve = 0;  // orders that must be completed for this reward
        std::vector<ScriptableIntInt> Sids;
        static void Describe(auto& f) {
            f("StepsToAchieve", &Reward::StepsToAchieve);
            f("Sids", &Reward::Sids, RowsOrObject);
        }
    };
    /// `NumberN` is the player's level from which on N orders are offered at once.
    struct OrderCountItem {
        // Each count from 3 to 9 has a field of its own, so another count needs both a member here
        // and a line in Describe; without that line f never learns of the member.
        int Number3 = 0, Number4 = 0, Number5 = 0, Number6 = 0, Number7 = 0, Number8 = 0, Number9 = 0;
        static void Describe(auto& f) {
            using N = OrderCountItem;
            f("Number3", &N::Number3);
            f("Number4", &N::Number4);
            f("Number5", &N::Number5);
            f("Number6", &N::Number6);
            f("Number7", &N::Number7);
            f("Number8", &N::Number8);
            f("Number9", &N::Number9);
        }
    };
    struct Quantity {
        int Min = 0, Max = 0;
        static void Describe(auto& f) {
            f("Min", &Quantity::Min);
            f("Max", &Quantity::Max);
        }
    };
    /// A thing that customers may order.
    struct Require {
        int Id = 0;
        int Sid = 0, UserLevel = 0, CraftTime = 0, Group = 0;
        // The type is written with its outer struct because the member has the same name and would
        // hide it inside Require.
        OrdersDataItem::Quantity Quantity;
        static void Describe(auto& f) {
            using R = Require;
            f("Id", &R::Id);
            f("Sid", &R::Sid, NamesThing);
            f("UserLevel", &R::UserLevel);
            f("CraftTime", &R::CraftTime);
            f("Group", &R::Group);
            f("Quantity", &R::Quantity);
        }
    };
    /// A customer who places orders.
    struct Personage {
        int Id = 0;
        std::string Name, Avatar;
        static void Describe(auto& f) {
            f("Id", &Personage::Id);
            f("Name", &Personage::Name);
            f("Avatar", &Personage::Avatar, NamesPicture);
        }
    };

    bool Enable = false;
    WorldName World = WorldName::Undefined;
    Reward FirstReward, SecondReward;
    OrderCountItem OrderCount;
    std::vector<Require> Requires;
    std::vector<Personage> Clients;
    static void Describe(auto& f) {
        using O = OrdersDataItem;
        f("Enable", &O::Enable);
        f("World", &O::World);
        f("FirstReward", &O::FirstReward);
        f("SecondReward", &O::SecondReward);
        f("OrderCount", &O::OrderCount);
        // RowsWithId stands on the two lists whose row types describe an Id of their own.
        f("Requires", &O::Requires, RowsOrObject | RowsWithId);
        f("Clients", &O::Clients, RowsOrObject | RowsWithId);
    }
};
struct OrdersData {
    std::vector<OrdersDataItem> OrderTable;
    static void Describe(auto& f) { f("OrderTable", &OrdersData::OrderTable); }
};
class OrdersDataModel final : public ScriptableObjectBase<OrdersData, OrdersDataItem> {
public:
    // Returns a reference into the model's collection, not a copy.
    const std::vector<OrdersDataItem>& GetAll() const { return _collection.OrderTable; }
};
