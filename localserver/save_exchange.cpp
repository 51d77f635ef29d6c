#include "localserver/save_exchange.h"

#include <fmt/format.h>

#include <algorithm>
#include <memory>
#include <nlohmann/json.hpp>

#include "engine/core/ordered_map.h"
#include "localserver/game_server.h"

namespace {

using Records = OrderedMap<std::string, Json>;

constexpr const char* Mark = "SaveMark_User";
constexpr const char* Wanted = "WantedRecords_User";
constexpr const char* Identity = "AuthentificationManager_User";
constexpr const char* Account = "UserManager_User";
constexpr const char* Vip = "VipManager_User";

/// The client's names for the verdicts.
enum class Verdict {
    NewPlayer = 0,
    FoundOther = 1,
    TakeNewer = 2,
    Cheater = 3,
    SendWorlds = 5,
    Done = 6,
    AccountHasOther = 7,
    LoggedIn = 8
};

std::string TextAt(const Json& record, const char* place) {
    const Json::json_pointer pointer(place);
    return record.contains(pointer) && record[pointer].is_string() ? record[pointer].get<std::string>() : std::string();
}

/// A save, or the part of one that comes with a request.
struct Sent {
    explicit Sent(Records r) : records(std::move(r)) {
        mark = TextAt(records.Get(Mark, Json::object()), "/Id");
        device = TextAt(records.Get(Identity, Json::object()), "/DeviceProfileId");
        if (device.empty()) device = TextAt(records.Get(Account, Json::object()), "/Profile/Common/DeviceId");
        if (const Json* wish = records.Find(Wanted)) {
            if (wish->contains("Keys")) FromJson((*wish)["Keys"], wanted);
            device = TextAt(*wish, "/DeviceId");
            records.Remove(Wanted);
        }
    }
    bool Wants(const std::string& key) const { return std::ranges::count(wanted, key) > 0; }
    /// The device has the record, be it readable or not.
    bool Holds(const std::string& key) const { return records.Contains(key) || Wants(key); }
    /// Somebody has played with it.
    bool HasCity() const { return Holds("StockManager_User"); }

    Records records;
    std::vector<std::string> wanted;  // keys of the records that it cannot read
    std::string mark, device;
};

Records ReadRecords(const std::string& json) {
    Records records;
    if (json != "[]") FromJson(json, records);
    return records;
}

/// In seconds, over the city's whole life.
std::int64_t TimePlayed(const Json& account) {
    const Json::json_pointer place("/Profile/Statistics/TimeInGame");
    return account.contains(place) && account[place].is_number() ? account[place].get<std::int64_t>() : 0;
}

struct SyncData {
    struct ChangedRecords {
        Records WorldSave, UserSave;
        static void Describe(Fields<ChangedRecords>& f) {
            f("WorldSave", &ChangedRecords::WorldSave, RowsOrObject);
            f("UserSave", &ChangedRecords::UserSave, RowsOrObject);
        }
    } change;
    struct DeletedKeys {
        std::vector<std::string> WorldSave, UserSave;
        static void Describe(Fields<DeletedKeys>& f) {
            f("WorldSave", &DeletedKeys::WorldSave);
            f("UserSave", &DeletedKeys::UserSave);
        }
    } deleted;
    static void Describe(Fields<SyncData>& f) {
        f("change", &SyncData::change);
        f("delete", &SyncData::deleted);
    }
};

struct LoginData {
    std::string social;
    bool isNeedWipe = false;
    Json identity;
    static void Describe(Fields<LoginData>& f) {
        f("social", &LoginData::social);
        f("isNeedWipe", &LoginData::isNeedWipe);
        f(Identity, &LoginData::identity);
    }
};

class SaveExchange {
public:
    explicit SaveExchange(GameServer& server) : _server(server) {}

