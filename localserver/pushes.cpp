/*
 * Queues pushes in memory for each device token. Send reads the tokens from the player's saved
 * record and gives each queue its own copy, and Take empties one queue as JSON. SendGift stores
 * the gift with the players before announcing it, so a lost push loses no gift.
 */
#include "localserver/pushes.h"

#include <fmt/format.h>

#include <utility>

#include "localserver/players.h"

void Pushes::Content::Describe(Fields<Content>& f) {
    f("Title", &Content::Title);
    f("Body", &Content::Body);
    f("UserInfo", &Content::UserInfo);
}

// GiftId is not listed, as it serves only the check in `Take`.
void Pushes::Push::Describe(Fields<Push>& f) {
    f("Id", &Push::Id);
    f("Content", &Push::Content);
}

std::vector<std::string> Pushes::TokensOf(const std::string& player) const {
    struct Identity {
        std::vector<std::string> Tokens;
        static void Describe(Fields<Identity>& f) { f("FirebaseIds", &Identity::Tokens, RowsOrObject); }
    } identity;
    try {
        for (const Players::Record& record : _players.Records(player))
            if (record.Key == "AuthentificationManager_User") FromJson(record.Json, identity);
    } catch (const JsonError&) {
        return {};  // the receiver's damaged record is not the sender's fault
    }
    return identity.Tokens;
}

void Pushes::Send(const std::string& player, const Content& content, const std::string& giftId) {
    constexpr std::size_t MostWaiting = 50;
    // The time in a push's id keeps a game that outlives the server from taking a new push for an old one.
    const Push push{fmt::format("{}-push-{}", _time, ++_sent), content, giftId};
    for (const std::string& token : TokensOf(player)) {
        std::vector<Push>& waiting = _waiting[token];
        // The oldest push makes room, so a device that never fetches cannot fill the memory.
        if (waiting.size() >= MostWaiting) waiting.erase(waiting.begin());
        waiting.push_back(push);
    }
}

bool Pushes::SendGift(const std::string& player, int sid, int count) {
    if (!_players.Exists(player)) return false;
    const std::string id = _players.AddGift(player, {PushedGiftsKey, sid, count}, _time);
    // Doubled braces print as single ones. The result is JSON inside a string, because UserInfo
    // holds only text.
    const std::string gift = fmt::format(R"({{"reward":[{{"Key":{},"Value":{}}}],"Id":"{}"}})", sid, count, id);
    Send(player, {"A gift for you", "It is waiting at the harbour.", {{"remotePushData", gift}}}, id);
    return true;
}

std::string Pushes::Take(const std::string& token) {
    std::vector<Push> pushes = std::exchange(_waiting[token], {});
    // The lookup above creates an entry even for an unknown token.
    _waiting.erase(token);
    // Gifts received since the push was queued are no longer stored, so their pushes are dropped.
    std::erase_if(pushes, [this](const Push& push) { return !push.GiftId.empty() && !_players.HasGift(push.GiftId); });
    return ToJson(pushes);
}
