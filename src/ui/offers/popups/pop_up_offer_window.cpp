#include "ui/offers/popups/pop_up_offer_window.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/scene/template.h"
#include "monetisation/offer_manager.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/offers/popups/pop_up_panel_base.h"

namespace {

PopUpPrefabType FirstPaymentToPrefabType(FirstPayment::FirstPaymentViewType view) {
    return view == FirstPayment::FirstPaymentViewType::FoodCoinBucksOffer
               ? PopUpPrefabType::FoodCoinBucksOffer
               : PopUpPrefabType::PopUpOfferPanel_FirstPayment;
}

}  // namespace

std::vector<PopUpOfferWindow::WantedPage> PopUpOfferWindow::WantedPages(int requestedId) {
    using Type = OffersDataItem::Type;
    OffersService::List offers = OfferManager::Offers().GetOffersMainUiBubblePanel();
    // Adds the requested offer to the list, which holds only offers with an icon on the main screen: an offer that
    // opens by itself has none.
    OfferState* requested = OfferManager::Offers().GetById(requestedId);
    if (requested && requested->OriginData.OfferType == Type::PopUp && requested->State() == IntervalState::Current &&
        std::ranges::count(offers, requested) == 0)
        offers.push_back(requested);

    std::vector<WantedPage> pages;
    for (OfferState* offer : offers)
        if (const OffersDataItem& row = offer->OriginData;
            row.OfferType == Type::FirstPayment && !offer->IsSoldByLimit())
            pages.push_back({FirstPaymentToPrefabType(row.FirstPayment.ViewType), row.Id, offer});
    if (const PiggyBankState* pig = OfferManager::PiggyBank().CurrentPiggyBank())
        pages.push_back({PopUpPrefabType::PiggyBank, pig->OriginData.Id});
    if (const Ref<BankState> sale = OfferManager::Bank().Sales().Bucks) {
        const bool isBlack = sale->OriginData.BankOfferData.PrefabType == BankSalePopupPanelType::BlackFriday;
        pages.push_back(
            {isBlack ? PopUpPrefabType::BankSaleBlackFriday : PopUpPrefabType::BankSale, sale->OriginData.Id});
    }
    for (OfferState* offer : offers)
        if (const OffersDataItem& row = offer->OriginData; row.OfferType == Type::PopUp)
            pages.push_back({row.PopUpOfferData.PrefabType, row.Id, offer});
    return pages;
}

Routine PopUpOfferWindow::LoadDependency(Ref<Params> params) {
    DestroyPages();  // the window may have been hidden instead of closed
    for (std::size_t i = 0; i < _atlasReferences.size(); ++i)
        co_await AddressableManager::LoadAtlas(&_atlasReferences[i], AssetKey());
    const std::vector<WantedPage> pages = WantedPages(params ? params->OfferId : 0);
    for (const WantedPage& page : pages) co_await LoadPanel(page);
}

Routine PopUpOfferWindow::LoadPanel(WantedPage page) {
    const auto prefab = std::ranges::find(_popUpPanelPrefabs, page.Kind, &PanelPrefab::Kind);
    if (prefab == _popUpPanelPrefabs.end()) co_return;
    const Ref<PopUpPanelBase> panel = Templates::Get().Create<PopUpPanelBase>(prefab->Template, _panelParent.Get());
    if (!panel) co_return;
    _panelInstants.push_back(panel);  // before anything can fail, so that the page is destroyed when the window closes
    panel->GetObject().Name = fmt::format("offer{}", page.OfferId);
    panel->PrefabType = page.Kind;
    panel->OfferState = page.State;
    co_await panel->LoadDependency();
    if (panel) panel->Initialize(page.OfferId);
}

void PopUpOfferWindow::InitialInitialize() {
    _scrollWithDots->InitialInitialize();
}

void PopUpOfferWindow::Initialize(Params* params) {
    if (_panelInstants.empty()) return CleanUp();
    _blur->SetAlpha(1);
    ShowPages(params ? std::optional(params->OfferId) : std::nullopt);
    ShowsWorld(*this, {Shown::Offers}, [this] { Refresh(); });
}

void PopUpOfferWindow::ShowPages(std::optional<int> offerId) {
    HorisontalScrollWithDots::Params pages;
    int first = offerId ? -1 : 0;  // -1 stands for the carousel's last page
    for (const auto& panel : _panelInstants) {
        if (first < 0 && panel->PopUpId == offerId) first = int(pages.List.size());
        pages.List.emplace_back(panel.Get());
    }
    _scrollWithDots->Initialize(std::move(pages), 0);
    _scrollWithDots->SelectElement(first, true);
}

PopUpPanelBase* PopUpOfferWindow::PageInView() const {
    const auto shown = std::size_t(_scrollWithDots->CurrentIndex());
    return shown < _panelInstants.size() ? _panelInstants[shown].Get() : nullptr;
}

void PopUpOfferWindow::Show() {
    if (PopUpPanelBase* page = PageInView()) page->InitializeDashboard();
}

/// Takes out the pages of offers that are over or sold. The window closes if such a page is in view.
void PopUpOfferWindow::Refresh() {
    const PopUpPanelBase* inView = PageInView();
    if (!inView) return;  // the pages are being loaded
    if (inView->HasEnded()) return CleanUp();
    const auto hasEnded = [](const auto& panel) { return panel->HasEnded(); };
    const auto ended = std::ranges::stable_partition(_panelInstants, std::not_fn(hasEnded));
    if (ended.empty()) return;
    std::ranges::for_each(ended, DestroyPage);
    _panelInstants.erase(ended.begin(), ended.end());
    ShowPages(inView->PopUpId);
}

/// Destroys the pages only when the window has closed, so that a page stays in view while the window fades.
void PopUpOfferWindow::OnClosed() {
    DestroyPages();
}

void PopUpOfferWindow::DestroyPages() {
    std::ranges::for_each(std::exchange(_panelInstants, {}), DestroyPage);
}

void PopUpOfferWindow::DestroyPage(const Ref<PopUpPanelBase>& page) {
    page->CleanUp();
    page->GetObject().SetActive(false);
    page->GetObject().Destroy();
}

void PopUpOfferWindow::PanelPrefab::Describe(Fields<PanelPrefab>& f) {
    f("kind", &PanelPrefab::Kind, ByName);
    f("template", &PanelPrefab::Template);
}

void PopUpOfferWindow::Describe(Fields<PopUpOfferWindow>& f) {
    using W = PopUpOfferWindow;
    f.Base<IWindow>();
    f("pages", &W::_popUpPanelPrefabs);
    f("atlases", &W::_atlasReferences);
    f("panelParent", &W::_panelParent);
    f("carousel", &W::_scrollWithDots);
    f("blur", &W::_blur);
}