    /// The device has sent all that belongs to the player in all worlds. The rules stand in the header.
    std::string UserState(const GameRequest& request) {
        const Sent sent(ReadRecords(request.data));
        if (const auto verdict = std::exchange(_server.Saves.Verdict, std::nullopt))
            return Forced(request.uID, Verdict(*verdict), sent);
        // A device that has lost the player's id is still known by the copy that it holds.
        const auto player =
            Players().Exists(request.uID) ? request.uID : Players().FindByCopy({sent.mark, sent.device});
        if (!player) {
            const auto known = Players().FindByIdentity(sent.device);
            if (known && HasSave(*known)) return Give(*known, sent.device, Verdict::FoundOther);
            return Welcome(known ? *known : Players().Create(_server.Time), sent);
        }
        if (!HasSave(*player)) return Welcome(*player, sent);
        Players().RestoreCopy(*player, {sent.mark, sent.device});
        if (!_server.Saves.Presents.empty()) GivePresents(*player);
        if (IsNewInstallation(*player, sent)) return Give(*player, sent.device, Verdict::FoundOther);
        if (IsOutdated(*player, sent) || IsDoubtful(*player, sent))
            return Give(*player, sent.device, Verdict::TakeNewer);
        Records missing = MissingRecords(*player, sent);
        if (*player != request.uID) {
            Json identity = missing.Get(Identity, sent.records.Get(Identity));
            missing[Identity] = WithId(std::move(identity), *player);
        }
        if (Json vip = missing.Get(Vip, sent.records.Get(Vip)); _server.Design.RaiseVipStatus(vip)) missing[Vip] = vip;
        return AskForWorlds(*player, sent, missing);
    }

    /// The player decides against the save that was found.
    std::string NewGame(const GameRequest& request) {
        return Welcome(Players().Create(_server.Time), Sent(ReadRecords(request.data)));
    }

    /// All worlds: now the whole save takes the place of the old one. Half of it would be a city that never was.
    std::string WorldState(const GameRequest& request) {
        const auto user = _waiting.find(request.uID);
        if (user == _waiting.end()) throw RefusedRequest(Refusal::UndefinedUser);
        const Sent sent(user->second);
        if (IsOutdated(request.uID, sent)) throw RefusedRequest(Refusal::UserSyncFail);  // since that moment
        Players::Change change(Players());
        for (const auto& record : Players().Records(request.uID)) Players().Delete(request.uID, record.Key);
        Write(request.uID, user->second);
        Write(request.uID, ReadRecords(request.data));
        KeepOnlyCopy(request.uID, sent);
        change.Keep();
        _waiting.erase(user);
        return Container(Verdict::Done);
    }

    /// The same sync may come twice, when its answer was lost: records hold absolute amounts, so nothing counts double.
    std::string Sync(const GameRequest& request) {
        if (!Players().Exists(request.uID)) throw RefusedRequest(Refusal::UndefinedUser);
        SyncData sync;
        FromJson(request.data, sync);
        const Sent sent(sync.change.UserSave);
        if (IsOutdated(request.uID, sent)) throw RefusedRequest(Refusal::UserSyncFail);
        Players::Change change(Players());
        for (const auto* keys : {&sync.deleted.WorldSave, &sync.deleted.UserSave})
            for (const std::string& key : *keys) Players().Delete(request.uID, key);
        Write(request.uID, sync.change.WorldSave);
        Write(request.uID, sync.change.UserSave);
        KeepOnlyCopy(request.uID, sent);
        change.Keep();
        return "[]";
    }

    std::string Login(const GameRequest& request) {
        constexpr std::pair<const char*, const char*> ids[] = {
            {"Fb", "/FbProfileId"}, {"Gs", "/GsProfileId"}, {"GameCenter", "/GameCenterProfileId"}};
        LoginData login;
        FromJson(request.data, login);
        const auto id = std::ranges::find(ids, login.social, &std::pair<const char*, const char*>::first);
        const std::string account = id == std::end(ids) ? "" : TextAt(login.identity, id->second);
        if (account.empty() || !Players().Exists(request.uID)) throw RefusedRequest(Refusal::UndefinedUser);

        const std::string identity = login.social + " " + account;
        const auto owner = Players().FindByIdentity(identity);
        if (owner && *owner != request.uID && !login.isNeedWipe && HasSave(*owner))
            return Give(*owner, TextAt(login.identity, "/DeviceProfileId"), Verdict::AccountHasOther);
        Players().Link(identity, request.uID);
        return Container(Verdict::LoggedIn);
    }

