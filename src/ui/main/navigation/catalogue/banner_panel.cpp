/*
 * Runs the catalogue as a front page and at most one open sub-panel, held in `_subPanel`. A click
 * on a card or a call from outside picks the sub-panel by banner or offer type, and `OpenSubPanel`
 * swaps it in for the front page. Going back, a finished timer or a sold-out offer leads through
 * `Reinitialize`, which builds the front page again. Opening a sub-panel can end with the hub
 * closed or the front page back, so the code checks the state again after such calls.
 */
#include "ui/main/navigation/catalogue/banner_panel.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "monetisation/offer_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/main/navigation/catalogue/material_pack_panel.h"
#include "ui/main/navigation/catalogue/themed_material_panel.h"
#include "ui/main/navigation/catalogue/unit_offer_panel.h"
#include "ui/main/navigation/navigation_window.h"

namespace {
void ScrollToFirstCard(ScrollView& list) {
    // Stops the list first, so that a scroll still under way does not carry the content off again.
    list.Stop();
    list.Content()->SetAnchoredPosition({0, 0});
}
}  // namespace

void BannerPanel::Describe(Fields<BannerPanel>& f) {
    using B = BannerPanel;
    f.Base<NavigationPanel>();
    f("bannerList", &B::_scrollRect);
    f("banners", &B::_items);
    f("packsRow", &B::_packsRow);
    f("packList", &B::_smallBannerScrollRect);
    f("packs", &B::_smallBannerItems);
    f("backButton", &B::_backButton);
    f("timer", &B::_bannerTimer);
    f("unitOffers", &B::_unitOfferPanel);
    f("materialPacks", &B::_materialPackPanel);
    f("themedMaterials", &B::_themedMaterialPanel);
    f("atlas", &B::_bigBannerAtlasReference);
    f.Method("ShowBackButton", &B::ShowBackButton);
}

Routine BannerPanel::LoadDependency() {
    const Atlas* atlas = co_await AddressableManager::LoadAtlas(&_bigBannerAtlasReference, NavigationWindow::ArtKey);
    // Until the atlas is here, `_bigBannerAtlas` is null and the banner cards are filled without
    // pictures.
    _bigBannerAtlas = atlas;
    co_await _materialPackPanel->LoadDependency();
}

void BannerPanel::Initialize() {
    if (!SidePanelService::GetEnable(Section())) return Hub().CleanUp();
    ShowFrontPage();
    NavigationPanel::Initialize();
    // Opens the sub-panel at once when there is only one, but not while a sub-panel is opening: one that gives up
    // because it has nothing to show would be opened again and again.
    if (!HasChoice() && !_isOpeningSubPanel) OpenOnlyChoice();
}

void BannerPanel::Reinitialize() {
    // Timers and sub-panels call this later, when the hub may already be closed. The second check
    // is needed because `Initialize` itself closes the hub when the section is switched off or
    // nothing is on offer.
    if (!IsHubInUse()) return;
    Initialize();
    if (IsHubInUse()) NavigationPanel::Reinitialize();
}

void BannerPanel::Refresh() {
    if (!SidePanelService::GetEnable(Section())) return Hub().CleanUp();
    // Unlike `Initialize`, a refresh leaves an open sub-panel open and the lists where they are.
    if (_subPanel) {
        ShowBackButton();  // something else may be on offer by now
    } else {
        _bannerTimer->Initialize([this] { Reinitialize(); });
        ShowBanners();
        ShowPacks();
    }
    NavigationPanel::Refresh();
}

void BannerPanel::BackAction() {
    // Returns to the front page, or straight into the only sub-panel when there is no choice. The
    // badges are counted afterwards, since offers may have been seen or bought meanwhile.
    Reinitialize();
    if (auto* screen = WindowManager::Get<MainInterfaceWindow>()) screen->RecountNotification();
}

void BannerPanel::CleanUp() {
    _bannerTimer->CleanUp();
    CloseSubPanel();
    NavigationPanel::CleanUp();
}

// ---- the front page

/// Whether the catalogue's front page offers more than one choice. All packs of materials count as one, since they
/// share a sub-panel.
bool BannerPanel::HasChoice() {
    // The negation yields 0 or 1. One banner and five packs make 1 + 1 = 2, a choice; five packs
    // alone make 1, no choice.
    return OfferManager::Banners().GetCollection().size() + !OfferManager::Offers().GetMaterialOffers().empty() > 1;
}

void BannerPanel::ShowFrontPage() {
    // Closing a sub-panel does not bring the front page back; the lines below do that and hide the
    // currency dashboard again.
    CloseSubPanel();
    Hub().SetCurrencyDashboardActive(false);
    _rectTransform->GetObject().SetActive(true);
    _bannerTimer->Initialize([this] { Reinitialize(); });
    ShowBanners();
    ShowPacks();
    ScrollToFirstCard(*_scrollRect);
    ScrollToFirstCard(*_smallBannerScrollRect);
}

