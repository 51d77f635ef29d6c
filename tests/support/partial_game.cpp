/*
 * Makes a chosen set of managers and takes them through loading, unloading and removal. Loading
 * runs forwards through the collection, while unloading and removal run backwards, so that what
 * comes later is gone before what comes earlier.
 */
#include "support/partial_game.h"

#include <algorithm>

#include "economy/transactions/transaction_verification_manager.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/game_data.h"
#include "save/savable.h"

PartialGame::Models::Models() {
    RegisterGameDataModels(Assets::Get());
}

PartialGame::PartialGame(const TemporaryFolder& folder, const ManagersKeeper::Types& wanted)
    : _application({.Title = "", .Version = "1", .Content = folder.Path(), .Data = folder / "data"}) {
    // The game's lists set the order, not `wanted`. A type that is in none of the four lists is
    // not made.
    for (const auto* list : {&ManagersKeeper::PreloadManagerTypes, &ManagersKeeper::ServerManagerTypes,
                             &ManagersKeeper::UserManagerTypes, &ManagersKeeper::WorldManagerTypes})
        for (const ManagerType* type : *list)
            if (std::ranges::count(wanted, type)) _managers[type] = type->Make();
}

PartialGame::~PartialGame() {
    while (!_managers.IsEmpty()) _managers.Remove(std::prev(_managers.end())->first);
}

void PartialGame::Load(GameState state) {
    // A load from the start has nothing to unload yet.
    if (state != GameState::LoadingFromStart)
        for (auto entry = _managers.end(); entry != _managers.begin();) (--entry)->second->Unload(state);
    for (const auto& [type, manager] : _managers) Load(*type, state);
    // The journal is optional here, so its service is used only when its manager was asked for.
    const bool hasJournal = _managers.Contains(&TypeOfManager<TransactionVerificationManager>());
    if (hasJournal && (state == GameState::LoadingFromStart || state == GameState::ReloadWithNewSave))
        TransactionVerificationManager::Service().WorldStartLoad();
    _play.OnWorldLoaded().Raise();
    _play.SetPlaying();
}

void PartialGame::Load(const ManagerType& type, GameState state) {
    // The type must be one that the constructor has made, as the result of `Find` is used
    // unchecked.
    IManager& manager = **_managers.Find(&type);
    // The record is read before the manager's own load starts, which can then build on it.
    if (auto* savable = dynamic_cast<ISavableV2*>(&manager)) savable->LoadData();
    SceneNavigator::StartCoroutine(manager.Load(state));
}
