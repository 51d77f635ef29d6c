/*
 * Follows a request from its packed and signed form to the one callback that ends it. Most tests
 * talk to the local game server; those that need hand-written answers put a loopback server in its
 * place. They also cover sending again after a pause, setting the clock from answers, the blocking
 * call for the editor, uploads to the content server, and the masking of player ids in a request's
 * text.
 */
#include "server/requests/web_request_service.h"

#include <fstream>

#include "engine/core/clock.h"
#include "engine/core/codec.h"
#include "engine/net/http.h"
#include "engine/net/loopback_server.h"
#include "server/fixture.h"
#include "server/requests/content_operations.h"
#include "server/requests/redacted.h"
#include "server/requests/string_compressor.h"

namespace {

TEST_F(ServerTest, TheEnvelopeIsWhatTheServerReads) {
    // Five characters, six bytes: the length counts bytes.
    const std::string packed = *FromBase64(StringCompressor::CompressString("Дача!"));
    // Four Cyrillic letters of two bytes and one "!" make 9, stored lowest byte first ahead of the
    // packed text. The explicit 4 keeps the zeros, at which a plain literal would end.
    EXPECT_EQ(packed.substr(0, 4), std::string("\x09\0\0\0", 4));
    EXPECT_EQ(Inflate(packed.substr(4), 100), "Дача!");

    // The fraction is dropped and the offset added: 1767603600 + 10800 = 1767614400, the number
    // that closes the signed text below.
    Clock::Get().SetWall(1767603600.9, 3 * 3600);
    const auto signature = WebRequestService::MessageDigest5("0usertime");
    EXPECT_EQ(signature.Pid, 1767603600 + 3 * 3600) << "local time";
    EXPECT_EQ(signature.Crc, Md5(config.RequestSalt + "0usertime1767614400"));

    WWWPostData request("friend", "list", R"({"Name":"Zoë"})");
    // The data travels as a string inside the JSON, so its quotes are escaped once, while the ë
    // stays as it is.
    EXPECT_EQ(ToJson(request.WWWFormData), R"({"uID":"0","ctr":"friend","act":"list","data":"{\"Name\":\"Zoë\"}"})");
    EXPECT_EQ(Ask("friend", "list", R"({"Ids":{"ServerId":["77"]}})"), "complete []");
    // The salt changes on the application's side alone, so the signature no longer matches the
    // server's.
    config.RequestSalt = "another";
    EXPECT_EQ(Ask("user", "time"), "exception 1 1 - Hacker detected/n");
}

TEST_F(ServerTest, EachAnswerEndsInOneCallback) {
    // Error codes and unreadable bodies end in the exception callback, a bad HTTP status or
    // silence in the timeout one. An object without fields still counts as success with null data,
    // but a bare null is an exception with code -1.
    const std::pair<const char*, const char*> cases[] = {
        {"online", "complete null"},
        {"error 4", "exception 4 4 - User sync fail/nSync fail"},
        {"error 14", "exception 14 14 - Undefined user/n"},
        {"error 99", "exception 99 99 - 404/n"},
        {"body {}", "complete null"},
        {R"(body "")", "exception -1 -1 - 404/n"},
        {"body null", "exception -1 -1 - 404/n"},
        {"body <html>", "exception 0 608 - Corrupted result string/n<html>"},
        {"status 500", "timeout 500:HTTP error 500"},
        {"delay forever", "timeout 0:Request timeout"}};
    for (const auto& [trouble, said] : cases) {
        // Going online first keeps the trouble of one case out of the next.
        Play("server online ; server " + std::string(trouble));
        EXPECT_EQ(Ask("user", "time"), said) << trouble;
    }
    Play("server online");
    for (const char* lost : {"server offline", "server drop next"}) {
        Play(lost);
        // Only the kind of callback is checked for a lost connection, not its reason.
        EXPECT_TRUE(Ask("user", "time").starts_with("timeout ")) << lost;
        Play("server online");
    }
    EXPECT_EQ(Ask("user", "fly"), "exception 12 12 - Undefined action/n");
}

TEST_F(ServerTest, WhatBreaksOffWhileThePhoneSleepsIsSentAgain) {
    for (const bool isAgain : {true, false}) {
        // The answer would take two seconds and the pause begins after one, so the connection
        // breaks while the game is away. The drop holds for one request, so a second try gets
        // through; without IsNeedSendAgain the break is reported as a timeout.
        Play("server delay 2 ; server drop next");
        std::string said;
        WWWPostData request("user", "time");
        request.IsNeedCheckVersion = false;
        request.IsNeedSendAgain = isAgain;
        request.OnComplete = [&](const JsonText&) { said += "complete"; };
        request.OnTimeout = [&](const std::string&) { said += "timeout"; };
        WebRequestService::SendWebRequestAsync(std::move(request));
        Play("wait 1 ; pause 600 ; wait 10");
        EXPECT_EQ(said, isAgain ? "complete" : "timeout");
    }
}

TEST_F(ServerTest, OnlyGoodAnswersSetTheClock) {
    EXPECT_EQ(UnixTime::NowTime(), 0);
    // An answer that carries an error must leave the clock at 0.
    Play("server error 4 next");
    Ask("user", "time");
    EXPECT_EQ(UnixTime::NowTime(), 0);
    WWWPostData request("user", "time");
    request.IsNeedCheckVersion = false;
    std::int64_t seen = 0;
    request.OnComplete = [&](const JsonText&) { seen = UnixTime::NowTime() + UnixTime::PastMidnight(); };
    Run(WebRequestService::SendWebRequest(request));
    // Whole division cuts the time down to midnight: 200000 / 86400 * 86400 = 172800. Both values
    // are added up inside the callback, so one that was set late would show.
    EXPECT_EQ(seen, ServerTime() + ServerTime() / 86400 * 86400) << "both are set before the callback";
}

TEST_F(ServerTest, AnErrorThatNeverEndsLeavesTimeForAnotherTry) {
    Http::Get().Patience = 1;
    int asked = 0;
    LoopbackServer gateway([&](const std::string&) {
        // The first answer promises nine bytes and then falls silent, so the transport has to give
        // up on it before the second try.
        return ++asked == 1 ? "HTTP/1.1 504 No\r\nContent-Length: 9\r\n\r\n" + std::string(LoopbackServer::Silence)
                            : LoopbackServer::Ok(R"({"x":{"data":5},"data":[1, {"a":"}\""}] ,"error":0})");
    });
    WWWPostData request("user", "time");
    request.IsNeedCheckVersion = false;
    request.URL = gateway.Url();
    request.Timeout = 2.5f;  // of which the transport takes two seconds
    // The data comes out as it was written, with its inner space. The "data" nested in "x" is
    // passed over, and the brace within a string does not end the value.
    EXPECT_EQ(Ask(request), R"(complete [1, {"a":"}\""}])");
    // Two seconds are used up by the stalled answer alone. Setting asked back to 0 brings that
    // answer back.
    request.Timeout = 2;
    asked = 0;
    EXPECT_EQ(Ask(request), "timeout Request timeout");
}

