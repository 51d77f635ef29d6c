#pragma once
#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/core/ordered_map.h"
#include "gamedata/pairs.h"

class StockDataService;

/// Tells whether the player can pay something, and whether goods find room in the stock. Only idle workers count.
class CheckService {
public:
    explicit CheckService(const StockDataService& data) : _data(data) {}

    bool IsEnough(int sid, int amount) const { return Available(sid) >= amount; }
    bool IsEnough(const ScriptableIntInt& need) const { return IsEnough(need.Key, need.Value); }
    /// Whether the player can pay everything in the list, which may name a material more than once.
    bool IsEnough(const std::vector<ScriptableIntInt>& needs) const;
    bool IsEnough(const OrderedMap<int, int>& needs) const;
    /// How much of a material the player lacks to pay an amount.
    int Missing(int sid, int amount) const { return std::max(0, amount - Available(sid)); }

    /// Adds up how much of one material a list asks for.
    static std::int64_t Sum(const std::vector<ScriptableIntInt>& needs, int sid);

    bool IsContains(int sid) const;
    /// True when the stock has no room for so much more of a material. Materials of all worlds always find room.
    bool IsInLimit(int sid, int count) const;

private:
    int Available(int sid) const;
    const StockDataService& _data;
};
