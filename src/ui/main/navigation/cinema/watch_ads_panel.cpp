/*
 * Runs the cinema from the deal of the cards to the reveal of the prize. WatchAdAction starts the
 * video; its end leads to OnWatchAdCompleted, which pays and opens the pick, or to OnSkippedAd,
 * which deals anew. OnSelectedItem moves the pick, TakeGiftAction closes it and starts the reveal,
 * and EndReveal begins the next round. Two fields carry the state: _itemParams holds the dealt
 * cards and is empty after a failed deal or once the reveal starts, and _selectedIndex differs
 * from NoCard only while the player may pick.
 */
#include "ui/main/navigation/cinema/watch_ads_panel.h"

#include <algorithm>

#include "economy/audio/audio_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/random.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "monetisation/ads_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "shop/lock_check_service.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/ui_system.h"
#include "ui/main/navigation/navigation_window.h"

namespace {

/// The animation that turns up the cards numbers its parts: card i plays part i + 2. The middle card's part shows the
/// win.
constexpr int BindingPadding = 2, WinningCard = 1;

const std::vector<PoolWatchAds>& CinemaPools() {
    return PointerHelper::LoadData<WatchAdsModel>({})->Pooles;
}

}  // namespace

// ---- a card

void WatchAdsItem::Describe(Fields<WatchAdsItem>& f) {
    using W = WatchAdsItem;
    f("icon", &W::_imageIcon);
    f("count", &W::_textMeshCount);
    f("card", &W::_animatorCard);
    f("shineOutline", &W::_animatorShineOutline);
    f("light", &W::_animatorLight);
    f("splash", &W::_animatorSplash);
}

void WatchAdsItem::Initialize(const WatchAdsDeal::Card& card) {
    _imageIcon->SetSprite(IconHelper::LoadIcon(card.Sid));
    if (!_imageIcon->Sprite()) Log::Error("There is no sprite for {}", card.Sid);
    _textMeshCount->SetText("x" + ObjectExtensions::Abbreviate(card.Count, 4));
}

void WatchAdsItem::CleanUp() {
    GetObject().SetScale(1);
    _imageIcon->SetSprite(nullptr);
    _textMeshCount->SetText("");
    for (const auto& animator : {_animatorCard, _animatorShineOutline, _animatorLight, _animatorSplash})
        animator->Play("");  // the first state of each animator is its rest
}

void WatchAdsItem::SetSelected(bool isSelected) {
    GetObject().SetScale(isSelected ? 1.1f : 1);
    _animatorShineOutline->Play(isSelected ? "CardShineIN" : "CardShineOUT");
}

// These names follow the parts of the cards: three cards use "2" to "4". A fourth card would play
// part "5" and clash with the outline here.
void WatchAdsItem::RefreshGenericsBinding(Timeline& director) const {
    director.Bind("5", _animatorShineOutline.Get());
    director.Bind("6", _animatorLight.Get());
    director.Bind("7", _animatorSplash.Get());
}

// ---- the header

void WatchAdsHeader::InitialInitialize(const std::vector<PoolWatchAds>& pools) {
    auto image = _images.begin();
    for (const PoolWatchAds& pool : pools)
        for (const int sid : pool.Sid) {
            // The images run on through all pools, and the sids that find no image left are
            // dropped. A sid that is not shown still uses up its image: pools with 4, 0 and with 7
            // show 4 on the first image and 7 on the third.
            if (image == _images.end()) return;
            if (ShowIfAny(**image, sid)) ImagePointerHelper::TipInitialize(**image, sid, IconHelper::LoadIcon(sid));
            ++image;
        }
}

// ---- the section