TEST_F(ServerTest, TheLastWordsAreSpokenAtOnce) {
    std::string player;
    server.Server().Change([&](GameServer& game) {
        player = game.Players().Create();
        game.Players().Write(player, "VipManager_User", "{}");
    });
    std::string said;
    WWWPostData request("user", "wipe", "", player);
    request.OnComplete = [&](const JsonText& data) { said = data.Text; };
    // No frame runs between this call and the checks: it returns with the callback already made.
    // It also leaves the clock untouched.
    WebRequestService::SendWebRequestInEditor(request);
    EXPECT_EQ(said, "[]");
    EXPECT_EQ(UnixTime::NowTime(), 0);
    server.Server().Change([&](GameServer& game) { EXPECT_FALSE(game.Players().Exists(player)); });
}

TEST_F(ServerTest, FilesForTheContentServerArriveWholeOrNotAtAll) {
    std::vector<std::string> answers;
    LoopbackServer content([&](const std::string&) {
        // Answers are used up from the front, so every send must bring one for each request it
        // causes.
        const std::string answer = answers.front();
        answers.erase(answers.begin());
        return LoopbackServer::Ok(answer);
    });
    config.DevelopmentServerRootUrl = content.Url();
    const auto file = folder / "map.json";
    std::ofstream(file) << "{}";
    const auto send = [&](std::vector<std::string> says) {
        answers = std::move(says);
        WebRequestService::SendFileToServer(file, "app/data/", "bay.json", "secret", false);
    };
    EXPECT_NO_THROW(send({"Success"}));
    const std::string request = content.Requests().at(0);
    for (const std::string& part :
         {std::string("POST /receivers/bundles/develop.php"), std::string("secret"), std::string("app/data/"),
          std::string("Upload"), Md5("{}"), std::string("bay.json")})
        EXPECT_NE(request.find(part), request.npos) << part;
    // A wrong hash is answered by sending the file once more; a second one in a row gives up, and
    // "Cancel" gives up at once.
    EXPECT_NO_THROW(send({"HashNotEquals", "Success"}));
    EXPECT_THROW(send({"HashNotEquals", "HashNotEquals"}), std::runtime_error);
    EXPECT_THROW(send({"Cancel"}), std::runtime_error);
    // 1 + 2 + 2 + 1 requests over the four calls.
    EXPECT_EQ(content.Requests().size(), 6u);
}

TEST(Redacted, HidesWhoThePlayerIs) {
    const char* request = R"({"uID":"77","ctr":"user","act":"state","data":)"
                          R"("{\"AuthentificationManager_User\":{\"ServerId\":\"77\",\"FirebaseIds\":[\"tok\",\"en\"],)"
                          R"(\"FbProfileId\":\"\"},\"Name\":\"Player 77\",\"Level\":3}"})";
    const std::string shown = Redacted(request);
    // The last one is looked for with its backslash, because a plain "en" also occurs inside
    // "Authentification".
    for (const char* secret : {"77", "tok", "en\\"}) EXPECT_EQ(shown.find(secret), shown.npos) << shown;
    EXPECT_NE(shown.find(R"(\"Level\":3)"), shown.npos);
    // The closing quote may be missing, so the masking cannot rely on well-formed JSON.
    EXPECT_EQ(Redacted(R"({"FirebaseIds":["tok)"), R"({"FirebaseIds":***)") << "also when it is cut off";
    // The Id in Profile is masked, but the one in Unit has to stay readable.
    EXPECT_EQ(Redacted(R"({\"Profile\":{\"Id\":\"77\",\"Common\":{\"FacebookId\":\"88\"}},\"Unit\":{\"Id\":5}})"),
              R"({\"Profile\":{\"Id\":***,\"Common\":{\"FacebookId\":***}},\"Unit\":{\"Id\":5}})");
}

}  // namespace
