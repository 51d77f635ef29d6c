#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/fields.h"
#include "gamedata/world_name.h"

/// Something that is sold for money. Offers name its `Id` as their price key.
struct IapProduct {
    enum class ProductType { Consumable, NonConsumable, Subscription };
    std::string Name, Id;
    ProductType Type = ProductType::Consumable;
    std::string Price;  // in US dollars, with a point
    static void Describe(auto& f) {
        f("Name", &IapProduct::Name);
        f("Id", &IapProduct::Id);
        f("Type", &IapProduct::Type);
        f("Price", &IapProduct::Price);
    }
};

/// A price in real money, in the currency of the player's country.
struct LocalizedPrice {
    double Amount = 0;
    std::string IsoCurrencyCode;
    /// The price as a text, such as "4.99 EUR".
    std::string Text() const;
    static void Describe(auto& f) {
        f("Amount", &LocalizedPrice::Amount);
        f("IsoCurrencyCode", &LocalizedPrice::IsoCurrencyCode);
    }
};

/// Goods that were ordered: an amount of a material, or a building of a certain level.
struct OrderedGoods {
    int Sid = 0, Count = 0, Level = 0;
    friend bool operator==(const OrderedGoods&, const OrderedGoods&) = default;
    static void Describe(auto& f) {
        f("Sid", &OrderedGoods::Sid);
        f("Count", &OrderedGoods::Count);
        f("Level", &OrderedGoods::Level, OmitDefault);
    }
};

/// An order for the app store, which comes back in every report of its payment, however late.
struct PurchaseOrder {
    std::string ProductId;
    int OfferId = 0;
    std::int64_t Ticket = 0;                // tells two orders of the same thing apart
    WorldName Town = WorldName::Undefined;  // where it was bought; orders of older releases do not say so
    std::vector<OrderedGoods> Goods = {};   // as promised, whatever becomes of the offer; older releases name none
    friend bool operator==(const PurchaseOrder&, const PurchaseOrder&) = default;
    static void Describe(auto& f) {
        f("ProductId", &PurchaseOrder::ProductId);
        f("OfferId", &PurchaseOrder::OfferId);
        f("Ticket", &PurchaseOrder::Ticket);
        f("Town", &PurchaseOrder::Town, OmitDefault);
        f("Goods", &PurchaseOrder::Goods, OmitDefault);
    }
};

/// An order for which the app store has taken the money.
struct PurchaseRecord {
    PurchaseOrder Order;
    std::string TransactionId;
    LocalizedPrice Price;
    static void Describe(auto& f) {
        f("Order", &PurchaseRecord::Order);
        f("TransactionId", &PurchaseRecord::TransactionId);
        f("Price", &PurchaseRecord::Price);
    }
};

/// The platform's app store, as `IapManager` needs it.
class IAppStore {
public:
    virtual ~IAppStore() = default;

    /// Raised for a paid purchase, at any time, and again and again until the purchase is confirmed.
    Event<const PurchaseRecord&> OnPaid;
    /// Raised when a purchase has failed or was cancelled, and no money was taken.
    Event<const PurchaseOrder&> OnFailed;
    /// Raised when the payment for a purchase is put off; it may be reported as paid later.
    Event<const PurchaseOrder&> OnDeferred;

    virtual void Initialize() = 0;
    virtual bool IsInitialized() const = 0;
    virtual const std::vector<IapProduct>& Products() const = 0;
    virtual LocalizedPrice PriceOf(const IapProduct& product) const = 0;
    /// Asks the player to pay for an order. `OnPaid`, `OnFailed` or `OnDeferred` tells the outcome.
    virtual void Buy(const PurchaseOrder& order) = 0;
    /// Tells the app store that the player has the goods of a purchase.
    virtual void Confirm(const std::string& transactionId) = 0;
    /// The id of the last transaction that bought the product.
    virtual std::optional<std::string> ReceiptOf(const IapProduct& product) const = 0;
};

namespace AppStoreToAndroidStoreConverter {
enum class AppStore { NotSpecified, GooglePlay, AmazonAppStore };
enum class AndroidStore { GooglePlay, AmazonAppStore };
/// Converts an app store to the Android store of the same name. Throws `std::out_of_range` when there is none.
AndroidStore ToAndroidStore(AppStore appStore);
}  // namespace AppStoreToAndroidStoreConverter
