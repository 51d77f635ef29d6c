#pragma once
#include <stdexcept>

#include "engine/core/geometry.h"
#include "gamedata/pairs.h"

/// The sections of the shop. Each has an icon of the same name.
enum class ShopUnitSection {
    Invisible,
    Materials,
    Production,
    Commercial,
    Living,
    Pack,
    Decor,
    Resources,
    Important,
    Road,
    Agrarian
};
inline auto Names(ShopUnitSection) {
    using enum ShopUnitSection;
    return EnumNames<ShopUnitSection>{
        {"Invisible", Invisible}, {"Materials", Materials}, {"Production", Production}, {"Commercial", Commercial},
        {"Living", Living},       {"Pack", Pack},           {"Decor", Decor},           {"Resources", Resources},
        {"Important", Important}, {"Road", Road},           {"Agrarian", Agrarian}};
}

/// The names of the compositions (groups of animations) that a building plays.
struct UnitAnimation {
    std::string Infinity;  // while the building is idle
    std::string Upgrade;   // while the building is upgraded to this level
    std::string Craft;     // while the building produces

    static void Describe(auto& f) {
        using A = UnitAnimation;
        f("Infinity", &A::Infinity, OmitDefault | NamesComposition);
        f("Upgrade", &A::Upgrade, OmitDefault | NamesComposition);
        f("Craft", &A::Craft, OmitDefault | NamesComposition);
    }
};

/// One level of a kind of building. Prices, times and requirements are for reaching it.
struct UnitLevelItem {
    virtual ~UnitLevelItem() = default;

    int Id = 0;           // the level: 1 for the first
    int UpgradeTime = 0;  // seconds; 0 is done at once
    std::string View;     // sprite
    InfrastructureRequirement InfrastructureRequirements;
    std::vector<ScriptableIntInt> Cost;
    bool IsPushAlertReminderForUpgrade = false;
    std::string PushAlertReminderText, PushAlertHeaderText;
    UnitAnimation Animation;
    std::vector<int> Transport;  // sids of the cars that the building brings onto the roads

    static void Describe(auto& f) {
        using L = UnitLevelItem;
        f("Id", &L::Id);
        f("time", &L::UpgradeTime, IgnoreNull);
        f("View", &L::View, NamesPicture);
        f("infra", &L::InfrastructureRequirements, IgnoreNull | OmitDefault);
        f("Cost", &L::Cost, RowsOrObject | OmitDefault);
        f("IsPushAlertReminderForUpgrade", &L::IsPushAlertReminderForUpgrade, OmitDefault);
        f("PushAlertReminderText", &L::PushAlertReminderText, OmitDefault);
        f("PushAlertHeaderText", &L::PushAlertHeaderText, OmitDefault);
        f("Animation", &L::Animation, IgnoreNull);
        f("Transport", &L::Transport, RowsOrObject | IgnoreNull | OmitDefault | NamesThing);
    }
};

/// What players may do with buildings of one kind.
struct Config {
    bool IsRemovable = false, IsRotatable = false, IsMovable = false, IsClickable = false;
    bool IsCanBePuttedInStock = false;
    bool IsAbandoned = false;  // cannot be moved before it is built
    bool IsBlocked = false;    // a tap only tells why the building is blocked
    bool IsCanShowAd = false;  // its work may be sped up by watching a video

    static void Describe(auto& f) {
        using C = Config;
        f("IsRemovable", &C::IsRemovable, OmitDefault);
        f("IsRotatable", &C::IsRotatable, OmitDefault);
        f("IsMovable", &C::IsMovable, OmitDefault);
        f("IsClickable", &C::IsClickable, OmitDefault);
        f("IsCanBePuttedInStock", &C::IsCanBePuttedInStock, OmitDefault);
        f("IsAbandoned", &C::IsAbandoned, OmitDefault);
        f("IsBlocked", &C::IsBlocked, OmitDefault);
        f("IsCanShowAd", &C::IsCanShowAd, OmitDefault);
    }
};

/// A building's footprint in steps of 2 x 2 cells.
struct AreaData {
    int W = 1, H = 1;

    Int2 ToVector2Int() const { return {2 * W, 2 * H}; }  // in cells of the grid
    static void Describe(auto& f) {
        f("W", &AreaData::W);
        f("H", &AreaData::H);
    }
};

/// What designers say about one kind of building. Each family of buildings derives a record of its own.
class UnitAdminItem {
public:
    virtual ~UnitAdminItem() = default;

    int sId = 0;
    std::string View, Preview;
    std::string DonatePreview;  // the large picture that is shown when one upgrade is left
    std::string Title;
    std::string AudioLoop, AudioFx;  // played when the building's window opens
    bool IsHaveGuestReward = false;
    std::string UpdateId;  // the content update that brings the building
    std::string RawType;
    ::Config Config;
    std::string BlockedText;
    AreaData Area;
    ShopUnitSection MarketId = ShopUnitSection::Invisible;

    /// Returns a level by its position: 0 for level 1. Throws `std::out_of_range`, and `std::logic_error` for kinds
    /// without levels.
    virtual const UnitLevelItem& Level(int position) const = 0;
    /// Returns a level as `T`, the type of all levels in this family of buildings.
    template <class T>
    const T& Level(int position) const {
        return dynamic_cast<const T&>(SpecialLevel(position));
    }
    virtual int LevelsCount() const { return 0; }

    static void Describe(auto& f) {
        using I = UnitAdminItem;
        f("ID", &I::sId);
        f("View", &I::View, NamesPicture);
        f("Preview", &I::Preview, NamesPicture);
        f("DonatePreview", &I::DonatePreview, OmitDefault | NamesPicture);
        f("Title", &I::Title, NamesText);
        f("AudioLoop", &I::AudioLoop, OmitDefault | NamesSound);
        f("AudioFx", &I::AudioFx, OmitDefault | NamesSound);
        f("IsHaveGuestReward", &I::IsHaveGuestReward, IgnoreNull | OmitDefault);
        f("update", &I::UpdateId, IgnoreNull | NamesUpdate);
        f("type", &I::RawType, IgnoreNull);
        f("Config", &I::Config);
        f("BlockedText", &I::BlockedText, OmitDefault);
        f("Area", &I::Area);
        f("market", &I::MarketId, IgnoreNull);
    }

protected:
    virtual const UnitLevelItem& SpecialLevel(int position) const { return Level(position); }
};

/// Base for kinds of buildings that are built up level by level.
template <class TLevel>
class LevelledAdminItem : public UnitAdminItem {
public:
    std::vector<TLevel> Levels;

    using UnitAdminItem::Level;
    const TLevel& Level(int position) const override { return Levels.at(std::size_t(position)); }
    int LevelsCount() const override { return int(Levels.size()); }

    static void Describe(auto& f) {
        f.template Base<UnitAdminItem>();
        f("devel", &LevelledAdminItem::Levels, RowsOrObject | RowsWithId);
    }

protected:
    /// Answers how much an amount, such as a warehouse's room, grows when a building reaches `level`; 0 beyond the last
    /// level.
    int Delta(int TLevel::*amount, int level) const {
        const auto at = [&](int position) {
            position = std::min(position, LevelsCount() - 1);
            return position < 0 ? 0 : Levels[std::size_t(position)].*amount;
        };
        return at(level - 1) - at(level - 2);
    }
};
