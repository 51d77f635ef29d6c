#include "monetisation/iap_manager.h"

#include <algorithm>
#include <utility>

#include "economy/account/user_manager.h"
#include "engine/app/application.h"
#include "engine/core/log.h"
#include "engine/core/text/numbers.h"
#include "engine/store/store.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/failures/exceptions.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/texts.h"
#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_goods.h"
#include "monetisation/platform.h"
#include "monetisation/store/purchase_validation_window.h"
#include "save/save_system.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/unix_time.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/toast_message.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/second_taps.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/errors/no_internet_window.h"
#include "ui/main/main_dashboard_panel.h"

bool IapSaveContainerUser::IsPaidOut(const std::string& transactionId) const {
    return std::ranges::count(_transactionIds, transactionId) > 0;
}

void IapSaveContainerUser::AddPaidOut(std::string transactionId) {
    _transactionIds.push_back(std::move(transactionId));
    SetDirty();
}

void IapSaveContainerUser::AddPutOff(const PurchaseOrder& order) {
    _putOff.push_back(order);
    SetDirty();
}

bool IapSaveContainerUser::RemovePutOff(const PurchaseOrder& order) {
    if (std::erase(_putOff, order) == 0) return false;
    SetDirty();
    return true;
}

void IapSaveContainerUser::Describe(Fields<IapSaveContainerUser>& f) {
    f("LastOfferId", &IapSaveContainerUser::_lastOfferId);
    f("TransactionIds", &IapSaveContainerUser::_transactionIds);
    f("PutOff", &IapSaveContainerUser::_putOff, OmitDefault);
    f("TownOfOlderOrders", &IapSaveContainerUser::_townOfOlderOrders, OmitDefault);
}

namespace {

constexpr int TicketsPerSecond = 1000;

/// How many seconds a payment that was put off counts as on its way: nobody tells the game when it is never made.
constexpr std::int64_t LongestWaitForPayment = 3 * UnixTime::TwentyFourHoursInSeconds;
/// How many seconds after a payment was put off the player cannot buy the same thing again; later attempts are on
/// purpose.
constexpr std::int64_t LongestDoubt = 3600;

std::int64_t SecondsSince(const PurchaseOrder& order) {
    return UnixTime::NowTime() - order.Ticket / TicketsPerSecond;
}

/// Runs a listener's function and logs its failure, which must not keep a purchase from being completed.
void DespiteFailure(const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& e) {
        Log::Error("a listener of a purchase failed: {}", e.what());
    }
}

void Answer(const PurchaseListener& listener, std::function<void()> PurchaseListener::*handler) {
    if (listener.Owner && listener.*handler) DespiteFailure(listener.*handler);
}

}  // namespace

Routine IapManager::Load(GameState state) {
    Initialize(this);
    _isAtHome = state != GameState::LoadFriendWorld;
    _saveNumber = SaveSystem::SaveNumber();
    if (_isAtHome && SaveContainer.TownOfOlderOrders() == WorldName::Undefined)
        SaveContainer.SetTownOfOlderOrders(SaveSystem::CurrentWorld());
    if (!_store) Connect();
    co_return;
}

void IapManager::Unload(GameState) {
    _isAtHome = false;
    _asked.reset();
    _listener = {};
    for (const auto& [id, record] : std::exchange(_toConfirm, {})) OnPaid(record);  // the next save may lack the goods
}

void IapManager::Connect() {
    _store = MonetisationPlatform::AppStore();
    if (!_store) return;
    _store->OnPaid.Subscribe(this, [this](const PurchaseRecord& record) { OnPaid(record); });
    _store->OnFailed.Subscribe(this, [this](const PurchaseOrder& order) { PurchaseFailedHandler(order); });
    _store->OnDeferred.Subscribe(this, [this](const PurchaseOrder& order) { PurchaseDeferredHandler(order); });
    Application::Get().FrameEnding.Subscribe(this, [this] { ConfirmWhatIsStored(); });
    _store->Initialize();
}

// ---- the catalogue

bool IapManager::IsInitialized() {
    return Instance() && Instance()->_store && Instance()->_store->IsInitialized();
}

const std::vector<IapProduct>& IapManager::ProductsList() {
    static const std::vector<IapProduct> none;
    return IsInitialized() ? Instance()->_store->Products() : none;
}

const IapProduct* IapManager::FindProduct(const std::string& productId) {
    const auto product = std::ranges::find(ProductsList(), productId, &IapProduct::Id);
    return product == ProductsList().end() ? nullptr : &*product;
}

std::string IapManager::GetPriceText(const std::string& iapProductKey, bool returnDollarsOnly) {
    if (iapProductKey == NoPrice) return "Price not Selected\nin Admin Panel";
    const IapProduct* product = FindProduct(iapProductKey);
    if (!product) return "Unavailable";
    const LocalizedPrice price = Instance()->_store->PriceOf(*product);
    return returnDollarsOnly ? product->Price + " " + price.IsoCurrencyCode : price.Text();
}

