/*
 * Passes the text of a search field on to one of two kinds of search. The base class listens to
 * the field and calls `OnSubmit` for text and `OnEmptied` when editing ends with nothing typed.
 * One subclass turns these into a name filter on the list, the other into a server search run as a
 * routine.
 */
#include "ui/social/cards/social_friends_search_items.h"

#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "ui/social/cards/social_friends_item_scroll.h"
#include "ui/social/friends/social_friends_search_panel.h"

void SocialFriendsSearchItemBase::OnCreate() {
    InputField& field = *_filtrateKeyText->Get<InputField>();
    field.Submitted.Subscribe(this, [this] { Submit(); });
    field.EndedEdit.Subscribe(this, [this] {
        if (_isListening && IsEmpty()) OnEmptied();
    });
}

void SocialFriendsSearchItemBase::Initialize() {
    _isListening = true;
    _filtrateKeyText->Field().SetPlaceholder(PointerHelper::LoadLocale("flash:1592326789"));
}

void SocialFriendsSearchItemBase::CleanUp() {
    // Switched off before the text is cleared, so that an event caused by the clearing cannot
    // reach `OnEmptied`.
    _isListening = false;
    _filtrateKeyText->Field().SetText("");
}

void SocialFriendsSearchItemBase::Submit() {
    if (!_isListening || IsEmpty()) return;
    // Invalid text still goes on to `OnSubmit`; each subclass decides what to do with it.
    if (!_filtrateKeyText->IsValid()) _filtrateKeyText->ShakeCross();
    OnSubmit(_filtrateKeyText->TypedText());
}

void SocialFriendsSearchItemBase::Describe(Fields<SocialFriendsSearchItemBase>& f) {
    f("filtrateKeyText", &SocialFriendsSearchItemBase::_filtrateKeyText);
}

// ---- among those who are listed

void SocialFriendsSearchItemByFilter::OnSubmit(const std::string& key) {
    if (!_filtrateKeyText->IsValid()) return;
    // Both sides are in lower case, so "an" finds "Dana" as well as "Andy".
    _scroll->SetFilter(SocialFriendsItemScroll::FilterKey::Name, [part = ToLower(key)](const auto& card) {
        return ToLower(card.Profile.Common.Name).find(part) != std::string::npos;
    });
}

void SocialFriendsSearchItemByFilter::OnEmptied() {
    _scroll->SetFilter(SocialFriendsItemScroll::FilterKey::Name, {});
}

void SocialFriendsSearchItemByFilter::Describe(Fields<SocialFriendsSearchItemByFilter>& f) {
    f.Base<SocialFriendsSearchItemBase>();
    f("scroll", &SocialFriendsSearchItemByFilter::_scroll);
}

// ---- among all players

void SocialFriendsSearchItemByServer::OnSubmit(const std::string& key) {
    // Stops the earlier search, so that two do not run side by side.
    _search.Stop();
    _search = Start(SearchPanel().SearchRequest(key));
}

void SocialFriendsSearchItemByServer::OnEmptied() {
    _search.Stop();
    SearchPanel().EndSearch();
}

SocialFriendsSearchPanel& SocialFriendsSearchItemByServer::SearchPanel() const {
    return *GetObject().GetAbove<SocialFriendsSearchPanel>();
}
