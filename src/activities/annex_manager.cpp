/*
 * Sets up the annex service from the design data and the player's saved annexes; in a friend's
 * world, or without the model, none is added.
 */
#include "activities/annex_manager.h"

#include "foundation/lookups/design_data.h"

void AnnexUserSave::Describe(Fields<AnnexUserSave>& f) {
    f("AnnexData", &AnnexUserSave::AnnexData);
}

Routine AnnexManager::Load(GameState state) {
    Initialize(this);
    const auto* model = PointerHelper::LoadModel<AnnexDataModel>();
    if (state == GameState::LoadFriendWorld || !model) co_return;
    AddService(_annexService, model->AnnexCollection(), SaveContainer.AnnexData);
    InitializeServices();
}