    std::string Wipe(const GameRequest& request) {
        if (request.uID != Players::MayorId) Players().Remove(request.uID);
        return "[]";
    }

private:
    ::Players& Players() { return _server.Players(); }
    bool HasSave(const std::string& player) { return !Players().Records(player).empty(); }

    /// Without what is damaged in the file: that must not keep the player from the rest.
    Records Read(const std::string& player) {
        Records save;
        for (const auto& record : Players().Records(player))
            if (Json::accept(record.Json)) save[record.Key] = Json::parse(record.Json);
        return save;
    }
    void Write(const std::string& player, const Records& records) {
        for (const auto& [key, record] : records) Players().Write(player, key, record.dump());
    }

    // ---- presents

    /// Into the save as it stands here. Every device's copy is out of date then, so the next answer brings this one.
    void GivePresents(const std::string& player) {
        Records save = Read(player);
        Json given = Json::object();
        for (const auto& [key, sid, count] : std::exchange(_server.Saves.Presents, {})) {
            if (key.starts_with("UnitsManager"))
                AddBuildings(save[key]["StockUnit"], given[key], sid, count);
            else
                for (Json* record : {&save[key], &given[key]}) AddMaterial((*record)["StockMaterials"], sid, count);
        }
        Players::Change change(Players());
        Write(player, save);
        Players().RemoveOtherCopies(player, Players().AddCopy(player, "server"));
        change.Keep();
        _server.Saves.Changed = fmt::format(R"({{"userData":{{"give":{}}}}})", given.dump());
    }
    static void AddMaterial(Json& amounts, int sid, int count) {
        if (!amounts.is_object()) amounts = Json::object();
        amounts[std::to_string(sid)] = amounts.value(std::to_string(sid), 0) + count;
    }
    static void AddBuildings(Json& stored, Json& given, int sid, int count) {
        constexpr int FirstId = 1'000'000;  // far above those that devices give out
        if (!stored.is_object()) stored = Json::object();
        for (int id = FirstId; count > 0; ++id) {
            if (stored.contains(std::to_string(id))) continue;
            stored[std::to_string(id)] = Json::object({{"IsNew", true}, {"X", 0}, {"Y", 0}, {"SId", sid}, {"Id", id}});
            given.push_back(Json::object({{"sId", sid}}));
            --count;
        }
    }

    // ---- who has the save

    static bool IsOf(const Players::Copy& copy, const Sent& sent) {
        return sent.mark.empty() ? sent.device.empty() || copy.Device == sent.device : copy.Mark == sent.mark;
    }
    bool HasPresentSave(const std::string& player, const Sent& sent) {
        const auto copies = Players().Copies(player);
        return copies.empty() || std::ranges::any_of(copies, [&](const auto& copy) { return IsOf(copy, sent); });
    }
    /// It was never given the save. Only players from before the marks hold a city without one.
    bool IsNewInstallation(const std::string& player, const Sent& sent) {
        return !sent.Holds(Mark) && (!sent.HasCity() || !Players().Copies(player).empty());
    }
    /// Its mark is damaged, and another copy could be newer.
    bool IsDoubtful(const std::string& player, const Sent& sent) {
        return sent.mark.empty() && Players().Copies(player).size() > 1;
    }
    /// The city was played for longer as it is here.
    bool HasPlayedLess(const std::string& player, const Sent& sent) {
        const Json* account = sent.records.Find(Account);
        const Json known = Json::parse(Players().Read(player, Account), nullptr, false);
        return account && TimePlayed(*account) < TimePlayed(known);
    }
    /// The third rule.
    bool IsOutdated(const std::string& player, const Sent& sent) {
        return !HasPresentSave(player, sent) || HasPlayedLess(player, sent);
    }
    /// It has written: all others are out of date.
    void KeepOnlyCopy(const std::string& player, const Sent& sent) {
        const auto copies = Players().Copies(player);
        const auto kept = std::ranges::find_if(copies, [&](const auto& copy) { return IsOf(copy, sent); });
        if (kept != copies.end()) Players().RemoveOtherCopies(player, kept->Mark);
    }

    // ---- answers

