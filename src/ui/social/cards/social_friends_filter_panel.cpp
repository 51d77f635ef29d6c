/*
 * Turns the state of two check boxes into filters of the card list. Each handler reads its own box
 * and writes under its own key, so switching one box leaves the other's filter alone.
 */
#include "ui/social/cards/social_friends_filter_panel.h"

#include "social/facebook_manager.h"
#include "ui/social/cards/social_friends_item_scroll.h"

namespace {

// An unchecked box gives an empty predicate, which `SetFilter` takes as an order to remove the
// filter.
SocialFriendsItemScroll::Predicate SourceFilter(const Toggle& toggle, FriendshipSource source) {
    if (!toggle.IsOn()) return {};
    return [source](const SocialFriendsItem::Params& card) { return card.FriendshipSource == source; };
}

}  // namespace

void SocialFriendsFilterPanel::InitFocusOnFacebookReward() {
    // The count goes up before the connection is checked, so a first opening while connected uses
    // up the one chance.
    if (_openCount++ == 0 && !FacebookManager::IsConnected()) _facebookToggle->SetOn(true);
}

void SocialFriendsFilterPanel::FiltrateByFb() {
    _scroll->SetFilter(SocialFriendsItemScroll::FilterKey::Facebook,
                       SourceFilter(*_facebookToggle, FriendshipSource::Facebook));
}

void SocialFriendsFilterPanel::FiltrateByQx() {
    _scroll->SetFilter(SocialFriendsItemScroll::FilterKey::Random, SourceFilter(*_qxToggle, FriendshipSource::Random));
}

void SocialFriendsFilterPanel::Describe(Fields<SocialFriendsFilterPanel>& f) {
    using P = SocialFriendsFilterPanel;
    f("scroll", &P::_scroll);
    f("facebookToggle", &P::_facebookToggle);
    f("qxToggle", &P::_qxToggle);
    f("toggleGroup", &P::_toggleGroup);
    f.Method("FiltrateByFb", &P::FiltrateByFb);
    f.Method("FiltrateByQx", &P::FiltrateByQx);
}
