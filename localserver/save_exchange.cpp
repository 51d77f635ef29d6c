#include "localserver/save_exchange.h"

#include <fmt/format.h>

#include <algorithm>
#include <memory>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/core/ordered_map.h"
#include "localserver/friend_requests.h"
#include "localserver/game_server.h"

namespace {

using Records = OrderedMap<std::string, Json>;

constexpr const char* Mark = "SaveMark_User";
constexpr const char* Wanted = "WantedRecords_User";
constexpr const char* Identity = "AuthentificationManager_User";
constexpr const char* Account = "UserManager_User";
constexpr const char* Vip = "VipManager_User";
constexpr const char* ReceivedGifts = "ReceivedGifts_User";

/// A kind of account to sign in with: its name in a login, and its place in the player's identity.
struct AccountKind {
    std::string_view Name;
    const char* Place;
};
constexpr AccountKind AccountKinds[] = {
    {"Fb", "/FbProfileId"}, {"Gs", "/GsProfileId"}, {"GameCenter", "/GameCenterProfileId"}};

/// What the server has decided about a save, by the numbers that the game knows.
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

/// A save that a device has sent, or the part of one that comes with a request.
struct Sent {
    explicit Sent(Records r) : records(std::move(r)) {
        mark = TextAt(records.Get(Mark, Json::object()), "/Id");
        firstId = TextAt(records.Get(Identity, Json::object()), "/ActiveUserIdentifier");
        device = TextAt(records.Get(Identity, Json::object()), "/DeviceProfileId");
        if (device.empty()) device = TextAt(records.Get(Account, Json::object()), "/Profile/Common/DeviceId");
        if (const Json* wish = records.Find(Wanted)) {
            if (wish->contains("Keys")) FromJson((*wish)["Keys"], wanted);
            device = TextAt(*wish, "/DeviceId");
            records.Remove(Wanted);
        }
    }
    bool Wants(const std::string& key) const { return std::ranges::count(wanted, key) > 0; }
    /// Whether the device has the record, be it readable or not.
    bool Holds(const std::string& key) const { return records.Contains(key) || Wants(key); }
    /// Whether somebody has played with the save.
    bool HasCity() const { return Holds("StockManager_User"); }

    Records records;
    std::vector<std::string> wanted;  // keys of the records that the device cannot read
    std::string mark, device;
    std::string firstId;  // the id with which the player once began
};

Records ReadRecords(const std::string& json) {
    Records records;
    if (json != "[]") FromJson(json, records);
    return records;
}

/// Returns for how many seconds the city was played in all.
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

std::string RecordOfGift(const std::string& gift) {
    return fmt::format("{}_{}", ReceivedGifts, gift);
}

bool IsIn(const Json& names, const std::string& name) {
    return names.is_array() && std::ranges::count(names, Json(name)) > 0;
}

class SaveExchange {
public:
    explicit SaveExchange(GameServer& server) : _server(server) {}

