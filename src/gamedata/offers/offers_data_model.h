/*
 * Describes each offer as one OffersDataItem that has room for every offer type, with a tag that
 * says which part counts. The static Describe methods link it to the data: they hand f a text key,
 * a member pointer and, where needed, flags that say what a number or text names. An offer adds
 * the interval fields of its base, and its parts bring tables of their own. OffersDataModel then
 * gives out two separate lists, offers and banners. Several keys differ from the member names, so
 * a member can be renamed freely, while a changed key no longer matches the data.
 */
#pragma once
#include "gamedata/common/character_item.h"
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

// The game's offers. Each fills only the part for its type. Price keys name products of the app store.

struct OfferMaterialPackData {
    // The values count up from 0, Blue being 0 and Orange 1, so a new colour belongs at the end,
    // where it leaves the other numbers alone.
    enum class BackMaterialType { Blue, Orange };
    int Order = 0;
    std::string MainView, BonusView;
    BackMaterialType BackType = BackMaterialType::Blue;
    bool IsNeedTimer = false;
    std::string PlatformPriceKey;
    bool Discount = false, IsOneTime = false;
    std::vector<ScriptableIntInt> Materials;
    static void Describe(auto& f) {
        using O = OfferMaterialPackData;
        // MayBeNegative lets an Order such as -1 through, which would otherwise count as a mistake
        // in the data.
        f("Order", &O::Order, MayBeNegative);
        f("MainView", &O::MainView, NamesPicture);
        f("BonusView", &O::BonusView, NamesPicture);
        f("BackType", &O::BackType);
        f("IsNeedTimer", &O::IsNeedTimer);
        f("PlatformPriceKey", &O::PlatformPriceKey, NamesProduct);
        f("Discount", &O::Discount);
        f("IsOneTime", &O::IsOneTime);
        f("Materials", &O::Materials, RowsOrObject);
    }
};

struct OfferUnitData {
    enum class BackDataType { Blue, Orange, Purple };
    enum class SignDataType { None, Discount50 };
    int Order = 0, BigBannerId = 0, UnitSid = 0;
    BackDataType BackType = BackDataType::Blue;
    SignDataType SignType = SignDataType::None;
    bool IsOneTime = false;
    std::string PlatformPriceKey;
    bool IsMaxLevel = false;
    static void Describe(auto& f) {
        using O = OfferUnitData;
        f("Order", &O::Order, MayBeNegative);
        // Unlike UnitSid, this number carries no flag that says what it names.
        f("BigBannerId", &O::BigBannerId);
        f("UnitSid", &O::UnitSid, NamesThing);
        f("BackType", &O::BackType);
        f("SignType", &O::SignType);
        f("IsOneTime", &O::IsOneTime);
        f("PlatformPriceKey", &O::PlatformPriceKey, NamesProduct);
        f("IsMaxLevel", &O::IsMaxLevel);
    }
};

/// One pack of an offer that sells a material of the season in several sizes.
struct ThemedMaterialItemData {
    enum class BannerPackType { Small, Medium, Large };
    int Amount = 0;
    BannerPackType BannerPack = BannerPackType::Small;
    // The pack holds no price itself, only the keys of two store products, one for the old price
    // and one for the new.
    std::string Title, OldPlatformPriceKey, NewPlatformPriceKey;
    static void Describe(auto& f) {
        using I = ThemedMaterialItemData;
        f("Amount", &I::Amount);
        f("BannerPack", &I::BannerPack);
        f("Title", &I::Title);
        f("OldPlatformPriceKey", &I::OldPlatformPriceKey, NamesProduct);
        f("NewPlatformPriceKey", &I::NewPlatformPriceKey, NamesProduct);
    }
};
struct OfferThemedMaterialData {
    int MaterialSid = 0, BigBannerId = 0;
    std::vector<ThemedMaterialItemData> Items;
    static void Describe(auto& f) {
        using O = OfferThemedMaterialData;
        f("msid", &O::MaterialSid, NamesThing);
        f("BigBannerId", &O::BigBannerId);
        f("Items", &O::Items);
    }
};

