/*
 * Sells products from a catalogue and books each payment in a file before the game hears of it. A
 * sale only writes the entry; the report comes from a search through the book for unconfirmed
 * entries, at start, on each return to the screen and on ticks. An entry is reported again on
 * later returns until the game confirms its transaction id. `Initialize` must run first, since it
 * subscribes to these occasions.
 */
#include "monetisation/simulated/simulated_app_store.h"

#include <algorithm>
#include <cmath>

#include "engine/app/application.h"
#include "engine/assets/data_file.h"
#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "engine/core/text/numbers.h"
#include "engine/device/device.h"
#include "monetisation/simulated/simulated_screens.h"

void SimulatedAppStore::Entry::Describe(Fields<Entry>& f) {
    f("Purchase", &Entry::Purchase);
    f("ReportFrom", &Entry::ReportFrom);
    f("IsConfirmed", &Entry::IsConfirmed);
}

// ---- its files

std::filesystem::path SimulatedAppStore::BookFile() {
    return Application::Get().Settings().Data / "simulated_app_store.json";
}

void SimulatedAppStore::OnCreate() {
    try {
        FromJson(Files::Get().Read("RuntimeModels/StoreCatalogue.json").value_or(""), _products);
        if (const auto book = DataFile::Read(BookFile())) FromJson(*book, _book);
    } catch (const JsonError& e) {
        Log::Error("the simulated app store cannot read its catalogue or its book: {}", e.what());
    }
}

void SimulatedAppStore::WriteBook() const {
    if (!DataFile::Replace(BookFile(), ToJson(_book))) Log::Error("the simulated app store cannot write its book");
}

// ---- reports

void SimulatedAppStore::Initialize() {
    // `std::exchange` marks the store as initialized and makes a second call do nothing. When the
    // mode is `Off`, the mark is not set.
    if (Mode == Behaviour::Off || std::exchange(_isInitialized, true)) return;
    Application::Get().Paused.Subscribe(this, [this](bool isPaused) {
        if (!isPaused) ReportUnconfirmed();
    });
    // Ticks look only for payments that fell due since the last look. One due at 1000.5 is found
    // by the look at 1001 after the one at 1000, and not by the next tick.
    Application::Get().Tick.Subscribe(this, [this] { ReportUnconfirmed(_lastLook); });
    ReportUnconfirmed();
}

// The default of -1 lets entries with a `ReportFrom` of 0 through, which are due at once. A tick
// passes a later time and so leaves them out.
void SimulatedAppStore::ReportUnconfirmed(double dueAfter) {
    _lastLook = Clock::Get().UnixTime();
    for (const Entry& entry : _book)
        if (!entry.IsConfirmed && entry.ReportFrom > dueAfter && entry.ReportFrom <= _lastLook)
            OnPaid.Raise(entry.Purchase);
}

void SimulatedAppStore::Confirm(const std::string& transactionId) {
    // The entry stays unconfirmed, so the payment is reported again at the next return to the
    // screen.
    if (Mode == Behaviour::Deaf) return;
    for (Entry& entry : _book)
        if (entry.Purchase.TransactionId == transactionId) entry.IsConfirmed = true;
    WriteBook();
}

std::optional<std::string> SimulatedAppStore::ReceiptOf(const IapProduct& product) const {
    // Searches from the end, so that the latest purchase of the product counts, confirmed or not.
    for (auto entry = _book.rbegin(); entry != _book.rend(); ++entry)
        if (entry->Purchase.Order.ProductId == product.Id) return entry->Purchase.TransactionId;
    return std::nullopt;
}

// ---- selling

const IapProduct* SimulatedAppStore::FindProduct(const std::string& id) const {
    const auto product = std::ranges::find(_products, id, &IapProduct::Id);
    return product == _products.end() ? nullptr : &*product;
}

LocalizedPrice SimulatedAppStore::PriceOf(const IapProduct& product) const {
    constexpr double Cents = 100;
    // A price of "4.99" at a rate of 0.9 gives 4.491, which is rounded to 4.49. A price that is no
    // number counts as 0.
    return {std::round(ParseNumber(product.Price).value_or(0) * Rate.Amount * Cents) / Cents, Rate.IsoCurrencyCode};
}

PurchaseRecord SimulatedAppStore::TakeMoney(const PurchaseOrder& order, double delay) {
    const IapProduct* product = FindProduct(order.ProductId);
    const double now = Clock::Get().UnixTime();
    // Gives out no transaction id twice, even to a save that comes from another installation or has outlived the book
    // of purchases: the game pays out nothing for an id that the save knows.
    std::string id = fmt::format("SIM.{}.{}.{}", Device::Get().Id(), std::int64_t(now), _book.size() + 1);
    // At time 1000 a delay of 30 sets `ReportFrom` to 1030, while no delay sets it to 0. A product
    // missing from the catalogue is booked at the bare rate.
    _book.push_back({{order, std::move(id), product ? PriceOf(*product) : Rate}, delay > 0 ? now + delay : 0});
    WriteBook();
    return _book.back().Purchase;
}

// Closing the sheet without agreeing books nothing, which is how `Sell` notices a cancelled
// purchase.
Routine SimulatedAppStore::Ask(PurchaseOrder order, IapProduct product) {
    SimulatedScreenParams sheet;
    sheet.Price = PriceOf(product).Text();
    sheet.OnAgreed = [this, order] { TakeMoney(order); };
    return SimulatedScreen::Present(&TypeOfComponent<AppStoreSheet>(), std::move(sheet));
}

/// Sells one order in the way that `Mode` says. A payment is reported when the game returns to the screen.
Routine SimulatedAppStore::Sell(PurchaseOrder order) {
    // Waits a frame, so that `Buy` has returned before the game hears of any outcome.
    co_await NextFrame();
    const IapProduct* product = FindProduct(order.ProductId);
    // An unknown product fails in every mode, so `product` is not null beyond the next check.
    const Behaviour mode = product ? Mode : Behaviour::Fail;
    if (mode == Behaviour::Fail || mode == Behaviour::Off) co_return OnFailed.Raise(order);

    if (mode == Behaviour::Ask)
        co_await Ask(order, *product);
    else if (mode != Behaviour::Cancel)
        TakeMoney(order, mode == Behaviour::Late ? Delay : 0);
    co_await NextFrame();
    SimulatedScreen::LeaveAndReturn();

    const auto entry = std::ranges::find(_book, order, [](const Entry& e) { return e.Purchase.Order; });
    // No entry for this order means that nobody paid, because of the `Cancel` mode or a declined
    // sheet.
    if (entry == _book.end()) co_return OnFailed.Raise(order);
    if (entry->ReportFrom > 0) OnDeferred.Raise(order);
    if (mode != Behaviour::Twice) co_return;
    // Copied, because the book may grow during the wait and leave `entry` dangling.
    const PurchaseRecord again = entry->Purchase;
    co_await RealSeconds(1);
    OnPaid.Raise(again);
}
