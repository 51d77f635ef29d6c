#pragma once
#include <vector>

#include "gamedata/pairs.h"
#include "save/save_object.h"

class UnitData;

/// What has come for towns in which the player is not.
class ParcelSaveData final : public SaveRecord<ParcelSaveData> {
public:
    struct Parcel {
        WorldName Town = WorldName::Undefined;
        int Sid = 0, Count = 0;
        int Level = 0;  // of a building
        static void Describe(Fields<Parcel>& f);
    };
    std::vector<Parcel> Parcels;

    std::string GetSaveKey() const override { return SaveKeys::User("UnitsManager"); }
    static void Describe(Fields<ParcelSaveData>& f) { f("Parcels", &ParcelSaveData::Parcels); }
};

/// Each town has a stock of its own. Whatever belongs to another one is kept for it, and handed over when the player
/// gets there. It lies in a record of the player: one of a town that he has not visited yet would cost it its first
/// goods.
namespace Parcels {

/// False for a building that only another town can build.
bool BelongsHere(int sid);
/// False for a building that belongs here.
bool Forward(const UnitData& building);
/// Answers what is left to be paid here: all of it in that town, and elsewhere what all towns share.
std::vector<ScriptableIntInt> Forward(WorldName town, std::vector<ScriptableIntInt> goods);
/// A town of the player stands.
void HandOver();

}  // namespace Parcels
