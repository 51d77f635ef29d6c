#pragma once
#include <optional>
#include <vector>

#include "engine/motion/timeline.h"
#include "engine/ui/label.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/navigation/cinema/watch_ads_deal.h"
#include "ui/main/navigation/navigation_panel.h"

/// One of the cards from which the player picks a prize after watching a video.
class WatchAdsItem : public Component {
public:
    /// Puts a prize on the card's face, which is turned up later.
    void Initialize(const WatchAdsDeal::Card& card);
    /// Turns the card face down and takes the prize off it.
    void CleanUp();
    void OnSelected() { SetSelected(true); }
    void OnDeselected() { SetSelected(false); }

    Animator& CardAnimator() const { return *_animatorCard; }
    /// Makes the lights of the animation that turns up the cards shine on this card.
    void RefreshGenericsBinding(Timeline& director) const;
    static void Describe(Fields<WatchAdsItem>& f);

private:
    void SetSelected(bool isSelected);

    Ref<Image> _imageIcon;
    Ref<Label> _textMeshCount;
    Ref<Animator> _animatorCard, _animatorShineOutline, _animatorLight, _animatorSplash;
};

/// Shows what can be won in the cinema, where videos win prizes.
class WatchAdsHeader : public Component {
public:
    void InitialInitialize(const std::vector<PoolWatchAds>& pools);
    static void Describe(Fields<WatchAdsHeader>& f) { f("images", &WatchAdsHeader::_images); }

private:
    std::vector<Ref<Image>> _images;
};

/// The cinema in the hub of gifts and offers, where videos win prizes. A watched video pays the prize at once; then the
/// player picks a card, and the reveal shows the prize on it. From the payment to the reveal's end the hub cannot be
/// left, and is not refreshed.
class WatchAdsPanel : public NavigationPanel {
public:
    Sections Section() const override { return Sections::WatchAds; }
    Routine LoadDependency() override;
    static void Describe(Fields<WatchAdsPanel>& f);

protected:
    void InitialInitialize() override;
    void Initialize() override;
    void Reinitialize() override;
    void Refresh() override;
    void CleanUp() override;

private:
    static constexpr int NoCard = -1;

    void Assignment();
    void OfferVideo();
    void ShowButtonOrFarewell();
    std::vector<ScriptableIntInt> Prize() const;
    void SetHubLocked(bool isLocked);

    void WatchAdAction();
    void OnWatchAdCompleted();
    void OnSkippedAd();
    void OnSelectedItem(int index);
    void TakeGiftAction();
    void BindReveal(int picked);
    void EndReveal();

    std::vector<Ref<WatchAdsItem>> _items;
    Ref<WatchAdsHeader> _header;
    Ref<Image> _headerImage, _personage;
    Ref<Object> _watchAdButton, _takeGiftButton, _adsWatchedAds;
    Ref<Object> _limitText, _noFilmText;  // texts that say why there is no video to watch
    Ref<Timeline> _playableDirector;

    std::vector<WatchAdsDeal::Card> _itemParams;  // the dealt cards, until they are revealed or the video is skipped
    int _selectedIndex = NoCard;                  // the card that is picked so far, while the player may pick
    std::optional<WorldWaits> _wait;
};
