/*
 * Carries out the tasks of side quests by tapping through the game's own windows. RunErrand looks
 * at the mission's event and hands it to the method that deals with it; an event it does not know
 * ends as Stuck with a complaint. The handlers share _vain, where a unit's id or a small negative
 * number stands for the thing that was tried, and the time kept there holds back the next try. The
 * swap and the errands in the friends and navigation windows set that time before they know what
 * came of the tap, so a try that worked has to rest as well.
 */
#include "player/player.h"

#include <fmt/format.h>

#include <algorithm>

#include "economy/formulas/formula_keeper.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/sight.h"
#include "engine/scene/object.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/presentation/custom_profile_data_model.h"
#include "placement/pick_up_manager.h"
#include "player/hands.h"
#include "player/town.h"
#include "server/time/unix_time.h"
#include "units/activities/swap_house_crafting_activity.h"
#include "units/units_manager.h"

using namespace Town;

// What only side quests ask for: to try what the game has besides.

namespace {
constexpr int TenMinutes = 600;

/// Opens the friends window at one of its tabs.
void OpenFriends(const std::string& tab) {
    // Neither tap is checked here; callers learn from their own next tap whether the tab has come
    // up.
    Hands::Tap("friendsButton", 2);
    Hands::Wait(1.5);
    Hands::Tap("SocialWindow/" + tab, 2);
    Hands::Wait(1.5);
}
}  // namespace

Player::Outcome Player::RunErrand(const MissionData& data) {
    switch (data.Event) {
        case EventType::ConfirmUnitReplace:
        case EventType::PutUnitInStock:
        case EventType::RemoveUnit:
            return Rearrange(data);
        case EventType::SwapMaterialSwapHouse:
            return Swap(data);
        case EventType::SelectNickname:
        case EventType::ChooseAvatar:
            return ChangeProfile();
        case EventType::VisitMayor:
            return Visit(0) ? Outcome::Acted : Outcome::Waits;
        case EventType::VisitFriend:
            return Visit(1) ? Outcome::Acted : Outcome::Waits;
        case EventType::TotalFriendsRefresh:
            return MakeFriend() ? Outcome::Acted : Outcome::Waits;
        case EventType::ReadyAnnex:
            // Both loops end at the first recipe found, so one recipe stands for the whole
            // mission. Stuck is left for annexes that list none.
            for (const int id : data.Annex)
                for (const int recipe : PointerHelper::LoadData<AnnexDataModel>(id)->AnnexEventParams.Crafting)
                    return Craft(*PointerHelper::LoadData<CraftingDataModel>(recipe));
            return Outcome::Stuck;
        case EventType::MarkCalendar:
            return MarkCalendar();
        case EventType::WishComplete:  // these come by themselves
        case EventType::MinutesInGame:
            return Outcome::Waits;
        default:
            return Stuck(fmt::format("event {}", int(data.Event)));
    }
}

/// In edit mode.
Player::Outcome Player::Rearrange(const MissionData& data) {
    const Units units = UnitsOf(data.Target);
    if (units.empty()) return Buy(data.Target.front());
    UnitBase& unit = *units.front();
    // Copied before anything is tapped, because the unit may be removed below, and the report and
    // GiveUp still need both numbers.
    const int id = unit.UnitData.Id(), sid = unit.UnitData.SId();
    if (IsVain(id)) return Outcome::Waits;
    if (!Hands::Tap("editButton", 3)) return GiveUp(id, "there is no edit button");
    Hands::Wait(1.5);
    Hands::TapUnit(unit);
    Hands::Wait(1.2);
    const bool isLifted = PickUpManager::IsPlacing();
    if (isLifted && data.Event == EventType::ConfirmUnitReplace) {
        PlaceInHand();
    } else if (isLifted) {
        // Storing takes one tap, while removing is asked about once more and needs the "yes".
        const bool isStored = data.Event == EventType::PutUnitInStock;
        Hands::Tap(isStored ? "PlacementPanel/stash" : "PlacementPanel/remove", 1);
        Hands::Wait(1);
        if (!isStored) Hands::Tap("yes", 1);
    }
    Hands::Wait(1);
    Tell(fmt::format("{} {} in edit mode", isLifted ? "rearranges" : "cannot lift", TitleOf(sid)));
    CloseWindows();
    return isLifted ? Outcome::Acted : GiveUp(id, "cannot lift " + TitleOf(sid));
}

