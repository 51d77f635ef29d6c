#pragma once
#include <vector>

#include "gamedata/pairs.h"
#include "save/save_object.h"

class UnitData;

/// The goods and buildings that wait for towns in which the player is not at the moment.
class ParcelSaveData final : public SaveRecord<ParcelSaveData> {
public:
    struct Parcel {
        WorldName Town = WorldName::Undefined;
        int Sid = 0, Count = 0;
        int Level = 0;  // only of a building
        static void Describe(Fields<Parcel>& f);
    };
    std::vector<Parcel> Parcels;

    std::string GetSaveKey() const override { return SaveKeys::User("UnitsManager"); }
    static void Describe(Fields<ParcelSaveData>& f) { f("Parcels", &ParcelSaveData::Parcels); }
};

/// Each town has a stock of its own. Goods and buildings for another town are kept as parcels, and handed over when the
/// player gets there. They lie in a record of the player, not of the town: a town that the player has not visited yet
/// would lose its first goods if it had a record already.
namespace Parcels {

/// False for a building that cannot be built in the current town, but in another one.
bool BelongsHere(int sid);
/// Keeps a building as a parcel for the only town that can build it. False, and nothing happens, when the building
/// belongs to the current town.
bool Forward(const UnitData& building);
/// Keeps goods as parcels for another town, and returns those to be paid at once: all when `town` is the current one,
/// else only what all towns share.
std::vector<ScriptableIntInt> Forward(WorldName town, std::vector<ScriptableIntInt> goods);
/// Hands over the goods and buildings that wait for the current town, once the town has been loaded.
void HandOver();

}  // namespace Parcels