std::optional<IapManager::StatisticData> IapManager::GetStatisticData() {
    if (!Instance() || !Instance()->_currentProduct) return std::nullopt;
    const PurchaseRecord& record = *Instance()->_currentProduct;
    const IapProduct* product = FindProduct(record.Order.ProductId);  // null once it is not sold any more
    return StatisticData{.OrderId = product ? Instance()->_store->ReceiptOf(*product) : std::nullopt,
                         .TransactionId = record.TransactionId,
                         .Price = float(record.Price.Amount),
                         .PriceInUsd = product ? float(ParseNumber(product->Price).value_or(0)) : 0,
                         .IsoCurrencyCode = record.Price.IsoCurrencyCode};
}

// ---- asking

bool IapManager::PurchaseAction(const std::string& iapProductKey, int offerId, PurchaseListener listener) {
    if (IsPurchasing()) return false;
    const auto refuse = [&] { return Answer(listener, &PurchaseListener::OnNotPaid), false; };
    if (!SecondTaps::IsForRealMoney()) {
        Log::Error("{} is sold by a button whose price does not come from Checkout", iapProductKey);
        return refuse();
    }
    if (iapProductKey == NoPrice) {
        Log::Error("IAP Product Key (Price) not selected Price in Admin Panel.");
        return refuse();
    }
    CloudServicesManager::CrashReport.DoubleLog(
        fmt::format("In App Purchasing Is Initialized: {}", IsInitialized() ? "True" : "False"));
    if (!IsInitialized()) {
        ExceptionHandlerSystem::ErrorHandling(PurchaseValidationException());
        return refuse();
    }
    // Refuses an offer whose goods could not be paid out, before any money is asked for.
    if (!OfferManager::CanPayOut(offerId, iapProductKey)) return refuse();
    if (!OfferManager::IsForSale(offerId, iapProductKey)) {
        OfferManager::RefreshState(offerId);  // its page hears of it, and shows what is left
        return refuse();
    }
    const auto isInDoubt = [&](const PurchaseOrder& order) {
        return order.OfferId == offerId && order.ProductId == iapProductKey && SecondsSince(order) < LongestDoubt;
    };
    if (std::ranges::any_of(Instance()->SaveContainer.PutOff(), isInDoubt)) {
        ToastMessage::Show(PointerHelper::LoadLocale("purchase:onItsWay"));
        return refuse();
    }

    IapManager& self = *Instance();
    self._asked = PurchaseOrder{iapProductKey, offerId, UnixTime::NowTime() * TicketsPerSecond + ++self._orders,
                                SaveSystem::CurrentWorld(), OfferManager::GoodsOf(offerId, iapProductKey)};
    self._listener = std::move(listener);
    self.SaveContainer.SetLastOfferId(offerId);
    WindowManager::AddUnique<PurchaseValidationWindow>(WindowPriority::OverOtherWindows);
    Log::Info("On purchase action: {}", iapProductKey);
    self._routines.Start(self.Purchase(*self._asked));
    return IsPurchasing();
}

Routine IapManager::Purchase(PurchaseOrder order) {
    co_await _routines.Run(InternetReachabilityManager::Verification(true, true));
    if (_asked != order) co_return;  // a load has ended the purchase
    if (InternetReachabilityManager::IsOnline()) co_return _store->Buy(order);
    if (!TutorialManager::IsTutorialActive())
        WindowManager::AddUnique<NoInternetWindow>(WindowPriority::OverOtherWindows);
    Answer(EndWait(order), &PurchaseListener::OnNotPaid);
}

PurchaseListener IapManager::EndWait(const PurchaseOrder& order) {
    if (_asked && *_asked != order) return {};
    if (_isAtHome) SaveContainer.SetLastOfferId(0);
    _asked.reset();
    return std::exchange(_listener, {});
}

bool IapManager::IsOnItsWay(int offerId, const std::string& iapProductKey) {
    if (!Instance()) return false;
    const auto isIt = [&](const PurchaseOrder& order) {
        return order.OfferId == offerId && order.ProductId == iapProductKey;
    };
    return std::ranges::any_of(Instance()->_reports, [&](const Report& report) { return isIt(report.Record.Order); }) ||
           std::ranges::any_of(Instance()->SaveContainer.PutOff(), [&](const PurchaseOrder& order) {
               return isIt(order) && SecondsSince(order) < LongestWaitForPayment;
           });
}

void IapManager::PurchaseFailedHandler(const PurchaseOrder& order) {
    CloudServicesManager::CrashReport.DoubleLog("Purchase failed or discarded: " + order.ProductId);
    Answer(EndWait(order), &PurchaseListener::OnNotPaid);
    if (_isAtHome && SaveContainer.RemovePutOff(order)) OfferManager::RefreshState(order.OfferId);
}

void IapManager::PurchaseDeferredHandler(const PurchaseOrder& order) {
    EndWait(order);
    if (!_isAtHome) return;
    SaveContainer.AddPutOff(order);
    ToastMessage::Show(PointerHelper::LoadLocale("purchase:onItsWay"));
    OfferManager::RefreshState(order.OfferId);
}

