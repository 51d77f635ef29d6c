/*
 * Handles a unit in a friend's city: a tap goes to the guest activity instead of the unit's own
 * processes, and Restore sets a picture instead of continuing them. SetRandomGuestAction is a
 * separate step over the whole unit list, which draws the units that offer help.
 */
#include "units/actions/guest_unit_action.h"

#include "engine/core/random.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/raw_type_constants.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/levelled_kinds.h"
#include "social/social_data_manager.h"
#include "units/activities/crafting_activity.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/units_manager.h"

GuestUnitAction::GuestUnitAction(UnitBase& unit) : UnitActionBase(unit) {
    if (unit.NotificationComponent) unit.NotificationComponent->SetActivity(false);
}

bool GuestUnitAction::IsUnitForGuestAction(int sid) {
    namespace Raw = RawTypeConstants;
    return AdminDataHelper::IsUnit(sid) && !Raw::isDecor(sid) && !Raw::isRoad1(sid) && !Raw::isRoad2(sid);
}

void GuestUnitAction::SetRandomGuestAction() {
    constexpr int MostOffers = 20;
    Units candidates;
    for (UnitBase* unit : UnitsManager::GetMany.All())
        if (unit->GuestActivity && unit->UnitAdminData->AdminData.IsHaveGuestReward &&
            IsUnitForGuestAction(unit->UnitData.SId()) && !unit->ReplaceComponent->OnUndiscoveredTerritory() &&
            !SocialDataManager::VisitFriend()->IsPreviouslyClicked(unit->UnitData.Id()))
            candidates.push_back(unit);
    // The limit counts the candidates before the draw, not the offers: with 35 candidates it
    // receives 35, while at most 20 are restored below.
    if (PlayState::IsVisitingFriend()) SocialDataManager::VisitFriend()->LimitGuestActions(int(candidates.size()));
    for (int offers = 0; offers < MostOffers && !candidates.empty(); ++offers) {
        const auto drawn = candidates.begin() + Random::Get().Int(0, int(candidates.size()));
        (*drawn)->GuestActivity->Restore();
        // Taking the drawn unit out prevents a second draw; with 5 candidates the loop ends after
        // 5 rounds.
        candidates.erase(drawn);
    }
}

void GuestUnitAction::Click() {
    if (_unit.GuestActivity) _unit.GuestActivity->GiveReady();
}

void GuestUnitAction::Restore() {
    if (_unit.Class() == UnitClass::MissionHouseUnit) return _unit.SetAnimation();  // a scout camp has no levels
    if (!_unit.CultureComponent) {
        if (const UnitLevelItem* level = _unit.UnitAdminData->Level(0)) _unit.SetAnimation(level->Animation.Infinity);
        return;
    }
    // A field without such a level or recipe is left as it is.
    const auto* below = _unit.UnitAdminData->Level<FieldLevelItem>(-1);
    const auto* recipe = below ? PointerHelper::LoadData<CraftingDataModel>(below->CraftId) : nullptr;
    if (!recipe) return;
    // StartCrop gives the field its plant, which PlayLastStage then moves to the end.
    CraftingActivityBase::StartCrop(_unit, *recipe);
    _unit.CultureComponent->PlayLastStage();
}