/// One pack of an offer that lowers prices in the bank, the shop for currencies.
struct BankOfferItemData {
    int Amount = 0;
    std::string Title, PlatformPriceKey, View;
    int Discount = 0;
    static void Describe(auto& f) {
        using I = BankOfferItemData;
        f("Amount", &I::Amount);
        f("Title", &I::Title);
        f("PlatformPriceKey", &I::PlatformPriceKey, NamesProduct);
        f("View", &I::View, NamesPicture);
        f("Discount", &I::Discount);
    }
};
enum class BankSalePopupPanelType { Default, BlackFriday };
struct BankOfferData {
    int MaterialSid = 0;  // the currency on sale
    bool IsPermanent = false;
    BankSalePopupPanelType PrefabType = BankSalePopupPanelType::Default;
    std::vector<BankOfferItemData> Items;
    static void Describe(auto& f) {
        using O = BankOfferData;
        // The key msid gives a single sid here and in the themed offer. The pop-up offer's mSid
        // and the first payment's MSid, which differ from it only in case, give lists of pairs.
        f("msid", &O::MaterialSid, NamesThing);
        f("permanent", &O::IsPermanent);
        f("prefab", &O::PrefabType);
        f("Items", &O::Items);
    }
};

/// The layouts of pop-up offers.
enum class PopUpPrefabType {
    // Only the first value is written out and the rest count up from it: PiggyBank is -5,
    // QX_9th_house_on_tree -1, Default 0, the layouts V1 to V12 are 1 to 12, OfferSaleBooker is 13
    // and ProductionBuildingPopUp 14. An entry put in the middle shifts all that follow; one added
    // above Default would move Default away from 0. A new layout fits at the end, or at the top if
    // the start is lowered to -7.
    FoodCoinBucksOffer = -6,
    PiggyBank,
    BankSaleBlackFriday,
    BankSale,
    PopUpOfferPanel_FirstPayment,
    QX_9th_house_on_tree,
    Default,
    PopUpOfferPanel_V1_FirstPurchaseCoinsFoodBucks,
    PopUpOfferPanel_V2_BunchOFCoinsBucksBalloon,
    PopUpOfferPanel_V3_BucksBigSale,
    PopUpOfferPanel_V4_BucksWithSuitcase,
    PopUpOfferPanel_V5_UnitBlur,
    PopUpOfferPanel_V6_UnitWithoutBlur,
    PopUpOfferPanel_V7_ScreenshotWithBlur,
    PopUpOfferPanel_V8_BSWithBlur,
    PopUpOfferPanel_V9_BSCardWide,
    PopUpOfferPanel_V10_BSHighBuild,
    PopUpOfferPanel_V11_BSFarmWide,
    PopUpOfferPanel_V12_BSWithBox,
    OfferSaleBooker,
    ProductionBuildingPopUp
};
// The parameter only selects the overload by its type; its value is not used, which is why it has
// no name.
inline auto Names(PopUpPrefabType) {
    using enum PopUpPrefabType;
// NAMED(BankSale) gives the pair of the text BankSale and the value BankSale, so the two cannot
// drift apart. Renaming an enumerator therefore renames its text as well.
#define NAMED(value) \
    { #value, value }
    // The list runs from Default up to the last value and then from -1 down to -6. It is kept by
    // hand: a new enumerator compiles without an entry here, but then has no name.
    return EnumNames<PopUpPrefabType>{NAMED(Default),
                                      NAMED(PopUpOfferPanel_V1_FirstPurchaseCoinsFoodBucks),
                                      NAMED(PopUpOfferPanel_V2_BunchOFCoinsBucksBalloon),
                                      NAMED(PopUpOfferPanel_V3_BucksBigSale),
                                      NAMED(PopUpOfferPanel_V4_BucksWithSuitcase),
                                      NAMED(PopUpOfferPanel_V5_UnitBlur),
                                      NAMED(PopUpOfferPanel_V6_UnitWithoutBlur),
                                      NAMED(PopUpOfferPanel_V7_ScreenshotWithBlur),
                                      NAMED(PopUpOfferPanel_V8_BSWithBlur),
                                      NAMED(PopUpOfferPanel_V9_BSCardWide),
                                      NAMED(PopUpOfferPanel_V10_BSHighBuild),
                                      NAMED(PopUpOfferPanel_V11_BSFarmWide),
                                      NAMED(PopUpOfferPanel_V12_BSWithBox),
                                      NAMED(OfferSaleBooker),
                                      NAMED(ProductionBuildingPopUp),
                                      NAMED(QX_9th_house_on_tree),
                                      NAMED(PopUpOfferPanel_FirstPayment),
                                      NAMED(BankSale),
                                      NAMED(BankSaleBlackFriday),
                                      NAMED(PiggyBank),
                                      NAMED(FoodCoinBucksOffer)};
#undef NAMED
}

/// An offer whose window opens by itself.
struct PopUpOfferData {
    enum class PopUpUnitSaleDescription { Sale, Workers, Income };
    bool IsOneTime = false;
    PopUpPrefabType PrefabType = PopUpPrefabType::Default;
    std::string PlatformPriceKey;
    std::string OldPlatformPriceKey = "-1";  // the old price, crossed out beside the new one; "-1": none
    bool IsMaxLevel = false;
    std::string BsOffer;  // a large picture
    std::vector<ScriptableIntInt> Rewards;
    // Text here, whereas Discount is a bool in the material pack and a whole number in the items
    // of the bank and of the first payment, so code for one part does not carry over to another.
    std::string Discount;
    PopUpUnitSaleDescription UnitSaleDescription = PopUpUnitSaleDescription::Sale;

    // Compares with the exact text -1, which is also the member's default. An offer whose old
    // price is never set thus gives false, and one with a product key gives true; any other marker
    // for no price would be taken for a key.
    bool IsNeedOldPrice() const { return OldPlatformPriceKey != "-1"; }
    static void Describe(auto& f) {
        using O = PopUpOfferData;
        f("oneTimePurchase", &O::IsOneTime);
        f("prefab", &O::PrefabType);
        // This key starts with a small letter here and in the piggy bank, but with a capital in
        // the material pack, unit, bank and first payment parts.
        f("platformPriceKey", &O::PlatformPriceKey, NamesProduct);
        f("oldPlatformPriceKey", &O::OldPlatformPriceKey, NamesProduct);
        f("isMaxLevel", &O::IsMaxLevel);
        f("BsOffer", &O::BsOffer, NamesPicture);
        f("mSid", &O::Rewards, RowsOrObject);
        f("Discount", &O::Discount);
        f("UnitSaleDescription", &O::UnitSaleDescription);
    }
};

/// One item of the offer for players who have never paid.
struct FirstPaymentItemData {
    std::vector<ScriptableIntInt> MSid;
    int BucksCount = 0;
    int Discount = 0;  // percent
    std::string PlatformPriceKey;
    static void Describe(auto& f) {
        using I = FirstPaymentItemData;
        f("MSid", &I::MSid);
        f("BucksCount", &I::BucksCount);
        f("Discount", &I::Discount);
        f("PlatformPriceKey", &I::PlatformPriceKey, NamesProduct);
    }
};
struct FirstPayment {
    // FoodCoinBucksOffer is 2 here but -6 in PopUpPrefabType. Both enums are scoped, so the names
    // do not clash, yet the numbers must not be carried from one to the other.
    enum class FirstPaymentViewType { Blue, Yellow, FoodCoinBucksOffer };
    FirstPaymentViewType ViewType = FirstPaymentViewType::Blue;
    CharachterItem Personage;
    std::vector<FirstPaymentItemData> FirstPaymentItem;
    static void Describe(auto& f) {
        using P = FirstPayment;
        f("ViewType", &P::ViewType);
        f("Personage", &P::Personage);
        f("FirstPaymentItem", &P::FirstPaymentItem);
    }
};

/// The piggy bank: it fills with bucks while the player plays, who can then buy them all at once.
struct PiggyBankOfferData {
    struct BucksReward {
        struct Range {
            int First = 0, Second = 0;
            static void Describe(auto& f) {
                f("First", &Range::First);
                f("Second", &Range::Second);
            }
        };
        int OrderPrice = 0;
        // A single pair of numbers under the keys First and Second, not a list of sids and amounts
        // like the Rewards of a pop-up offer.
        Range Reward;
        static void Describe(auto& f) {
            f("OrderPrice", &BucksReward::OrderPrice);
            f("Reward", &BucksReward::Reward);
        }
    };
    int StartInterval = 0;
    std::string PlatformPriceKey;
    BucksReward Bucks;
    static void Describe(auto& f) {
        using P = PiggyBankOfferData;
        f("StartInterval", &P::StartInterval);
        f("platformPriceKey", &P::PlatformPriceKey, NamesProduct);
        f("Bucks", &P::Bucks);
    }
};

/// How an offer's bubble looks on the main screen.
struct OfferMainUiBubble {
    enum class ColorType { Red, Purple, Pink, Green, Yellow, Blue };
    enum class TextType { Timer, TextSale, TextNew, Stars5 };
    ColorType Color = ColorType::Blue;
    TextType Text = TextType::TextNew;
    bool IsGlowOnActive = false;
    std::string OverrideIconOnMainUI;  // sprite
    static void Describe(auto& f) {
        using B = OfferMainUiBubble;
        f("Color", &B::Color);
        f("Text", &B::Text);
        f("IsGlowOnActive", &B::IsGlowOnActive);
        f("iconOverrideOnMainUI", &B::OverrideIconOnMainUI, NamesPicture);
    }
};

/// A group of players in an A/B test.
struct AbTest {
    int Id = 0;
    std::string GroupName;
    // Compares both members, so two groups of one test differ: Id 1 with group A is not equal to
    // Id 1 with group B.
    friend bool operator==(const AbTest&, const AbTest&) = default;
    static void Describe(auto& f) {
        f("Id", &AbTest::Id);
        f("GroupName", &AbTest::GroupName);
    }
};

// Tells which part of an OffersDataItem to read. A new type needs an entry in Names below, a
// member for its part in OffersDataItem and a line for that member in Describe.
enum class OfferType { MaterialsPack, Unit, ThemedMaterial, Bank, PopUp, FirstPayment, PiggyBank };
inline auto Names(OfferType) {
    using enum OfferType;
    return EnumNames<OfferType>{{"MaterialsPack", MaterialsPack},
                                {"Unit", Unit},
                                {"ThemedMaterial", ThemedMaterial},
                                {"Bank", Bank},
                                {"PopUp", PopUp},
                                {"FirstPayment", FirstPayment},
                                {"PiggyBank", PiggyBank}};
}

// The seven parts are plain members, so each offer holds all of them, and those that nothing fills
// keep their defaults. A part cannot be told to be unused by looking at it, so OfferType has to
// decide: for Bank, only BankOfferData counts. The part types are written with a leading ::
// because each member has the name of its type, and Type is an alias since the member OfferType
// hides the enum.
struct OffersDataItem : IntervalDrivenData {
    using Type = ::OfferType;
    enum class ForDonaterType { All, No, Yes };

    Type OfferType = Type::MaterialsPack;
    ForDonaterType ForDonater = ForDonaterType::All;
    ::OfferMaterialPackData OfferMaterialPackData;
    ::OfferUnitData OfferUnitData;
    ::OfferThemedMaterialData OfferThemedMaterialData;
    ::BankOfferData BankOfferData;
    ::PopUpOfferData PopUpOfferData;
    ::FirstPayment FirstPayment;
    ::PiggyBankOfferData PiggyBankOfferData;
    // A plain member such as OfferMainUiBubble or AbTest cannot be absent, so a bool beside it
    // says whether it is meant.
    bool IsNeedMainUiOfferBubble = false;
    ::OfferMainUiBubble OfferMainUiBubble;
    bool IsAbTest = false;
    ::AbTest AbTest;
    bool IsNeedPushNotification = false;
    std::string PushAlertReminderText, PushAlertHeaderText;

    /// Whether the offer is for this player: some are only for those who have paid before, others only for those who
    /// have not.
    bool IsDonaterValid(bool isPaying) const {
        // With No, a paying player gives false and one who has never paid gives true; Yes is the
        // reverse, and All ignores the argument.
        switch (ForDonater) {
            case ForDonaterType::All:
                return true;
            case ForDonaterType::No:
                return !isPaying;
            case ForDonaterType::Yes:
                return isPaying;
        }
        // Reached only if ForDonater holds a number outside its three enumerators; such an offer
        // is for nobody.
        return false;
    }
    static void Describe(auto& f) {
        using O = OffersDataItem;
        // Passes on the fields of IntervalDrivenData, which the lines below do not repeat; without
        // this call f would not see them. The word template is required because the type of f is
        // itself a template parameter.
        f.template Base<IntervalDrivenData>();
        f("OfferType", &O::OfferType);
        f("ForDonater", &O::ForDonater);
        f("materialsPack", &O::OfferMaterialPackData);
        f("unit", &O::OfferUnitData);
        f("themedMaterial", &O::OfferThemedMaterialData);
        f("bank", &O::BankOfferData);
        f("popup", &O::PopUpOfferData);
        f("FirstPayment", &O::FirstPayment);
        // The key shares no word with the member: OnActionPanel decides whether the offer has a
        // bubble on the main screen.
        f("OnActionPanel", &O::IsNeedMainUiOfferBubble);
        f("OfferMainUiBubble", &O::OfferMainUiBubble);
        f("Piggy", &O::PiggyBankOfferData);
        f("IsAbTest", &O::IsAbTest);
        f("AbTest", &O::AbTest);
        f("IsNeedPushNotification", &O::IsNeedPushNotification);
        f("PushAlertReminderText", &O::PushAlertReminderText);
        f("PushAlertHeaderText", &O::PushAlertHeaderText);
    }
};

// A banner has an interval of its own, from the same base as an offer, so its times are set apart
// from those of any offer.
struct BigBannerDataItem : IntervalDrivenData {
    std::string Title, View;
    bool IsNeedTimer = false;
    static void Describe(auto& f) {
        using B = BigBannerDataItem;
        f.template Base<IntervalDrivenData>();
        f("Title", &B::Title);
        f("View", &B::View, NamesPicture);
        f("IsNeedTimer", &B::IsNeedTimer);
    }
};

struct OffersData {
    std::vector<OffersDataItem> OfferData;
    std::vector<BigBannerDataItem> BigBannerData;
    static void Describe(auto& f) {
        f("offers", &OffersData::OfferData);
        f("banners", &OffersData::BigBannerData);
    }
};
// The item type is OffersDataItem, so banners are reached through their own accessor. Both
// accessors return the full lists by reference and filter nothing; whether an offer's interval is
// running, or whether IsDonaterValid accepts the player, is left to the caller.
class OffersDataModel final : public ScriptableObjectBase<OffersData, OffersDataItem> {
public:
    const std::vector<OffersDataItem>& OffersDataCollection() const { return _collection.OfferData; }
    const std::vector<BigBannerDataItem>& BigBannerDataCollection() const { return _collection.BigBannerData; }
};
