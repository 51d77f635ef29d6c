/*
 * Fills a tab with the elements of one kind, owned ones first, and writes the player's choice into
 * the profile being edited. GetParams joins the design data with the stock; Initialize uses it to
 * fill the list, Refresh to update the items where they stand. A tap reaches OnSelect through the
 * callback in the params, which stores the sid, applies the edit and moves the mark.
 */
#include "ui/social/profile/profile_element_picker.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/social/profile/custom_profile_element_tip.h"
#include "ui/social/profile/player_profile_edit_panel.h"

void ProfileElementPicker::Initialize() {
    _masterToggle->SetSelected(true);
    _playerProfileEdit->InitializeItem();
    // A list that is still filled is kept, so a second Initialize without a CleanUp moves nothing.
    if (!_itemScroll.IsInitialized()) _itemScroll.Initialize(GetParams());
    // Must follow the fill, since an item from the pool may still carry the mark of its earlier
    // use.
    ShowChoice();
    ShowsWorld(*this, {Shown::Stock}, [this] { Refresh(); });
}

/// Unlocks, in their places, the avatars, frames or banners that the player has got since the list was filled.
void ProfileElementPicker::Refresh() {
    const std::vector<ProfileElementItem::Params> elements = GetParams();
    // GetParams sorts anew, but items are matched by sid, so a newly unlocked element stays where
    // it was until the next fill. This counts on the design data still holding each sid shown.
    for (const Ref<ProfileElementItem>& item : _itemScroll.Items())
        item->Initialize(*std::ranges::find(elements, item->Sid(), &ProfileElementItem::Params::Sid));
}

void ProfileElementPicker::CleanUp() {
    _masterToggle->SetSelected(false);
    if (!_itemScroll.IsInitialized()) return;  // the tab was left before: what has come since is still new
    _itemScroll.CleanUp();
    _tip->Hide();
    StockManager::CustomProfileElements().SetAsViewed([this](int sid) { return !Kind().IsOfKind(sid); });
}

std::vector<ProfileElementItem::Params> ProfileElementPicker::GetParams() {
    std::vector<ProfileElementItem::Params> items;
    for (const CustomProfileDataItem& element : Kind().Items())
        items.push_back({.Sid = element.Sid,
                         .Order = element.Order,
                         .View = Kind().SpriteOf(element.Sid),
                         .IsLocked = !StockManager::Check().IsContains(element.Sid),
                         .IsNew = StockManager::CustomProfileElements().IsNew(element.Sid),
                         .Tip = _tip,
                         .Select = [this](int sid) { OnSelect(sid); }});
    // The pair compares the lock first, and false sorts before true: an owned element with Order 7
    // comes before a locked one with Order 2. Elements with equal pairs keep the order of the
    // design data.
    std::ranges::stable_sort(items, {}, [](const auto& item) { return std::pair(item.IsLocked, item.Order); });
    return items;
}

void ProfileElementPicker::OnSelect(int sid) {
    // Chosen is a pointer to a member, so this one line writes the avatar's, the frame's or the
    // banner's id, depending on the kind of the tab.
    _playerProfileEdit->PlayerProfileEdit().View.*Kind().Chosen = sid;
    _playerProfileEdit->Apply();
    ShowChoice();
}

void ProfileElementPicker::ShowChoice() {
    const int chosen = _playerProfileEdit->PlayerProfileEdit().View.*Kind().Chosen;
    for (const Ref<ProfileElementItem>& item : _itemScroll.Items()) item->ShowChoice(chosen);
}

void ProfileElementPicker::SetTutorialState(const SocialTutorialParams& params) {
    // On the banner tab the step isn't passed on to the edit panel either.
    if (_element == ProfileElement::Banner) return;
    // The tutorial has the player take the third avatar and the second frame, which everybody owns.
    const auto [state, index] = _element == ProfileElement::Avatar ? std::pair(TutorialSocialState::OnChangeName, 2u)
                                                                   : std::pair(TutorialSocialState::OnFrameTap, 1u);
    // The index counts from zero in the sorted list, so index 2 needs at least three items. With
    // fewer, nothing is blocked here, but the edit panel still gets the step.
    if (params.State == state && index < _itemScroll.Items().size())
        BlockAllExcept(_itemScroll.Items()[index]->GetObject(), params.ClickCallback);
    _playerProfileEdit->SetTutorialState(params);
}

TabItemToggle::Params ProfileElementPicker::GetTabItemToggleData() const {
    return {.Title = PointerHelper::LoadLocale(Kind().TitleKey),
            .Notifications = StockManager::CustomProfileElements().Count(Kind().IsOfKind)};
}

void ProfileElementPicker::Describe(Fields<ProfileElementPicker>& f) {
    f.Base<TabItemPanel>();
    f("element", &ProfileElementPicker::_element);
    f("playerProfileEdit", &ProfileElementPicker::_playerProfileEdit);
    f("tip", &ProfileElementPicker::_tip);
    f("itemScroll", &ProfileElementPicker::_itemScroll);
}
