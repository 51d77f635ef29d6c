/*
 * Numbers the states that `TutorialTimeLineV2Controller` links into its chain. Only `TutorialEnd`
 * has a written value and the others count up from it, so a name put in or taken out shifts the
 * value of every state after it. The blank lines mostly part the buildings and quests that the
 * tutorial visits in turn.
 */
#pragma once

/// The states of the older main tutorial, from 6 to 65. As in the current tutorial, the states 1 to 5 belong to the
/// loading of the game, and are skipped.
enum class TutorialMainState {
    // Starting at -2 makes `TutorialStart` -1 and `TutorialSkip` 0, so that the loading states
    // fall on 1 to 5 and `WoodcutterFocusOnShopButton` on 6.
    TutorialEnd = -2,
    TutorialStart,
    TutorialSkip,
    LoadAssetBundlesStartup,
    LoadAssetBundlesMap,
    LoadGrid,
    LoadWorldManagers,
    AcceptPrivacy,

    WoodcutterFocusOnShopButton,
    WoodcutterShopWindow,
    WoodcutterHitOnMap,
    WoodcutterUnitInteraction,
    WoodcutterReadyForComplete,
    WoodcutterCraft,
    WoodcutterReadyCraft,
    // The number in a `ShowDialog` name is the id of the dialog that its step opens, here 59, and
    // not the value of the state, which is 13.
    ShowDialogZizizWithId59,
    WarehouseFocusOnUnit,
    WarehouseRestore,
    WarehouseRestoreReadyUpgrade,
    WoodcutterWaitForGiveCraft,
    ShowDialogZizizWithId53,

    CommercialFocusWindow,
    CommercialShopWindow,
    CommercialHitOnMap,
    CommercialUnitInteractionUpgrade,
    CommercialWaitForUpgradeCompleted,
    CommercialWaitForClickOnUnit,
    CommercialUnitInteractionCraft,
    CommercialWaitForGiveCraft,
    ShowDialogSamWithId6,

    SamTryCraftFocusOnBubble,
    SamTryCraftQuestWindow,
    SamTryCraftUnitInteractionCraft,
    SamTryCraftNotEnoughWorker,

    LivingHouseShopWindow,
    LivingHouseStandOnMap,
    LivingHouseUnitInteraction,
    LivingHouseWaitForUpgradeCompleted,
    LivingHouseUpgradeCompleted,

    SamCraftWaitForClickOnUnit,
    SamCraftUnitInteractionCraft,
    SamCraftWaitForAnimationUpload,
    SamCraftWaitForGiveCraft,
    ShowDialogSamWithId79,

    FieldFocusOnBubble,
    FieldQuestWindow,
    FieldShopWindow,
    FieldStanOnMap,
    FieldUnitInteractionUpgrade,
    FieldWaitForUpgradeCompleted,
    FieldUpgradeCompletedStartCraft,
    FieldWaitForAnimationUpload,
    FieldWaitForReadyCraft,
    ShowDialogZizizWithId7,

    StockFocusOnIcon,
    StockFocusOnBuild,
    StockHitOnMap,
    ShowDialogZizizWithId58,

    MineFocusOnBubble,
    MineQuestWindow,
    MineUnitInteractionCraft,
    MineWaitForReadyCraft,
    ShowDialogZizizWithId52,

    Lvl2WoodcutterFocusOnBubble,
    Lvl2WoodcutterQuestWindow,
    Lvl2WoodcutterUnitInteractionUpgrade,
    Lvl2WoodcutterWaitForUpgrade,
    ShowDialogZizizWithId60
};