// ---- paying out

int IapManager::OfferOf(const PurchaseOrder& order) const {
    if (!order.Goods.empty()) return order.OfferId;
    // A purchase that was made outside the game names no offer, so the offer of the purchase under way is tried.
    return OfferManager::FindPaidOffer(order.OfferId != 0 ? order.OfferId : SaveContainer.LastOfferId(),
                                       order.ProductId);
}

/// The town to which a purchase's goods belong, as each town has its own stock and buildings. Undefined for goods that
/// all towns share.
WorldName IapManager::TownOf(const PurchaseOrder& order) const {
    const bool isPromised = !order.Goods.empty();
    const OffersDataItem* offer = OfferManager::GetOfferDataById(OfferOf(order));
    if (isPromised ? OfferGoods::AreForAllTowns(order.Goods) : !offer || OfferGoods::AreForAllTowns(*offer))
        return WorldName::Undefined;
    if (offer && offer->StartParams.Worlds.size() == 1) return offer->StartParams.Worlds.front();
    if (order.Town != WorldName::Undefined || order.OfferId == 0) return order.Town;
    return SaveContainer.TownOfOlderOrders();
}

bool IapManager::CanHaveGoods(const Report& report) const {
    // A purchase that is paid out already only has to be confirmed, in whatever town the player is: no app store waits
    // for their return.
    const bool isForHere = report.Town == WorldName::Undefined || report.Town == SaveSystem::CurrentWorld() ||
                           SaveContainer.IsPaidOut(report.Record.TransactionId);
    // Lets the goods wait until the main tutorial is complete: before, each start of the game begins the city anew, and
    // would lose them.
    return _isAtHome && TutorialManager::IsMainTutorialComplete() && isForHere;
}

void IapManager::OnPaid(const PurchaseRecord& record) {
    const Report report{record, TownOf(record.Order)};
    if (!CanHaveGoods(report)) EndWait(record.Order);  // or the wait window would bar the way to the goods' town
    const auto isKnown = [&](const Report& other) { return other.Record.TransactionId == record.TransactionId; };
    if (std::ranges::none_of(_reports, isKnown)) _reports.push_back(report);
    if (!_payingOut.IsRunning()) _payingOut = _routines.Start(PayOutReports());
}

Routine IapManager::PayOutReports() {
    const auto isDue = [this](const Report& report) { return CanHaveGoods(report); };
    const auto isOneDue = [&] {
        return PlayState::IsWorldLoaded() && HoldsPresentSave() && std::ranges::any_of(_reports, isDue);
    };
    while (!_reports.empty()) {
        co_await NextFrame();
        co_await Until(isOneDue);
        const auto due = std::ranges::find_if(_reports, isDue);
        const PurchaseRecord record = std::move(due->Record);
        _reports.erase(due);
        PurchaseCompletedHandler(record);
    }
}

void IapManager::PurchaseCompletedHandler(const PurchaseRecord& record) {
    const bool hasGoods = SaveContainer.IsPaidOut(record.TransactionId) || PayOut(record);
    if (hasGoods) _toConfirm[record.TransactionId] = record;
    const PurchaseListener listener = EndWait(record.Order);
    if (!hasGoods) return;
    Answer(listener, &PurchaseListener::OnPurchaseComplete);
    // Refreshes the counters for the goods of a late payment. Other goods first fly there from the page that sold them.
    if (auto* dashboard = UISystem::MainDashboardPanel(); dashboard && !listener.Owner) dashboard->Refresh();
}

bool IapManager::PayOut(const PurchaseRecord& record) {
    const std::string& productId = record.Order.ProductId;
    const int offerId = OfferOf(record.Order);
    if (record.Order.Goods.empty() && !OfferManager::CanPayOut(offerId, productId)) return false;

    SaveContainer.AddPaidOut(record.TransactionId);
    SaveContainer.RemovePutOff(record.Order);
    _currentProduct = record;
    DespiteFailure([&] { OfferManager::OnPurchaseComplete(offerId, productId, record.Order.Goods); });
    _currentProduct.reset();
    UserManager::SetPaying(true);
    DespiteFailure(OfferManager::CloseUnfitOffers);
    EntryPoint::ForceSyncToServer();  // or the player's other device would begin without what they have paid for
    return true;
}

/// Confirms purchases whose goods are stored on the device and on the server. Runs at the end of a frame, when all
/// changes that belong together are made.
void IapManager::ConfirmWhatIsStored() {
    if (_toConfirm.empty() || !HoldsPresentSave()) return;
    SaveSystem::WriteQueued();
    const bool isOnServer = !SaveSystem::IsChanged(SaveContainer.GetSaveKey()) &&
                            !RequestSavedDataManager::IsNeedSendSaveAfterOnWorldLoaded();
    if (!isOnServer || !Store::Get().Flush()) return;
    for (const auto& [id, record] : std::exchange(_toConfirm, {})) _store->Confirm(id);
}
