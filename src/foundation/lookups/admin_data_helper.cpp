/*
 * Answers questions about a sid from the design data. Most tests go through `Find`, either
 * directly or by way of a `RawTypeConstants` test, whose lookup by sid is defined here too.
 * Questions about the current world and about stock use tables of their own. Nothing is cached, so
 * answers follow the loaded data and the current world.
 */
#include "foundation/lookups/admin_data_helper.h"

#include "content/content_manager.h"
#include "foundation/lookups/raw_type_constants.h"
#include "save/save_system.h"

namespace {
const GameData& Data() {
    return ContentManager::LoadedBundles<GameData>();
}

// Returns a reference in every case, so callers need no null check: before the table is loaded
// they get a static empty record. With a table, the result of `GetItem` is followed unchecked,
// which relies on it giving an item for unknown sids too.
const CommonGameData& Find(int sid) {
    static const CommonGameData empty;
    const CommonGameDataModel* model = AdminDataHelper::GetModel();
    return model ? *model->GetItem(sid) : empty;
}
}  // namespace

bool RawTypeConstants::Test::operator()(int sid) const {
    return Find(sid).RawType == Text;
}

namespace AdminDataHelper {

const CommonGameDataModel* GetModel() {
    return Data().GetModel<CommonGameDataModel>();
}
std::string GetRawType(int sid) {
    return Find(sid).RawType;
}
bool IsDontShowTip(int sid) {
    return Find(sid).IsDontShowTips;
}
std::string GetStatisticName(int sid) {
    // Searches without `Find`, which logs unknown sids as errors: analytics also ask for levels and quests, which are
    // not in the table.
    if (const CommonGameDataModel* model = GetModel())
        for (const CommonGameData& data : model->All())
            if (data.sId == sid && !data.StatisticName.empty()) return data.StatisticName;
    // Reached when the table is not loaded, the sid is not in it, or its name is empty: sid 43
    // then gives "43".
    return std::to_string(sid);
}

bool IsResource(int sid) {
    return RawTypeConstants::isResource(sid);
}
// Matches "Zones" only; "Zoner" is a raw type of its own.
bool IsZone(int sid) {
    return RawTypeConstants::isZones(sid);
}
bool IsCityHall(int sid) {
    return RawTypeConstants::isGeneral(sid);
}
bool IsGolden(int sid) {
    // A view into the record itself. Taken from `GetRawType`, it would point into a temporary
    // string that is gone by the next line.
    const std::string_view type = Find(sid).RawType;
    return RawTypeConstants::isGolden(type) || RawTypeConstants::isBuildgolden(type);
}
bool IsCoin(int sid) {
    return RawTypeConstants::isCurrency(sid);
}
bool IsFood(int sid) {
    return RawTypeConstants::isFood(sid);
}
bool IsTechno(int sid) {
    return RawTypeConstants::isTechno(sid);
}
bool IsHappiness(int sid) {
    return RawTypeConstants::isHappiness(sid);
}
bool IsAvatar(int sid) {
    return RawTypeConstants::isAvatar(sid);
}
bool IsFree(int sid) {
    return RawTypeConstants::isFree(sid);
}
bool IsUnit(int sid) {
    return Find(sid).TypedId == EntityType::Unit;
}
bool IsMaterial(int sid) {
    const auto& entity = Find(sid);
    return entity.TypedId == EntityType::Material || RawTypeConstants::isPlant(entity.RawType);
}

// Looks up the current world on each call. A reference kept from before a change of world still
// describes the old one, so ask again.
const WorldCharacteristicDataItem& WorldData() {
    static const WorldCharacteristicDataItem none;
    const auto* data = Data().GetDataByModel<WorldCharacteristicModel>(SaveSystem::CurrentWorld());
    return data ? *data : none;
}

bool IsMaterialFromInterface(int sid) {
    constexpr int workers = 32;
    // These sids are fixed, so they are answered without the world's data.
    if (IsExperience(sid) || isBuck(sid) || sid == workers) return true;
    const WorldCharacteristicDataConstant& world = WorldData().Constant;
    // Sid 0 is ruled out first, or it would match a world that leaves one of these at 0.
    return sid && (sid == world.Coins || sid == world.Food || sid == world.Happiness);
}
const MaterialDataItem* GetMaterialData(int sid) {
    return Data().GetDataByModel<MaterialDataModel>(sid);
}
bool IsLimitedByStock(int sid) {
    const MaterialDataItem* material = GetMaterialData(sid);
    // The null test comes first: it makes the answer true for whatever has no material data, and
    // guards the access after it.
    return !material || material->IsLimitedByStock;
}

}  // namespace AdminDataHelper