void WatchAdsPanel::Describe(Fields<WatchAdsPanel>& f) {
    using W = WatchAdsPanel;
    f.Base<NavigationPanel>();
    f("cards", &W::_items);
    f("header", &W::_header);
    f("headerImage", &W::_headerImage);
    f("personage", &W::_personage);
    f("watchButton", &W::_watchAdButton);
    f("takeButton", &W::_takeGiftButton);
    f("usedUp", &W::_adsWatchedAds);
    f("limitText", &W::_limitText);
    f("noFilmText", &W::_noFilmText);
    f("reveal", &W::_playableDirector);
    f.Method("WatchAdAction", &W::WatchAdAction);
    f.Method("OnSelectedItem", &W::OnSelectedItem);
    f.Method("TakeGiftAction", &W::TakeGiftAction);
}

Routine WatchAdsPanel::LoadDependency() {
    co_await LoadInto(_personage, "Anna_Actress_Default");
    co_await LoadInto(_headerImage, "HD_Cinema");
}

void WatchAdsPanel::InitialInitialize() {
    _header->InitialInitialize(CinemaPools());
}

void WatchAdsPanel::Initialize() {
    // Cards dealt earlier are kept, so closing and opening the panel does not draw another prize.
    // An empty list means that the last prize was revealed or that the deal failed, and is dealt
    // again.
    if (_itemParams.empty()) Assignment();
    OfferVideo();
    NavigationPanel::Initialize();
}

void WatchAdsPanel::Reinitialize() {
    // Unlike Initialize, this discards the cards that are still there: after a skipped video its
    // prize is gone.
    Assignment();
    OfferVideo();
    NavigationPanel::Reinitialize();
}

void WatchAdsPanel::CleanUp() {
    _playableDirector->Stop();
    // The callbacks of the video hold this panel, so they must not stay subscribed once it is
    // closed.
    AdsManager::RewardedAd().OnComplete.Unsubscribe(this);
    AdsManager::RewardedAd().OnSkipped.Unsubscribe(this);
    SetHubLocked(false);
    NavigationPanel::CleanUp();
}

void WatchAdsPanel::Assignment() {
    const auto isLocked = [](int sid) { return LockCheckService(sid).Calculate().IsLocked(); };
    // Deals as many cards as the panel has places, so that one index serves both lists. An empty
    // result keeps the video from being offered.
    _itemParams = WatchAdsDeal::Assignment(CinemaPools(), int(_items.size()), isLocked, Random::Get());
}

void WatchAdsPanel::OfferVideo() {
    // NoCard makes OnSelectedItem and TakeGiftAction ignore taps until a video has been watched.
    _selectedIndex = NoCard;
    _wait.reset();
    for (const auto& item : _items) item->CleanUp();
    ShowButtonOrFarewell();
    _takeGiftButton->SetActive(false);
}

void WatchAdsPanel::Refresh() {
    ShowButtonOrFarewell();
    NavigationPanel::Refresh();
}

void WatchAdsPanel::ShowButtonOrFarewell() {
    // An empty deal is treated like a used-up limit. Of the two texts below, exactly one is
    // switched on: the limit's when this is false, the other when it is true, even while the
    // button is shown.
    const bool isAllowed = !_itemParams.empty() && AdsManager::Limit().Check(AdsType::Ads);
    // Still offers the video while the connection is being checked, as after each return to the game.
    const bool hasFilm =
        AdsManager::RewardedAd().IsOffered() && InternetReachabilityManager::Status() != NetStatus::Offline;
    _watchAdButton->SetActive(isAllowed && hasFilm);
    _adsWatchedAds->SetActive(!isAllowed || !hasFilm);
    _limitText->SetActive(!isAllowed);
    _noFilmText->SetActive(isAllowed);
}

std::vector<ScriptableIntInt> WatchAdsPanel::Prize() const {
    // Needs dealt cards, since the result is used without a check. A successful deal marks exactly
    // one winner, and WatchAdAction turns back when there are no cards.
    const auto winner = std::ranges::find(_itemParams, true, &WatchAdsDeal::Card::IsRewarded);
    return {{winner->Sid, winner->Count}};
}

void WatchAdsPanel::SetHubLocked(bool isLocked) {
    UISystem::UiRaycastBlocker().Reset();
    Hub().SetForcedEnabled(!isLocked);
    Hub().SetCleanUpLocked(isLocked);
}

