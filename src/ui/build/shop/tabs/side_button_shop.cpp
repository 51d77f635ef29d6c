/*
 * Wires a tab's button to its action and its translated name once, then lets `Initialize` refresh
 * the badge and the quest mark as often as needed.
 */
#include "ui/build/shop/tabs/side_button_shop.h"

#include <utility>

#include "economy/locale/locale_manager.h"
#include "foundation/lookups/texts.h"

void SideButtonShop::Describe(Fields<SideButtonShop>& f) {
    f.Base<SideButtonBase>();
    f("questMark", &SideButtonShop::_questMark);
}

void SideButtonShop::InitialInitialize(InitialParams params) {
    if (std::exchange(_wasInitialInitialized, true)) return;
    // The callback goes first: it may deselect buttons, and `OnSelect` then leaves this one
    // selected.
    _onClick = [this, onSectionChanged = std::move(params.OnSectionChanged)] {
        if (onSectionChanged) onSectionChanged();
        OnSelect();
    };
    // Kept as a function because the key is looked up now and again at each change of language.
    const auto setName = [this, key = std::move(params.NameText)] {
        _textMeshName->SetText(key.empty() ? key : PointerHelper::LoadLocale(key));
    };
    setName();
    LocaleManager::OnChangedLanguage().Subscribe(this, setName);
}

void SideButtonShop::Initialize(const Params& params) {
    SetNotification(params.NotificationsCount);
    _questMark->SetActive(params.IsActiveQuestMark);
}