    static Json WithId(Json identity, const std::string& player) {
        if (!identity.is_object()) identity = Json::object();
        identity["ServerId"] = player;
        return identity;
    }
    static Json MarkRecord(const std::string& mark) { return Json::object({{"Id", mark}}); }

    /// What every save begins with: who the player is, and the mark of this copy.
    Records Signed(const std::string& player, const std::string& device, Json identity) {
        return {{Identity, WithId(std::move(identity), player)}, {Mark, MarkRecord(Players().AddCopy(player, device))}};
    }

    /// A new player, or one whom another server knew, with the city that the device sent.
    std::string Welcome(const std::string& player, const Sent& sent) {
        if (!sent.device.empty()) Players().Link(sent.device, player);
        const Records records = Signed(player, sent.device, sent.records.Get(Identity, Json::object()));
        return sent.HasCity() ? AskForWorlds(player, sent, records) : Container(Verdict::NewPlayer, records);
    }

    /// What the device cannot read of the save that it holds, as far as it is here. A list brings all that it names.
    Records MissingRecords(const std::string& player, const Sent& sent) {
        Records missing;
        const Records save = sent.wanted.empty() ? Records() : Read(player);
        for (const std::string& key : sent.wanted) {
            const Json* record = save.Find(key);
            if (!record) continue;
            missing[key] = *record;
            if (!record->is_array()) continue;
            for (const Json& name : *record)
                if (const Json* item = name.is_string() ? save.Find(key + "_" + name.get<std::string>()) : nullptr)
                    missing[key + "_" + name.get<std::string>()] = *item;
        }
        // Its mark was damaged, or is that of the phone from whose backup it was set up: the two would pass for one.
        if (Players().FindByCopy({sent.mark, sent.device}) != player)
            missing[Mark] = MarkRecord(Players().AddCopy(player, sent.device));
        return missing;
    }

    /// The device's save counts, with the records that it is given here.
    std::string AskForWorlds(const std::string& player, const Sent& sent, const Records& given) {
        Records& waiting = _waiting[player] = sent.records;
        for (const auto& [key, record] : given) waiting[key] = record;
        return Container(Verdict::SendWorlds, given);
    }

    std::string Give(const std::string& player, const std::string& device, Verdict verdict) {
        Records save = Read(player);
        for (auto& [key, record] : Signed(player, device, save.Get(Identity))) save[key] = record;
        if (Json* vip = save.Find(Vip)) _server.Design.RaiseVipStatus(*vip);
        return Container(verdict, save);
    }

    std::string Forced(const std::string& player, Verdict verdict, const Sent& sent) {
        if (verdict == Verdict::SendWorlds) return AskForWorlds(player, sent, MissingRecords(player, sent));
        const bool hasRecords = verdict <= Verdict::Cheater || verdict == Verdict::AccountHasOther;
        return hasRecords ? Give(player, sent.device, verdict) : Container(verdict);
    }

    std::string Container(Verdict verdict, const Records& given = {}) {
        Records user, worlds;
        for (const auto& [key, record] : given) (key.find("_User") != key.npos ? user : worlds)[key] = record;
        const auto text = [](const Records& records) { return records.IsEmpty() ? "[]" : ToJson(records); };
        const std::string changed = std::exchange(_server.Saves.Changed, "");
        return fmt::format(R"({{"userData":{},"worldData":{},"banStatus":{},"changed":{},"state":{}}})", text(user),
                           text(worlds), _server.Saves.BanStatus, changed.empty() ? "null" : changed, int(verdict));
    }

    GameServer& _server;
    std::map<std::string, Records> _waiting;  // for their worlds, by player
};

}  // namespace

void AddSaveExchange(GameServer& server) {
    const auto saves = std::make_shared<SaveExchange>(server);
    const auto add = [&](const char* name, std::string (SaveExchange::*answer)(const GameRequest&)) {
        server.On(name,
                  [saves, answer](GameServer&, const GameRequest& request) { return ((*saves).*answer)(request); });
    };
    add("user/state", &SaveExchange::UserState);
    add("user/newGame", &SaveExchange::NewGame);
    add("world/state", &SaveExchange::WorldState);
    add("user/sync", &SaveExchange::Sync);
    add("user/login", &SaveExchange::Login);
    add("user/wipe", &SaveExchange::Wipe);
}
