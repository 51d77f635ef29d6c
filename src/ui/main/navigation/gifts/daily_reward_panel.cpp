/*
 * Turns the design data's rewards into a row of days and pays today's reward on a tap. `GetParams`
 * reads the player's day and VIP status, builds the items and stores today's payment in
 * `OnEndAction` as a closure. `Fill` keeps that snapshot in `_params` and draws it, both on
 * opening and on refreshing. `OnGetButtonAction` runs the stored closure, so it first checks that
 * the snapshot still belongs to the current day.
 */
#include "ui/main/navigation/gifts/daily_reward_panel.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/ui/label.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/offers/reward_models.h"
#include "monetisation/vip_manager.h"
#include "progression/daily_reward_manager.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"

namespace DailyRewardPanelService {
namespace {
using PointerHelper::LoadLocale;

// Days before today count as done, and today does once its bonus has been taken. With the counter
// at 3, day 2 is `PastDay` and done, day 3 is `Today`, and day 4 is `ComingDay` and not done.
DailyRewardDayDataItem DayOf(int day, ScriptableIntInt reward) {
    using Item = DailyRewardDayDataItem;
    const int today = DailyRewardManager::DayCounter();
    return {.BackImage = day < today    ? Item::PastDay
                         : day == today ? Item::Today
                                        : Item::ComingDay,
            .Day = day == today ? LoadLocale("flash:1541436606")
                                : fmt::format("{} {}", LoadLocale("flash:1541156330"), day),
            .Reward = ObjectExtensions::Times(reward.Value),
            .Done = day < today || (day == today && DailyRewardManager::WasGetDailyBonus()),
            .Icon = IconHelper::LoadIcon(reward.Key),
            .PrizeId = reward.Key};
}

void Pay(ScriptableIntInt reward) {
    StockManager::Transaction().Add(
        {.Materials = {reward}, .IsUnlimited = true, .TransactionContext = {{.EventType = EventType::GetDailyReward}}});
    // The event reads the day counter before `GetDailyReward` is called, so it names the day being
    // paid even if that call moves the counter.
    EventListener::OnDataUpdate(
        FreeRewardEventData(EventType::GetDailyReward, reward, DailyRewardManager::DayCounter()));
    DailyRewardManager::GetDailyReward();
}

}  // namespace

DailyPanelData GetParams() {
    DailyPanelData data;
    data.WelcomeText = LoadLocale("flash:1541155894");
    data.TodayText = LoadLocale("flash:1541155854");
    data.GetButtonText = LoadLocale("flash:1541155789");
    data.VipText = LoadLocale("flash:1541155636");
    data.DailyBonuxText = LoadLocale("flash:1490864003165");
    data.WasGetText = LoadLocale("flash:1560162896");
    data.CurencyDay = DailyRewardManager::DayCounter();

    const int status = VipManager::CurrentVipStatus();
    int day = 0;
    for (const DailyRewardDataItem& row : PointerHelper::LoadModel<DailyRewardDataModel>()->GetCollections().listData) {
        // A row without an entry for this VIP status ends the list: later days are left out too,
        // and if today is among them `OnEndAction` stays empty.
        if (status < 0 || status >= std::ssize(row.VipExtraList)) break;
        const ScriptableIntInt reward = row.VipExtraList[std::size_t(status)];
        data.ItemsData.push_back(DayOf(++day, reward));
        if (day != data.CurencyDay) continue;
        data.Sid = data.CurencyReward = reward.Key;
        data.Reward = reward.Value;
        data.IconMain = data.BoxInside = data.ItemsData.back().Icon;
        // The reward is captured by value, because `reward` ends with this turn of the loop while
        // the action runs at a later tap.
        data.OnEndAction = [reward] { Pay(reward); };
    }
    if (!data.OnEndAction) Log::Error("there is no daily reward for day {} at VIP status {}", data.CurencyDay, status);
    return data;
}

}  // namespace DailyRewardPanelService

void DailyRewardPanel::Describe(Fields<DailyRewardPanel>& f) {
    using D = DailyRewardPanel;
    f.Base<NavigationPanel>();
    f("days", &D::_dailyRewardItems);
    f("present", &D::_present);
    f("personage", &D::_personage);
    f("header", &D::_header);
    f("getButton", &D::_getButton);
    f("getButtonText", &D::_getButtonText);
    f("welcomeText", &D::_welcomeText);
    f("topText", &D::_topText);
    f("bottomText", &D::_bottomText);
    f("vipText", &D::_vipText);
    f.Method("OnGetButtonAction", &D::OnGetButtonAction);
}

Routine DailyRewardPanel::LoadDependency() {
    co_await LoadInto(_personage, PersonageSeasonService::TryGetPersonage("Postman_Full"));
    co_await LoadInto(_header, "B_Canyon");
}

void DailyRewardPanel::Initialize() {
    Fill();
    NavigationPanel::Initialize();
}

void DailyRewardPanel::Refresh() {
    Fill();
    NavigationPanel::Refresh();
}

void DailyRewardPanel::Fill() {
    _params = DailyRewardPanelService::GetParams();
    _getButtonText->SetText(_params.GetButtonText);
    _welcomeText->SetText(_params.WelcomeText);
    _topText->SetText(_params.DailyBonuxText);
    _bottomText->SetText(_params.WasGetText);
    _vipText->SetText(_params.VipText);
    _present->SetSprite(_params.IconMain.Get());
    // The panel has a given set of day items: those beyond the days in the data are hidden, and
    // days beyond the items are not drawn.
    for (std::size_t i = 0; i < _dailyRewardItems.size(); ++i)
        if (ShowIfAny(*_dailyRewardItems[i], i < _params.ItemsData.size()))
            _dailyRewardItems[i]->SetFields(_params.ItemsData[i]);
    ShowButtonOrFarewell();
}

void DailyRewardPanel::ShowButtonOrFarewell() {
    const bool isTaken = DailyRewardManager::WasGetDailyBonus();
    // The button needs an action in order to show, since the tap calls `OnEndAction` without
    // checking it.
    _getButton->SetActive(!isTaken && _params.OnEndAction);
    _bottomText->GetObject().SetActive(isTaken);
}

void DailyRewardPanel::OnGetButtonAction() {
    if (DailyRewardManager::WasGetDailyBonus()) return;
    // `_params` still holds the reward of the day on which it was filled, so this tap pays nothing
    // and only fills the section anew.
    if (_params.CurencyDay != DailyRewardManager::DayCounter()) return Initialize();  // a new day has begun meanwhile
    _params.OnEndAction();

    Sequence()
        .Append(PunchScale(_getButton, Vec2(0.2f), 0.3f, {.Vibrato = 1, .Elasticity = 0}))
        .OnComplete([this] { Fill(); })  // the phone may have slept since the tap
        .EndWith(*this);
    // Day 1 is item 0. A day of 0 would give -1, which becomes the largest `std::size_t` and fails
    // the bound check, as does a day that has no item.
    if (const auto today = std::size_t(_params.CurencyDay - 1); today < _dailyRewardItems.size()) {
        _dailyRewardItems[today]->SetCheckEnable();
        UiRewardV2FxSystem::Play(_params.Sid, _dailyRewardItems[today]->GetIcon(), true);
    }
    Reinitialize();
}