Player::Outcome Player::Swap(const MissionData& data) {
    if (const Outcome owning = Own(data.Target, 1, 1); owning != Outcome::Done) return owning;
    // There is at least one unit to take here, since Own has just answered Done for a count of 1.
    UnitBase& house = *UnitsOf(data.Target).front();
    const int id = house.UnitData.Id();
    if (IsVain(id)) return Outcome::Waits;
    const auto& activity = dynamic_cast<const SwapHouseCraftingActivity&>(*house.CraftingActivity);
    const auto& [sid, count] = activity.CurrentSwap()->ResourceGive;
    // The goods are got before the market is opened, so a swap may take several turns: each turn
    // that still lacks something ends here.
    if (const Outcome materials = Have(sid, count); materials != Outcome::Done) return materials;
    if (!OpenUnit(house)) return GiveUp(id, "cannot open the market");
    _vain[id] = Now() + TenMinutes;  // a new offer may be too dear
    Hands::Tap("SwapWindow/swap", 2);
    Hands::Wait(2.3);
    Tell("swaps goods");
    CloseWindows();
    return Outcome::Acted;
}

/// Chooses another name, and a portrait that is not locked.
Player::Outcome Player::ChangeProfile() {
    constexpr int button = -5;
    if (IsVain(button)) return Outcome::Waits;
    // Set before the first tap, so the next change is 600 seconds away whether this one works or
    // not.
    _vain[button] = Now() + TenMinutes;
    OpenFriends("profileTab");
    if (!Hands::Tap("SocialWindow/change", 2)) {
        CloseWindows();
        return GiveUp(button, "sees no way to change their card");
    }
    Hands::Wait(1);
    for (const auto& avatar : PointerHelper::LoadModel<CustomProfileDataModel>()->GetItem()->avatars) {
        const std::string element = fmt::format("element{}", avatar.Sid);
        // The order matters: the tap comes last, so it is tried only on portraits that are neither
        // locked nor chosen already. If that tap fails too, the next portrait gets its turn.
        if (Sight::Find(element + "/lock") || Sight::Find(element + "/chosen") || !Hands::Tap(element)) continue;
        Tell("chooses a portrait");
        break;
    }
    Hands::Tap("nameField", 1);
    Hands::Type("Robin", 20);
    const bool isApplied = Hands::Tap("apply", 1);
    Hands::Wait(1);
    Tell(isApplied ? "has a new card" : "cannot keep their new card");
    CloseWindows();
    return Outcome::Acted;
}

/// Once a day.
Player::Outcome Player::MarkCalendar() {
    constexpr int button = -6;
    if (IsVain(button)) return Outcome::Waits;
    // Six times 600 makes 3600 seconds, so the calendar is opened at most once an hour, also when
    // there was nothing to mark.
    _vain[button] = Now() + 6 * TenMinutes;
    Hands::Tap("navigationButton", 2);
    Hands::Wait(1);
    Hands::Tap("NavigationWindow/calendarTab", 2);
    Hands::Wait(1);
    if (Hands::Tap("NavigationWindow/checkIn", 1))
        Tell("marks the day in the calendar");
    else
        Wonder("sees no day to mark");
    Hands::Wait(1);
    CloseWindows();
    return Outcome::Acted;
}

/// The answer comes with the next start.
bool Player::MakeFriend() {
    constexpr int Strangers = -9;
    if (IsVain(Strangers)) return false;
    _vain[Strangers] = Now() + TenMinutes;
    OpenFriends("searchTab");
    Tell(Hands::Tap("SocialWindow/strangers/send", 2) ? "asks somebody to be friends" : "sees no strangers");
    Hands::Wait(2);
    CloseWindows();
    // CloseGame may be unset, and calling an empty std::function throws.
    if (CloseGame) CloseGame(60);
    return true;
}

/// `card`: the friend's place in the list of friends, where the mayor is the first.
bool Player::Visit(int card) {
    if (IsVain(-10 - card)) return false;
    // Each place in the list has a pause of its own: card 0 counts as -10 and card 1 as -11, so a
    // visit to the mayor does not hold back one to a friend.
    _vain[-10 - card] = Now() + TenMinutes;
    OpenFriends("allTab");
    const bool isSeen = Hands::Tap(fmt::format("SocialWindow/all/visit[{}]", card), 2);
    Tell(!isSeen ? "has got no answer yet" : card ? "visits a friend" : "visits the mayor");
    if (!isSeen) CloseWindows();
    Hands::Wait(3);
    return isSeen;
}
