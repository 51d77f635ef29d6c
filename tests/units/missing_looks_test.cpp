/*
 * Plays a running game and then gives its units names of a composition, a clip, a sound loop and
 * an icon that do not exist. Each time an error has to name what is missing, and the warehouse
 * must keep the elements it was drawn with. At the end the game plays on, to show that the craft
 * and the upgrade begun at the start still come to their results.
 */
#include <nlohmann/json.hpp>

#include "engine/core/log_book.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/presentation/composition_data_model.h"
#include "support/game_test.h"
#include "units/actions/unit_action_base.h"
#include "units/parts/audio_components.h"
#include "units/units_manager.h"

namespace {

class MissingLooksTest : public GameTest {
protected:
    static constexpr int Woodcutter = 78, Warehouse = 79, Zone = 425;

    static UnitBase& Unit(int id) { return *UnitsManager::GetSingle.ById(id); }
    /// An error since the last call names it.
    static bool WasLogged(std::string_view name) {
        for (const std::string& error : LogBook::Get().TakeErrors())
            if (error.find(name) != std::string::npos) return true;
        return false;
    }
};

TEST_F(MissingLooksTest, WhatTheContentLacksIsLoggedAndStopsNothing) {
    Play("do have 3 100 9 0 ; do craft 78 1 ; do upgrade 79 ; wait 0.1");

    const Json scaffold = Get("look 79")["elements"];
    Unit(Warehouse).SetAnimation("NoSuchComposition");
    EXPECT_TRUE(WasLogged("NoSuchComposition"));
    EXPECT_EQ(Get("look 79")["elements"], scaffold);

    const CompositionData* upgrade = PointerHelper::LoadModel<CompositionDataModel>()->GetData("Upgrade_6");
    // The edit goes into the loaded model itself, so the next SetAnimation meets the bad name in
    // its last element.
    const_cast<CompositionData*>(upgrade)->Elements.back().Name = "NoSuchClip";
    Unit(Warehouse).SetAnimation();
    EXPECT_TRUE(WasLogged("NoSuchClip"));
    EXPECT_EQ(Get("look 79")["elements"], scaffold);

    Unit(Zone).AudioComponent->RefreshAudioState("NoSuchLoop");
    EXPECT_TRUE(WasLogged("NoSuchLoop"));

    const int shown = PointerHelper::LoadData<CraftingDataModel>(1)->OutViewId();
    const_cast<MaterialDataItem*>(AdminDataHelper::GetMaterialData(shown))->Preview = "NoSuchIcon";
    Unit(Woodcutter).UnitAction->Restore();
    EXPECT_TRUE(WasLogged("NoSuchIcon"));

    // The invented names share the beginning NoSuch, so one call covers whatever is still logged
    // about them while the game plays on.
    AllowError("NoSuch");
    Play("wait 21 ; do click 78 ; do click 79 ; expect-get wallet /9 5 ; expect-get process 79 /level 2");
}

}  // namespace
