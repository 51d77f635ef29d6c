#pragma once
#include <functional>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "save/save_system.h"
#include "save/sync/save_merge_service.h"
#include "save/sync/save_request.h"
#include "server/identity/authentification_manager.h"

enum class SyncResult { Done, CanTryAgain, Failed };

/// Exchanges the player's save with the game server. At the start of the game, the server gets the whole save and
/// decides whether its own city or the device's wins, by the rules at the top of `localserver/save_exchange.h`. After
/// that it gets the changes: every minute (see `AutoSave`), when the player has paid for something, leaves or comes
/// back.
///
/// A change counts as sent only when the server has confirmed it, and a save from the server replaces the old one as a
/// whole and at once.
class RequestSavedDataManager final : public Representative<RequestSavedDataManager>, public IManager {
public:
    /// Exchanges the whole save at the start of the game. Throws on failure: without an agreement on the save there is
    /// no game.
    static Routine StartProcessInitUserState();
    /// Sends all of the player's records and those of the current world, or of every world.
    static Routine StartProcessPauseUserState(bool isNeedSendAllWorldData);
    /// Sends only what has changed. Any connection loses an answer now and then, so the player is only told when the
    /// last try fails, or the server refuses the city for good.
    static Task<SyncResult> AutoSaveProcess(bool isLastTry);
    /// Sends the changes when the game leaves the screen, as it may never come back. If it does, it sends them once
    /// more, and no longer waits for the first answer, which would set the game's clock back.
    static RoutineHandle SendBeforeLeaving();
    /// Links the city with the player's account of a social network or game service. `callback` runs at the end, even
    /// after a failure.
    static Routine StartLoginAsSocial(ShouldSerializeSocial social, std::function<void()> callback = {});

    /// True when the server has to get the whole save after the load, as it has not seen this save yet, or has just
    /// given it to this device.
    static bool IsNeedSendSaveAfterOnWorldLoaded() { return Instance() && Instance()->_isNeedSendSave; }

    // ---- while the player chooses between two saves: see `SelectSaveWindow`
    /// The server's save, which the player may take instead of the device's.
    static const SaveRequestContainer& ReceivedFromServerData() { return Instance()->_receivedFromServerData; }
    /// Why the player has to choose between two saves: `NewGame` for a device that has no save of its own yet, else the
    /// kind of the account.
    static ShouldSerializeSocial LoadedSocialType() { return Instance()->_loadedSocialType; }
    /// Passes on the player's choice: true keeps the device's save, false takes the server's. Players who have a save
    /// on this device may also put the choice off (no value), and are asked again at the next start.
    static void SetIsNeedStartNewGame(std::optional<bool> value) {
        if (auto* choice = Instance()->_isNeedStartNewGame.Get()) choice->Set(value);
    }
    static bool CanPutOffChoice() { return LoadedSocialType() > ShouldSerializeSocial::NewGame; }

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    struct Question;
    struct Answer;
    static Task<Answer> Ask(Question question);
    static Task<SaveRequestContainer> Exchange(Question question);
    SaveRequestContainer DeserializeSave(const JsonText& data);
    void TakeSave(const SaveRequestContainer& save);
    void BeginNewSave();
    Routine Settle();

    static Routine ExchangeFirstSave();
    static Task<SaveRequestContainer> SendWholeSave(const char* action, float timeout, SaveSystem::Changed save);
    Routine ChooseFirstSave(SaveRequestContainer found, SaveSystem::Changed save);
    static Task<SaveRequestContainer> Newest(SaveRequestContainer found, Task<SaveRequestContainer> question);
    Task<std::optional<bool>> AskPlayer(ShouldSerializeSocial kind, SaveRequestContainer found);

    static bool HoldsPresentSave();
    static bool CanSync();
    static Task<Answer> Sync(SaveSystem::Changed change, bool isWhole = false);
    static Task<Answer> SyncAll(bool isNeedSendAllWorldData);
    static Task<Answer> SyncChanges();
    static Routine SyncQuietly(Task<Answer> sync);

    static Task<SaveRequestContainer> Login(ShouldSerializeSocial social, bool isNeedWipe);
    static Routine LoginAsSocial(ShouldSerializeSocial social);
    static void CheckAccounts();
    Routine ChooseSaveOfAccount(ShouldSerializeSocial social, SaveRequestContainer found);
    Routine TakeSaveOfAccount(ShouldSerializeSocial social, SaveRequestContainer found);

    SaveMergeService _merge;
    Subscription _afterLoad = 0;
    bool _isNeedReloadManagers = false;  // the managers hold records of another save than the stored one
    bool _isStarting = false;            // the exchange at the start of the game is under way
    bool _isNeedSendSave = false;
    SaveRequestContainer _receivedFromServerData;
    ShouldSerializeSocial _loadedSocialType{};
    Ref<Promised<std::optional<bool>>> _isNeedStartNewGame;  // the player's choice, while a routine waits for it
    RoutineHandle _login;
};
