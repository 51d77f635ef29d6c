/*
 * Describes the main screen as a list of rows, one element each, with a title, a starting state
 * and a level. The enum numbers the elements, and Names supplies the texts that stand for them.
 * Describe binds the fields to their keys in the data, and MainInterfaceDataModel makes the whole
 * list a design model.
 */
#pragma once
#include "gamedata/scriptable_object_base.h"

/// Parts of the main screen, which are unlocked one after the other. Saves know them by their names.
enum class MainInterfaceElement {
    // Counting starts at 1, so a value-initialised element, which is 0, equals none of these. An
    // element inserted in the middle shifts the later numbers: one put before Promo would turn it
    // from 11 into 12.
    TopLeftIndicators = 1,
    TopRightIndicators,
    QuestScroll,
    ShopButton,
    SettingsButton,
    MapButton,
    FriendButton,
    NavigationButton,
    TransformButton,
    StockButton,
    Promo,
    TimeBonus,
    Offer,
    Ads,
    RewardOnTimer
};
// The argument has no name because only its type matters: it picks this overload among the Names
// functions of other enums.
inline auto Names(MainInterfaceElement) {
    using enum MainInterfaceElement;
    // Nothing ties this table to the enum, so a new enumerator needs its own entry here.
    return EnumNames<MainInterfaceElement>{{"TopLeftIndicators", TopLeftIndicators},
                                           {"TopRightIndicators", TopRightIndicators},
                                           {"QuestScroll", QuestScroll},
                                           {"ShopButton", ShopButton},
                                           {"SettingsButton", SettingsButton},
                                           {"MapButton", MapButton},
                                           {"FriendButton", FriendButton},
                                           {"NavigationButton", NavigationButton},
                                           {"TransformButton", TransformButton},
                                           {"StockButton", StockButton},
                                           {"Promo", Promo},
                                           {"TimeBonus", TimeBonus},
                                           {"Offer", Offer},
                                           {"Ads", Ads},
                                           {"RewardOnTimer", RewardOnTimer}};
}

struct MainInterfaceElementItem {
    // Stays 0, which no enumerator has, until a row sets it.
    MainInterfaceElement Element{};
    bool IsActive = false;  // shown from the start
    std::string Title;
    int UnlockedUserLevel = 0;
    static void Describe(auto& f) {
        using I = MainInterfaceElementItem;
        f("_id", &I::Element);
        f("IsActive", &I::IsActive);
        f("Title", &I::Title);
        f("UnlockedUserLevel", &I::UnlockedUserLevel);
    }
};
struct MainInterfaceData {
    std::vector<MainInterfaceElementItem> Items;
    static void Describe(auto& f) { f("Items", &MainInterfaceData::Items); }
};
class MainInterfaceDataModel final : public ScriptableObjectBase<MainInterfaceData, MainInterfaceData> {};
