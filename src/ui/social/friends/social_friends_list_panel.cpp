#include "ui/social/friends/social_friends_list_panel.h"

#include <utility>

#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "server/reachability/internet_reachability_manager.h"
#include "social/social_data_manager.h"
#include "ui/social/friends/sync_messages_indicator.h"

namespace {
/// True if the game is known to be offline; false while the connection is checked, as after each return to the game.
bool IsOffline() {
    return InternetReachabilityManager::Status() == NetStatus::Offline;
}
}  // namespace

void SocialFriendsListPanel::OnCreate() {
    _scroll->ItemCountChanged.Subscribe(this, [this] {
        if (!_scroll->Shows(_hiddenButtons->PlayerId())) _hiddenButtons->Hide();
        ShowWhyEmpty();
        OnItemCountChange();
    });
    _scroll->ScrollRect().ValueChanged.Subscribe(this, [this](Vec2 at) { _hiddenButtons->OnScrollValueChange(at); });
    if (_syncMessagesIndicator) _syncMessagesIndicator->SyncCompleted.Subscribe(this, [this] { ReloadScroll(); });
}

void SocialFriendsListPanel::Initialize() {
    _masterToggle->SetSelected(true);
    if (!_scroll->IsInitialized() && !IsAwaitingAnswer() && (IsFilledOffline() || !IsOffline()))
        _scroll->Initialize(GetParams());
    _search->Initialize();
    _hiddenButtons->Initialize({.BeforeViewProfile = [this] { _isCleanUpUnavailable = true; },
                                .TabIdToBack = _tab,
                                .OnRemove = RemoveItemAction()});
    if (!_focusedPlayerId.empty()) _scroll->ScrollDownOnActive(std::exchange(_focusedPlayerId, {}));
    if (ListChanged() && !std::exchange(_isFollowing, true)) ListChanged()->Subscribe(this, [this] { ReloadScroll(); });
    CheckNoInternet();
    OnItemCountChange();
    InternetReachabilityManager::IsOnline() ? void(SceneNavigator::StartCoroutine(AskForMissing(this)))
                                            : LookForConnection();
}

/// Checks the connection anew: the last check may be a minute old, and the connection back since.
void SocialFriendsListPanel::LookForConnection() {
    const auto reload = [panel = Ref<SocialFriendsListPanel>(this)] {
        if (panel) panel->ReloadUnlessSearching();
        SceneNavigator::StartCoroutine(AskForMissing(panel));
    };
    const auto tell = [panel = Ref<SocialFriendsListPanel>(this)] {
        if (panel) panel->CheckNoInternet();
    };
    InternetReachabilityManager::CheckServerConnection(reload, tell, false, false);
}

/// Asks the server for players whom the tab's badge counts but the lists lack, because an earlier answer was lost.
Routine SocialFriendsListPanel::AskForMissing(Ref<SocialFriendsListPanel> panel) {
    FriendListRequestService& server = SocialDataManager::FriendListRequest();
    const auto known = [] {
        const PlayerProfilesService& players = SocialDataManager::PlayerProfiles();
        return players.PlayerProfilesByQxFriends().size() + players.PlayerProfileByReceivedRequests().size() +
               players.PlayerProfileByRandom().size();
    };
    const std::size_t before = known();
    co_await server.UpdateMissingProfiles();
    if (SocialDataManager::PlayerProfiles().PlayerProfileByRandom().empty())
        co_await server.UpdateRandomPlayersRoutine();
    if (panel && known() != before) panel->ReloadUnlessSearching();
}

void SocialFriendsListPanel::ReloadUnlessSearching() {
    if (GetObject().IsActive() && _search->IsEmpty()) ReloadScroll();
}

void SocialFriendsListPanel::CleanUp() {
    _masterToggle->SetSelected(false);
    if (!std::exchange(_isCleanUpUnavailable, false)) Clear();
}

void SocialFriendsListPanel::Clear() {
    if (std::exchange(_isFollowing, false)) ListChanged()->Unsubscribe(this);
    _search->CleanUp();
    _hiddenButtons->CleanUp();
    _scroll->CleanUp();
    _scroll->ClearAllFilters();
}

void SocialFriendsListPanel::ReloadScroll() {
    _scroll->Reinitialize(GetParams());
    CheckNoInternet();
}

void SocialFriendsListPanel::CheckNoInternet() {
    TellWhyEmpty(IsOffline());
}

void SocialFriendsListPanel::TellWhyEmpty(bool isOffline) {
    _isOffline = isOffline;
    ShowWhyEmpty();
}

void SocialFriendsListPanel::ShowWhyEmpty() const {
    const bool isFiltered = _scroll->HidesSomebody(), isOffline = _isOffline && !isFiltered;
    const char* key = isFiltered ? "friends:none_shown" : isOffline ? "flash:1593014378" : _emptyTextKey;
    _scrollContentEmpty->Initialize({PointerHelper::LoadLocale(key), isOffline});
}

SocialFriendsItem::Params SocialFriendsListPanel::CardOf(const PlayerProfile& profile) const {
    return {
        .Profile = profile,
        .HiddenButtonsConfig = SocialFriendItemHiddenButtons::ConfigData{.IsCanVisit = true, .IsCanViewProfile = true},
        .HiddenButtons = _hiddenButtons};
}

SocialFriendsItem::Action SocialFriendsListPanel::RemoveItemAction() const {
    return [scroll = _scroll](const std::string& id) {
        if (scroll) scroll->RemoveItem(id);
    };
}

void SocialFriendsListPanel::Describe(Fields<SocialFriendsListPanel>& f) {
    using P = SocialFriendsListPanel;
    f.Base<TabItemPanel>();
    f("scroll", &P::_scroll);
    f("search", &P::_search);
    f("scrollContentEmpty", &P::_scrollContentEmpty);
    f("hiddenButtons", &P::_hiddenButtons);
    f("syncMessagesIndicator", &P::_syncMessagesIndicator);
}