// ---- the video

void WatchAdsPanel::WatchAdAction() {
    if (_itemParams.empty() || InternetReachabilityManager::Status() == NetStatus::Offline) return;
    // Built before the video is shown, because OnSkippedAd deals new cards, after which Prize
    // would name another one. It is sent only when Show reports success.
    const AdsEventData started(EventType::StartWatchAds, Prize(), AdsType::Ads);
    if (AdsManager::RewardedAd().Show(
            AdsType::Ads, this, [this] { OnWatchAdCompleted(); }, [this] { OnSkippedAd(); }))
        EventListener::OnDataUpdate(started);
}

void WatchAdsPanel::OnWatchAdCompleted() {
    AdsManager::Limit().SetViewed(AdsType::Ads);
    // Paid before the player picks, so the pick and the reveal cannot change what is won.
    StockManager::Transaction().Add(
        {.Materials = Prize(), .IsUnlimited = true, .TransactionContext = {{.EventType = EventType::GetAdsReward}}});
    EventListener::OnDataUpdate(AdsEventData(EventType::GetAdsReward, Prize(), AdsType::Ads));

    SetHubLocked(true);
    _wait.emplace(this);
    _watchAdButton->SetActive(false);
    _takeGiftButton->SetActive(true);
    // The first card starts out picked, so the take button has a card from the start. This is set
    // directly because OnSelectedItem does nothing while the index is NoCard.
    _selectedIndex = 0;
    _items.front()->OnSelected();
}

void WatchAdsPanel::OnSkippedAd() {
    SetHubLocked(false);
    Reinitialize();
}

// ---- the pick and the reveal

void WatchAdsPanel::OnSelectedItem(int index) {
    if (_selectedIndex == NoCard || index == NoCard || index == _selectedIndex) return;
    // The index is checked by at() before anything changes. Going from card 0 to card 2 lights
    // card 2, stores 2, and darkens card 0, whose index the exchange returns.
    _items.at(std::size_t(index))->OnSelected();
    _items[std::size_t(std::exchange(_selectedIndex, index))]->OnDeselected();
}

void WatchAdsPanel::TakeGiftAction() {
    // Ends the pick at once, so a second tap on the button returns at the next line.
    const int picked = std::exchange(_selectedIndex, NoCard);
    if (picked == NoCard) return;
    _takeGiftButton->SetActive(false);
    // Emptying the list marks the paid prize as used: should the panel close during the reveal,
    // the next opening deals new cards.
    const auto cards = WatchAdsDeal::WithWinnerAt(std::exchange(_itemParams, {}), picked);
    for (std::size_t i = 0; i < _items.size(); ++i) _items[i]->Initialize(cards[i]);
    _items[std::size_t(picked)]->OnDeselected();

    BindReveal(picked);
    AudioManager::SfxPlayer.Play("RewardShortFx4");
    _playableDirector->Play().OnComplete([this] { EndReveal(); });
}

/// Prepares the animation that turns up the cards, which always shows the win on the middle one: the picked card and
/// the middle card swap their parts.
void WatchAdsPanel::BindReveal(int picked) {
    for (int card = 0; card < std::ssize(_items); ++card) {
        // With three cards and card 2 picked, card 0 plays part "2", card 1 part "4" and card 2
        // part "3", the win. If the middle card is picked, each card keeps its own part.
        const int part = card == picked ? WinningCard : card == WinningCard ? picked : card;
        _playableDirector->Bind(std::to_string(part + BindingPadding), &_items[std::size_t(card)]->CardAnimator());
    }
    _items[std::size_t(picked)]->RefreshGenericsBinding(*_playableDirector);
}

void WatchAdsPanel::EndReveal() {
    // The hub is opened again before Reinitialize deals and offers the next video.
    Hub().SetSmoothEnabled(true);
    Hub().SetCleanUpLocked(false);
    Reinitialize();
}
