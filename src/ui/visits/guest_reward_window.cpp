/*
 * Draws the weekly reward ladder from the visit service and lets the player take the next reward.
 * LoadDependency fetches the character's picture, Initialize fills the window, and ShowsWorld is
 * given Fill as its callback, so Fill must be able to run repeatedly. A press on the button goes
 * through the service first and then animates the matching row.
 */
#include "ui/visits/guest_reward_window.h"

#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "gamedata/offers/reward_models.h"
#include "social/social_data_manager.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/framework/windows/shows_world.h"

Routine GuestRewardWindow::LoadDependency(Ref<Params>) {
    const std::string name = PersonageSeasonService::TryGetPersonage("Zevid_Confident");
    const Sprite* personage = co_await AddressableManager::LoadSprite(name, AssetKey());
    _personage->SetSprite(personage);
}

void GuestRewardWindow::Initialize(Params*) {
    Fill();
    ShowsWorld(*this, {Shown::Friends}, [this] { Fill(); });  // the week may be over
}

void GuestRewardWindow::Fill() {
    const VisitFriendService& visit = *SocialDataManager::VisitFriend();
    const std::vector<GuestRewardDataItem>& ladder = VisitFriendService::GuestRewards();
    const int spent = visit.SpentGuestActionPerWeek(), top = ladder.empty() ? 0 : ladder.back().Count;
    _ribbonText->SetText(
        PointerHelper::LoadLocale(visit.IsAvailableGuestAction() ? "flash:1562591378" : "flash:1563187151"));
    _guestCount->SetText(fmt::format("{}/{}", spent, top));
    // The first case also covers an empty ladder, where top is 0, and so avoids a division by
    // zero. With 3 of 12 spent the bar stands at 0.25.
    _progress->SetValue(spent >= top ? 1 : float(spent) / float(top));
    _getButton->SetActive(visit.CanGetReward());
    _flyIcon->GetObject().SetActive(false);

    // Rows go back before they are taken again, so that row i shows ladder entry i; OnGetButton
    // relies on that.
    _rewardItems.ReturnAll();
    for (int i = 0; i < std::ssize(ladder); ++i)
        _rewardItems.Take(i).SetReward(i + 1, ladder[std::size_t(i)], i < visit.FriendGuestRewardGiftCounter());
}

void GuestRewardWindow::OnGetButton() {
    VisitFriendService& visit = *SocialDataManager::VisitFriend();
    // Read before the update, so that it names the row being paid even if the update raises the
    // counter.
    const auto next = std::size_t(visit.FriendGuestRewardGiftCounter());
    if (visit.UpdateFriendGuestActionCounter())
        _rewardItems.InUse()[next]->PlayGetAnimation(*_flyIcon, CloserOfWindow(*_flyIcon));
}

void GuestRewardWindow::Describe(Fields<GuestRewardWindow>& f) {
    using W = GuestRewardWindow;
    f.Base<IWindow>();
    f("ribonText", &W::_ribbonText);
    f("guestCount", &W::_guestCount);
    f("progress", &W::_progress);
    f("personage", &W::_personage);
    f("flyIcon", &W::_flyIcon);
    f("getButton", &W::_getButton);
    f("rewardItems", &W::_rewardItems);
    f.Method("OnGetButton", &W::OnGetButton);
}
