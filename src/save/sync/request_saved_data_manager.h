#pragma once
#include <functional>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "save/save_system.h"
#include "save/sync/save_merge_service.h"
#include "save/sync/save_request.h"
#include "server/identity/authentification_manager.h"

enum class SyncResult { Done, CanTryAgain, Failed };

/// Exchanges the player's save with the game server. When the game starts, the server sees all of it and decides which
/// city wins, by the rules at the top of `localserver/save_exchange.h`; then it gets what has changed: every minute
/// (see `AutoSave`), when the player has paid for something, leaves or comes back.
///
/// Whatever is lost on the way, a change counts as sent only when the server has confirmed it, and a save from the
/// server replaces the old one as a whole and at once.
class RequestSavedDataManager final : public Representative<RequestSavedDataManager>, public IManager {
public:
    /// A failure is thrown: without an agreement on the save there is no game.
    static Routine StartProcessInitUserState();
    /// All of the player's records and what belongs to the current world, or to every world.
    static Routine StartProcessPauseUserState(bool isNeedSendAllWorldData);
    /// Only what has changed. Any line loses an answer now and then: the player is told only of the last try, and of a
    /// refusal that will stay.
    static Task<SyncResult> AutoSaveProcess(bool isLastTry);
    /// The same as the last words of a game that leaves the screen, and may never come back. One that does stops
    /// waiting for the answer, which would set its clock back, and sends the same once more.
    static RoutineHandle SendBeforeLeaving();
    /// Binds the player's account of a social network or game service. `callback` runs at the end, whatever it is.
    static Routine StartLoginAsSocial(ShouldSerializeSocial social, std::function<void()> callback = {});

    /// The server has not seen this save yet, or gave it away from another device: it gets all of it after the load.
    static bool IsNeedSendSaveAfterOnWorldLoaded() { return Instance() && Instance()->_isNeedSendSave; }

    // ---- while the player chooses between two saves: see `SelectSaveWindow`
    /// The one that the server has found.
    static const SaveRequestContainer& ReceivedFromServerData() { return Instance()->_receivedFromServerData; }
    /// `NewGame` for a device that has no save of its own yet, else the kind of the account.
    static ShouldSerializeSocial LoadedSocialType() { return Instance()->_loadedSocialType; }
    /// His answer: true keeps the device's save, false takes the server's. Without one he plays on here, and is asked
    /// again at the next start: only where he has a save here.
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
    bool _isNeedReloadManagers = false;  // they hold records of another save than the stored one
    bool _isStarting = false;            // the first exchange is under way
    bool _isNeedSendSave = false;
    SaveRequestContainer _receivedFromServerData;
    ShouldSerializeSocial _loadedSocialType{};
    Ref<Promised<std::optional<bool>>> _isNeedStartNewGame;  // of the routine that waits for the player, if one does
    RoutineHandle _login;
};
