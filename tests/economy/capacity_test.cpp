#include "economy/fixture.h"
#include "gamedata/units/levelled_kinds.h"

namespace {

struct Place : IReplace {
    explicit Place(const bool& isWild) : isWild(isWild) {}
    bool OnUndiscoveredTerritory() const override { return isWild; }
    const bool& isWild;
};
struct Look : IView {
    Vec2 PointerPosition() const override { return {0, 0}; }
};

template <class TCapacity>
class Building : public UnitBase, public TCapacity {
public:
    explicit Building(int amount) : _amount(amount) {
        UnitAdminData = std::make_unique<AdminUnitController>(UnitData, &_kind);
        ReplaceComponent = std::make_unique<Place>(IsWild);
        UnitView = std::make_unique<Look>();
    }
    int GetCapacityAmount(bool isNeedDelta) const override { return isNeedDelta ? 1 : _amount; }
    bool IsWild = false;

private:
    LivingAdminItem _kind;
    int _amount;
};

}  // namespace

TEST_F(EconomyTest, BuildingsMakeRoomWorkersAndHappiness) {
    CapacityService& capacity = StockManager::Capacity();
    Building<IStorage> barn(50);
    Building<ILiving> house(4);
    Building<IDecor> fountain(20);
    const auto state = [] {
        return std::vector{Has(Volume), Has(Workers), Has(Happiness), UserManager::HappinessLevel()};
    };

    capacity.ClearCapacities();
    for (const UnitBase* unit : std::initializer_list<UnitBase*>{&barn, &house, &fountain})
        capacity.AddCapacity(*unit, false, false);
    EXPECT_EQ(state(), (std::vector{50, 7, 20, 1}));
    capacity.AddCapacity(house, true, true);
    EXPECT_EQ(Has(Workers), 8);
    barn.IsWild = true;
    capacity.AddCapacity(barn, false, false);
    EXPECT_EQ(Has(Volume), 50) << "nobody can get there yet";
    EXPECT_EQ(Journal(), "") << "the server reckons it from the buildings";

    ASSERT_TRUE(StockManager::Transaction().Remove({.Materials = {{Workers, 6}}, .IsNeedVerificate = false}));
    capacity.RemoveCapacity(house);
    EXPECT_EQ(Has(Workers), 0) << "the others are at work";
    capacity.RemoveCapacity(barn);
    capacity.RemoveCapacity(barn);
    EXPECT_EQ(Has(Volume), 0);
    capacity.ClearCapacities();
    EXPECT_EQ(state(), (std::vector{0, 3, 0, 1}));
}
