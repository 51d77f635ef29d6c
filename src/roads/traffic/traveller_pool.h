#pragma once
#include <map>
#include <memory>
#include <typeindex>
#include <vector>

/// Owns all cars or all walkers for as long as the game runs, and hands out idle ones again, separately for each class.
template <class Base>
class TravellerPool {
public:
    template <class T = Base>
    T& Pop() {
        std::vector<Base*>& idle = _idle[typeid(T)];
        if (idle.empty()) idle.push_back(_all.emplace_back(std::make_unique<T>()).get());
        Base* traveller = idle.back();
        idle.pop_back();
        return static_cast<T&>(*traveller);
    }
    void Push(Base& traveller) {
        traveller.Reserve();
        traveller.Park();
        _idle[typeid(traveller)].push_back(&traveller);
    }

    /// All cars or walkers that were ever made, idle or not.
    const std::vector<std::unique_ptr<Base>>& All() const { return _all; }

private:
    std::vector<std::unique_ptr<Base>> _all;
    std::map<std::type_index, std::vector<Base*>> _idle;
};