void BannerPanel::ShowBanners() {
    _items.ReturnAll();
    for (const BannerState* banner : OfferManager::Banners().GetCollection())
        _items.Take(banner->OriginData.Id)
            .Initialize(*banner, _bigBannerAtlas.Get(), [this, id = banner->OriginData.Id] {
                OpenPanelByBigBanner(id, 0);
                // The sub-panel may have given up while opening, so the button depends on
                // `_subPanel`. It appears here even if `HasChoice()` is false.
                _backButton->SetActive(bool(_subPanel));
            });
}

void BannerPanel::ShowPacks() {
    _smallBannerItems.ReturnAll();
    for (const OfferState* pack : OfferManager::Offers().GetSortedMaterialOffers())
        _smallBannerItems.Take(pack->OriginData.Id).Initialize(*pack, [this, id = pack->OriginData.Id] {
            OpenOfferPanelById(id);
        });
    // Hides the whole row, not just its cards, when there are no packs.
    _packsRow->SetActive(!_smallBannerItems.InUse().empty());
}

// ---- the sub-panels

void BannerPanel::OpenOnlyChoice() {
    // Runs only when `HasChoice()` is false, so there is at most one banner, and no packs beside
    // it. With neither, the pack panel opens, finds its list empty and closes the hub. A banner
    // without offers leaves the front page in place.
    const auto banners = OfferManager::Banners().GetCollection();
    if (banners.empty()) return OpenMaterialPackPanel();
    const auto offers = OfferManager::Offers().GetByBannerId(banners.front()->OriginData.Id);
    if (!offers.empty()) OpenOfferPanelById(offers.front()->OriginData.Id);
}

void BannerPanel::OpenOfferPanelById(int offerId) {
    using Type = OffersDataItem::Type;
    const OfferState* offer = OfferManager::Offers().GetById(offerId);
    if (!offer) return;
    const Type type = offer->OriginData.OfferType;
    if (type == Type::MaterialsPack) OpenMaterialPackPanel();
    // Only a unit offer passes its own id on, to be selected in the panel; 0 selects none in
    // particular.
    if (type == Type::Unit) OpenPanelByBigBanner(offer->BannerId(), offerId);
    if (type == Type::ThemedMaterial) OpenPanelByBigBanner(offer->BannerId(), 0);
}

void BannerPanel::OpenPanelByBigBanner(int bigBannerId, int offerId) {
    // The banner's offers decide the panel: any unit offer leads to the unit panel, otherwise the
    // themed one opens and `offerId` is not used.
    if (OfferManager::Offers().GetUnitOffersByBannerId(bigBannerId).empty()) {
        _themedMaterialPanel->BannerId = bigBannerId;
        _themedMaterialPanel->OnFinishTimer = [this] { Reinitialize(); };
        return OpenSubPanel(*_themedMaterialPanel);
    }
    // One panel serves all banners of its kind, so its banner, selection and callback are set anew
    // before each opening.
    _unitOfferPanel->BannerId = bigBannerId;
    _unitOfferPanel->SelectedOfferId = offerId;
    _unitOfferPanel->OnSoldOut = [this] { BackAction(); };
    OpenSubPanel(*_unitOfferPanel);
}

void BannerPanel::OpenMaterialPackPanel() {
    OpenSubPanel(*_materialPackPanel);
}

void BannerPanel::OpenSubPanel(NavigationPanel& panel) {
    CloseSubPanel();
    _rectTransform->GetObject().SetActive(false);
    Hub().SetCurrencyDashboardActive(true);
    // Set before `Open()`, so that a panel that gives up while opening can be closed through
    // `CloseSubPanel`, which resets the pointer. The check after `Open()` relies on this.
    _subPanel = &panel;
    _isOpeningSubPanel = true;
    panel.Open();
    _isOpeningSubPanel = false;
    // Null here means that the panel was closed during its own opening; the steps for an open
    // panel are then left out.
    if (!_subPanel) return;

    EventListener::OnDataUpdate(OpenPanelEventData(panel.GetObject()));
    EnableBackButton.Raise();
    Hub().RefreshButtons();  // the offers in the sub-panel are no longer new
}

void BannerPanel::CloseSubPanel() {
    _backButton->SetActive(false);
    // The pointer is cleared before `Close()`, so a call that comes back here during the closing
    // finds nothing left to close.
    if (const Ref<NavigationPanel> panel = std::exchange(_subPanel, nullptr)) panel->Close();
}

void BannerPanel::ShowBackButton() {
    _backButton->SetActive(HasChoice());
}