    /// Answers "user/state", with which a device sends the player's records of no single world. Decides whose city
    /// wins, by the rules in save_exchange.h.
    std::string UserState(const GameRequest& request) {
        const Sent sent(ReadRecords(request.data));
        if (const auto verdict = std::exchange(_server.Saves.Verdict, std::nullopt))
            return Forced(request.uID, Verdict(*verdict), sent);
        const bool isKnown = Players().Exists(request.uID) && !IsOfAnother(request.uID, sent);
        // A device that has lost the player's id is still known by its copy of the save.
        const auto player = isKnown ? request.uID : Players().FindByCopy({sent.mark, sent.device});
        if (!player) {
            const auto known = Players().FindByIdentity(sent.device);
            if (known && HasSave(*known)) return Give(*known, sent.device, Verdict::FoundOther);
            return Welcome(known ? *known : Players().Create(_server.Time), sent);
        }
        if (!HasSave(*player)) return Welcome(*player, sent);
        Players().RestoreCopy(*player, {sent.mark, sent.device});
        for (const Players::Gift& present : std::exchange(_server.Saves.Presents, {}))
            Players().AddGift(*player, present, _server.Time);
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

    /// Answers "user/newGame": the player decides against the save found on the server, and becomes a new player.
    std::string NewGame(const GameRequest& request) {
        return Welcome(Players().Create(_server.Time), Sent(ReadRecords(request.data)));
    }

    /// Answers "world/state", with which the device sends all worlds. Only now does the device's save replace the old
    /// one, as a whole: new records of the player with old worlds would mix two cities.
    std::string WorldState(const GameRequest& request) {
        const auto user = _waiting.find(request.uID);
        if (user == _waiting.end()) throw RefusedRequest(Refusal::UndefinedUser);
        const Sent sent(user->second.Records);
        // The save may have gone out of date since the device sent it with "user/state".
        if (IsOutdated(request.uID, sent)) throw RefusedRequest(Refusal::UserSyncFail);
        Records city = user->second.Records;
        for (const auto& [key, record] : ReadRecords(request.data)) city[key] = record;
        Players::Change change(Players());
        DropNamedGifts(request.uID, city);
        // Puts the player's gifts into the city, but also keeps them until the device's save names them, since this
        // answer may be lost.
        const Records given = PutGiftsInto(city, request.uID);
        for (const auto& record : Players().Records(request.uID)) Players().Delete(request.uID, record.Key);
        Write(request.uID, city);
        KeepOnlyCopy(request.uID, sent);
        change.Keep();
        _waiting.erase(user);
        return Container(Verdict::Done, given);
    }

    /// Stores the records that have changed on the device. A sync may come twice when its answer was lost: records hold
    /// absolute amounts, so nothing counts double.
    std::string Sync(const GameRequest& request) {
        if (!Players().Exists(request.uID)) throw RefusedRequest(Refusal::UndefinedUser);
        SyncData sync;
        FromJson(request.data, sync);
        const Sent sent(sync.change.UserSave);
        if (IsOfAnother(request.uID, sent) || IsOutdated(request.uID, sent))
            throw RefusedRequest(Refusal::UserSyncFail);
        Players::Change change(Players());
        DropNamedGifts(request.uID, sync.change.UserSave);
        for (const auto* keys : {&sync.deleted.WorldSave, &sync.deleted.UserSave})
            for (const std::string& key : *keys) Players().Delete(request.uID, key);
        Write(request.uID, sync.change.WorldSave);
        Write(request.uID, sync.change.UserSave);
        KeepOnlyCopy(request.uID, sent);
        change.Keep();
        return "[]";
    }

    std::string Login(const GameRequest& request) {
        LoginData login;
        FromJson(request.data, login);
        const auto kind = std::ranges::find(AccountKinds, login.social, &AccountKind::Name);
        const std::string account = kind == std::end(AccountKinds) ? "" : TextAt(login.identity, kind->Place);
        const bool isPlayer =
            Players().Exists(request.uID) && !IsOfAnother(request.uID, Sent({{Identity, login.identity}}));
        if (account.empty() || !isPlayer) throw RefusedRequest(Refusal::UndefinedUser);

        const std::string identity = login.social + " " + account, device = TextAt(login.identity, "/DeviceProfileId");
        auto owner = Players().FindByIdentity(identity);
        if (!login.isNeedWipe && owner != request.uID) {
            const bool isNewHere = !owner || !HasSave(*owner);
            if (!isNewHere || IsOfAnotherAccount(request.uID, login.social, identity)) {
                if (!owner) Players().Link(identity, *(owner = Players().Create(_server.Time)));
                _leaving[request.uID] = device;
                return Give(*owner, device, Verdict::AccountHasOther);
            }
        }
        Players().Link(identity, request.uID);
        return Container(Verdict::LoggedIn);
    }

    /// Answers "user/wipe": the device goes on with another city. The one that it leaves is removed when no other
    /// device or account leads there.
    std::string Wipe(const GameRequest& request) {
        // Finds the device that leaves the city. After a sign-in, `_leaving` names it. Otherwise a developer begins
        // anew on the device that wrote the save last, which the save's identity names.
        const auto leaving = _leaving.find(request.uID);
        const Json identity = Json::parse(Players().Read(request.uID, Identity), nullptr, false);
        const std::string device = leaving == _leaving.end() ? TextAt(identity, "/DeviceProfileId") : leaving->second;
        Players::Change change(Players());
        Players().Unlink(device, request.uID);
        if (request.uID != Players::MayorId && Players().IdentitiesOf(request.uID).empty())
            RemovePlayer(_server, request.uID);
        change.Keep();
        return "[]";
    }

private:
    ::Players& Players() { return _server.Players(); }
    bool HasSave(const std::string& player) { return !Players().Records(player).empty(); }

    /// Reads the player's save without its damaged records: they must not keep the player from the rest.
    Records Read(const std::string& player) {
        Records save;
        for (const auto& record : Players().Records(player))
            if (Json::accept(record.Json)) save[record.Key] = Json::parse(record.Json);
        return save;
    }
    void Write(const std::string& player, const Records& records) {
        for (const auto& [key, record] : records) Players().Write(player, key, record.dump());
    }

    // ---- gifts

    /// Whether the records name the gift as received: in their list or, if that is broken, by the gift's own record.
    static bool IsNamed(const Records& records, const std::string& gift) {
        return IsIn(records.Get(ReceivedGifts), gift) || records.Contains(RecordOfGift(gift));
    }
    /// Forgets the gifts that a device has received, as its records tell.
    void DropNamedGifts(const std::string& player, const Records& records) {
        for (const Players::Gift& gift : Players().Gifts(player))
            if (IsNamed(records, gift.Id)) Players().DropGift(gift.Id);
    }

    /// Puts the player's gifts into the city, except those named there as received. Returns the changed records.
    Records PutGiftsInto(Records& city, const std::string& player) {
        const std::vector<Players::Gift> gifts = Players().Gifts(player);
        std::set<std::string> changed;
        if (Json names = Json::parse(Players().Read(player, ReceivedGifts), nullptr, false);
            names.is_array() && !city.Get(ReceivedGifts).is_array()) {
            // The device has lost its list of received gifts: it gets the server's, without the gifts that still wait.
            Json& kept = city[ReceivedGifts] = Json::array();
            for (const Json& name : names)
                if (std::ranges::none_of(gifts, [&](const auto& gift) { return name == gift.Id; }))
                    kept.push_back(name);
            changed.insert(ReceivedGifts);
        }
        const bool isBeginner = IsBeginner(city);
        // Collects the presents that the server's answer announces. Gifts sent as push messages are not among them:
        // they wait in a record of their own, and the game shows them by itself.
        Json told = Json::object();
        for (const auto& [key, sid, count, id] : gifts) {
            // Presents for a world wait until the world's record exists: a new world would take the presents for that
            // record, and begin without its first goods.
            if (key != Pushes::PushedGiftsKey && (isBeginner || !city.Get(key).is_object())) continue;
            if (IsNamed(city, id)) continue;
            Json& names = city[ReceivedGifts];
            if (!names.is_array()) names = Json::array();
            names.push_back(id);
            city[RecordOfGift(id)] = Json::object();
            Json& record = city[key];
            if (!record.is_object()) record = Json::object();
            if (key == Pushes::PushedGiftsKey)
                AddPushedGift(record["pushedGifts"], id, sid, count);
            else if (key.starts_with("UnitsManager"))
                AddBuildings(record["StockUnit"], told[key], sid, count);
            else
                for (Json* materials : {&record, &told[key]}) AddMaterial((*materials)["StockMaterials"], sid, count);
            changed.insert({key, ReceivedGifts, RecordOfGift(id)});
        }
        if (!told.empty()) _server.Saves.Changed = fmt::format(R"({{"userData":{{"give":{}}}}})", told.dump());
        Records given;
        for (const std::string& key : changed) given[key] = city[key];
        return given;
    }
    /// Whether the player is still in the main tutorial: until its end, each start of the game begins the city anew,
    /// and presents would be lost.
    static bool IsBeginner(const Records& city) {
        const Json::json_pointer isComplete("/Collection/NPINJEJPAGI/isTutorialCompleted");
        const Json tutorials = city.Get("TutorialManager_User", Json::object());
        return tutorials.contains(isComplete) && tutorials[isComplete] == false;
    }
    static void AddPushedGift(Json& waiting, const std::string& id, int sid, int count) {
        if (!waiting.is_array()) waiting = Json::array();
        waiting.push_back({{"reward", Json::array({{{"Key", sid}, {"Value", count}}})}, {"Id", id}});
    }
    static void AddMaterial(Json& amounts, int sid, int count) {
        if (!amounts.is_object()) amounts = Json::object();
        amounts[std::to_string(sid)] = amounts.value(std::to_string(sid), 0) + count;
    }
    static void AddBuildings(Json& stored, Json& given, int sid, int count) {
        constexpr int FirstId = 1'000'000;  // far above the ids that devices give to buildings
        if (!stored.is_object()) stored = Json::object();
        for (int id = FirstId; count > 0; ++id) {
            if (stored.contains(std::to_string(id))) continue;
            stored[std::to_string(id)] = Json::object({{"IsNew", true}, {"X", 0}, {"Y", 0}, {"SId", sid}, {"Id", id}});
            given.push_back(Json::object({{"sId", sid}}));
            --count;
        }
    }

    // ---- who has the save

    /// Whether the save is of another player with this id, from another server or from before this one lost its file.
    bool IsOfAnother(const std::string& player, const Sent& sent) {
        const Json identity = Json::parse(Players().Read(player, Identity), nullptr, false);
        const std::string known = TextAt(identity, "/ActiveUserIdentifier");
        return !known.empty() && !sent.firstId.empty() && known != sent.firstId;
    }

    /// Whether the city already has another account of this kind. Somebody else may be signing in on the player's
    /// device, and their account must not lead to this city unless they say so.
    bool IsOfAnotherAccount(const std::string& player, const std::string& social, const std::string& identity) {
        return std::ranges::any_of(Players().IdentitiesOf(player), [&](const std::string& known) {
            return known.starts_with(social + " ") && known != identity;
        });
    }

    static bool IsOf(const Players::Copy& copy, const Sent& sent) {
        return sent.mark.empty() ? sent.device.empty() || copy.Device == sent.device : copy.Mark == sent.mark;
    }
    bool HasPresentSave(const std::string& player, const Sent& sent) {
        const auto copies = Players().Copies(player);
        return copies.empty() || std::ranges::any_of(copies, [&](const auto& copy) { return IsOf(copy, sent); });
    }
    /// Whether the device was never given the player's save, and so has no mark (the number of its copy). Only players
    /// from before there were marks have a city without one.
    bool IsNewInstallation(const std::string& player, const Sent& sent) {
        return !sent.Holds(Mark) && (!sent.HasCity() || !Players().Copies(player).empty());
    }
    /// Whether the device's mark (the number of its copy) is damaged while another device may have a newer copy.
    bool IsDoubtful(const std::string& player, const Sent& sent) {
        return sent.mark.empty() && Players().Copies(player).size() > 1;
    }
    /// Whether the server's copy of the city was played for longer than the device's.
    bool HasPlayedLess(const std::string& player, const Sent& sent) {
        const Json* account = sent.records.Find(Account);
        const Json known = Json::parse(Players().Read(player, Account), nullptr, false);
        return account && TimePlayed(*account) < TimePlayed(known);
    }
    /// Whether the device's city is out of date: another device has written since, or the server's was played longer.
    bool IsOutdated(const std::string& player, const Sent& sent) {
        return !HasPresentSave(player, sent) || HasPlayedLess(player, sent);
    }
    /// Makes all copies of the save but the sender's out of date, since the sender has written.
    void KeepOnlyCopy(const std::string& player, const Sent& sent) {
        const auto copies = Players().Copies(player);
        const auto kept = std::ranges::find_if(copies, [&](const auto& copy) { return IsOf(copy, sent); });
        if (kept != copies.end()) Players().RemoveOtherCopies(player, kept->Mark);
        if (!sent.device.empty()) Players().Link(sent.device, player);
    }

    // ---- answers

    static Json WithId(Json identity, const std::string& player) {
        if (!identity.is_object()) identity = Json::object();
        identity["ServerId"] = player;
        return identity;
    }
    static Json MarkRecord(const std::string& mark) { return Json::object({{"Id", mark}}); }

    /// Takes other players' accounts out of a city's identity: somebody else may have signed in on the device where the
    /// city was played last.
    void NameOwnAccounts(Json& identity, const std::string& player) {
        for (const auto& [name, place] : AccountKinds) {
            const std::string kind = std::string(name) + " ", account = TextAt(identity, place);
            const auto owner = Players().FindByIdentity(kind + account);
            if (account.empty() || !owner || *owner == player) continue;
            Json& named = identity[Json::json_pointer(place)] = "";
            for (const std::string& own : Players().IdentitiesOf(player))
                if (own.starts_with(kind)) named = own.substr(kind.size());
        }
    }

    /// Returns the records that every save begins with: who the player is, and the mark of the device's copy.
    Records Signed(const std::string& player, const std::string& device, Json identity) {
        NameOwnAccounts(identity, player);
        return {{Identity, WithId(std::move(identity), player)}, {Mark, MarkRecord(Players().AddCopy(player, device))}};
    }

    /// Takes on a new player, or one whom only another server knew, with the device's city.
    std::string Welcome(const std::string& player, const Sent& sent) {
        if (!sent.device.empty()) Players().Link(sent.device, player);
        const Records records = Signed(player, sent.device, sent.records.Get(Identity, Json::object()));
        return sent.HasCity() ? AskForWorlds(player, sent, records) : Container(Verdict::NewPlayer, records);
    }

    /// Returns the server's copies of records that the device cannot read. With a list come all records that it names.
    Records MissingRecords(const std::string& player, const Sent& sent) {
        Records missing;
        const Records save = sent.wanted.empty() ? Records() : Read(player);
        for (const std::string& key : sent.wanted) {
            const Json* record = save.Find(key);
            if (!record || key == ReceivedGifts) continue;  // the list of gifts is restored when gifts are given
            missing[key] = *record;
            if (!record->is_array()) continue;
            for (const Json& name : *record)
                if (const Json* item = name.is_string() ? save.Find(key + "_" + name.get<std::string>()) : nullptr)
                    missing[key + "_" + name.get<std::string>()] = *item;
        }
        // Gives the device a new mark (the number of its copy) if its mark is damaged, or came with the backup of
        // another phone: with the same mark, the two would pass for one device.
        if (Players().FindByCopy({sent.mark, sent.device}) != player)
            missing[Mark] = MarkRecord(Players().AddCopy(player, sent.device));
        return missing;
    }

    /// Accepts the device's save with the records in `given`, and asks for the worlds. The request with the worlds does
    /// not name its device, so another device of the player has to wait its turn.
    std::string AskForWorlds(const std::string& player, const Sent& sent, const Records& given) {
        constexpr int MostSeconds = 5;  // or a player who gives up on a slow phone could not go on with a tablet
        Half& half = _waiting[player];
        if (half.Device != sent.device && _server.Time < half.End) throw RefusedRequest(Refusal::UserSyncFail);
        half = {sent.records, sent.device, _server.Time + MostSeconds};
        for (const auto& [key, record] : given) half.Records[key] = record;
        return Container(Verdict::SendWorlds, given);
    }

    std::string Give(const std::string& player, const std::string& device, Verdict verdict) {
        Records save = Read(player);
        PutGiftsInto(save, player);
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
    struct Half {
        ::Records Records;
        std::string Device;
        std::int64_t End = 0;
    };
    std::map<std::string, Half> _waiting;         // saves whose worlds have not come yet, by player
    std::map<std::string, std::string> _leaving;  // by player: the device that was last offered another city
};

}  // namespace

bool IsNamedInSave(const Players& players, const std::string& player, const std::string& giftId) {
    return IsIn(Json::parse(players.Read(player, ReceivedGifts), nullptr, false), giftId) ||
           !players.Read(player, RecordOfGift(giftId)).empty();
}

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
