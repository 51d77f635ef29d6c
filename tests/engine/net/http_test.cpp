/*
 * Checks HTTP calls against a server in the same process that gives prepared answers. Most tests
 * run on a stepped clock: NetFrame polls the network and then advances the scene, so delays and
 * time-outs need no real waiting. Answers reach the caller through a handler given to Then,
 * through a routine that awaits the call, or directly from RunNow. The last two tests use a live
 * clock, where a download spreads over many polls.
 */
#include "engine/net/http.h"

#include "engine/scene/fixture.h"
#include "loopback_server.h"
#include "support/temporary_folder.h"

namespace {

class Caller : public Component {
public:
    std::vector<HttpResult> Answers;
    std::string Said;

    Routine Fetch(std::string url, int timeout) { Answers.push_back(co_await Http::Get(url, timeout)); }
    Routine StopAndFetch(std::string url) {
        // Stops the very routine that is running, before its request is made. It runs on to the
        // next line, but what it awaits there must not be sent.
        StopAll();
        Answers.push_back(co_await Http::Get(url));
    }
    Routine Await(HttpCall* call) {
        Answers.push_back(co_await *call);
        Said += "routine";
    }
};

class HttpTest : public SceneTest {
protected:
    void NetFrame(double seconds = 1.0 / 60) {
        // Polling comes first, so answers are there for the routines in the same frame. It also
        // means that time added by Frame counts for the network only at the next NetFrame.
        http.Poll();
        Frame(seconds);
    }
    HttpResult Fetch(const std::string& url, int timeout = 0) {
        caller.Start(caller.Fetch(url, timeout));
        NetFrame();
        // The newest answer, as the caller keeps those of earlier calls too.
        return caller.Answers.empty() ? HttpResult() : caller.Answers.back();
    }

    Http http;
    Caller& caller = scene->Create("caller").Add<Caller>();
};

TEST_F(HttpTest, PostsFormsInOrderAndInChunks) {
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok("{\"error\":0}"); });
    std::string said;
    // The value holds signs that would break a form if sent as they are, and a letter of two bytes
    // in UTF-8. The big field makes the body long enough to be sent in several pieces.
    Http::Post(server.Url() + "/game", {{"compressedData", "a+b=/ц&"}, {"crc", ""}, {"big", std::string(100'000, 'x')}},
               15)
        .Then(&caller, [&](const HttpResult& answer) { said = answer.Body; });
    EXPECT_TRUE(http.IsBusy());
    EXPECT_TRUE(server.Requests().empty()) << "a stepped clock sends in its frames only";
    NetFrame();
    EXPECT_EQ(said, "{\"error\":0}");
    EXPECT_FALSE(http.IsBusy());
    const std::string request = server.Requests().at(0);
    EXPECT_TRUE(request.starts_with("POST /game HTTP/1.1\r\n"));
    EXPECT_NE(request.find("Transfer-Encoding: chunked\r\n"), request.npos);
    EXPECT_NE(request.find("Content-Type: application/x-www-form-urlencoded\r\n"), request.npos);
    // Fields keep their order, and an empty one is still sent with its equals sign.
    EXPECT_NE(request.find("\r\ncompressedData=a%2Bb%3D%2F%D1%86%26&crc=&big=xxx"), request.npos);
}

TEST_F(HttpTest, SendsFilesInParts) {
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok("stored"); });
    const TemporaryFolder folder;
    folder.Write("upload", "what is in it");
    const std::string file = folder / "upload";
    HttpRequest request;
    request.Url = server.Url();
    request.Form = HttpForm{{"path", "Art/"}};
    // The name told to the server is separate from the path the file is read from.
    request.Attached = HttpRequest::Attachment{"file", file, "0_(bs).zip"};
    // RunNow gives the result at once, without any frames.
    EXPECT_EQ(Http::Send(request).RunNow().Body, "stored");
    const std::string sent = server.Requests().at(0);
    EXPECT_NE(sent.find("name=\"path\"\r\n\r\nArt/\r\n"), sent.npos);
    EXPECT_NE(sent.find("name=\"file\"; filename=\"0_(bs).zip\""), sent.npos);
    EXPECT_NE(sent.find("\r\n\r\nwhat is in it\r\n"), sent.npos);

    // The same request is used again, which shows that the file is read when sending and not when
    // the request is set up.
    std::filesystem::remove(file);
    const HttpResult missing = Http::Send(request).RunNow();
    EXPECT_TRUE(missing.IsNetworkError);
    EXPECT_NE(missing.Error.find(file + " cannot be read"), missing.Error.npos);
}

TEST_F(HttpTest, GivesOneClearResultForEveryBadAnswer) {
    // Static, so the server's function can use it without capturing it.
    static const struct {
        const char* name;
        std::string answer;
        bool isNetworkError;
        int code;
        // An answer cut short gives no body at all, though its code is kept.
        std::string body;
    } cases[] = {
        {"nothing", "", true, 0, ""},
        {"nonsense", "\x16\x03\x01 what?", true, 0, ""},
        {"half a body", "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf", true, 200, ""},
        {"an error page", "HTTP/1.1 503 Busy\r\nContent-Length: 5\r\n\r\nlater", false, 503, "later"},
        {"half an error page", "HTTP/1.1 500 No\r\nContent-Length: 5\r\n\r\nla", true, 500, ""},
        {"no content", "HTTP/1.1 204 No Content\r\n\r\n", false, 204, ""},
        {"a file instead", "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n", true, 302,
         ""},
        {"itself for ever", "HTTP/1.1 302 Found\r\nLocation: /7\r\nContent-Length: 0\r\n\r\n", true, 302, ""},
    };
    // The digit after "GET /" picks the row, so there can be at most ten. The redirect to /7 leads
    // to itself only as long as its row stays at index 7.
    LoopbackServer server([](const std::string& request) { return cases[request[5] - '0'].answer; });
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const auto& expected = cases[i];
        SCOPED_TRACE(expected.name);
        const HttpResult result = Fetch(server.Url() + "/" + std::to_string(i));
        EXPECT_EQ(result.IsNetworkError, expected.isNetworkError);
        // Both kinds of error can hold at once: half an error page has the code 500 and is a
        // broken transfer too.
        EXPECT_EQ(result.IsHttpError, expected.code >= 400);
        EXPECT_EQ(result.Error.empty(), result.IsOk());
        EXPECT_EQ(result.Code, expected.code);
        EXPECT_EQ(result.Body, expected.body);
    }
    EXPECT_TRUE(Fetch("file:///etc/passwd").IsNetworkError);
    // Nothing is expected to listen on port 1, so the connection is refused.
    EXPECT_TRUE(Fetch("http://127.0.0.1:1/").IsNetworkError);
}

TEST_F(HttpTest, SavesToFilesAndBoundsThem) {
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok(std::string(500'000, 'b')); });
    HttpRequest request;
    request.Url = server.Url();
    const TemporaryFolder folder;
    request.SaveTo = folder / "download";
    const HttpResult whole = Http::Send(request).RunNow();
    EXPECT_TRUE(whole.IsOk()) << whole.Error;
    EXPECT_EQ(whole.Bytes, 500'000);
    EXPECT_EQ(std::filesystem::file_size(request.SaveTo), 500'000u);
    // One byte less than the answer. The file of the first download lies at the same path, and
    // after the failure neither it nor a part of the new one may remain.
    request.LargestBody = 499'999;
    const HttpResult tooLarge = Http::Send(request).RunNow();
    EXPECT_EQ(tooLarge.Error, "the answer is larger than 499999 bytes");
    EXPECT_FALSE(std::filesystem::exists(request.SaveTo));
    request.SaveTo = "/no/such/folder/file";
    EXPECT_EQ(Http::Send(request).RunNow().Error, "/no/such/folder/file cannot be written");
}

TEST_F(HttpTest, CountsTimeOutsByTheClock) {
    LoopbackServer server([](const std::string& request) {
        return request.starts_with("GET /silent") ? LoopbackServer::Silence : LoopbackServer::Ok("late");
    });
    http.Patience = 1;
    caller.Start(caller.Fetch(server.Url() + "/silent", 15));
    NetFrame(14);
    // 14.9 seconds so far, just short of the 15 allowed.
    NetFrame(0.9);
    EXPECT_TRUE(caller.Answers.empty());
    NetFrame(0.2);
    // The frame before brought the clock to 15.1, but after its poll, so the time-out shows only
    // here.
    NetFrame();
    ASSERT_EQ(caller.Answers.size(), 1u);
    EXPECT_TRUE(caller.Answers[0].IsNetworkError);
    EXPECT_EQ(caller.Answers[0].Error, "Request timeout");
    EXPECT_EQ(caller.Answers[0].Code, 0);

    http.AnswerDelay = 5;
    caller.Start(caller.Fetch(server.Url(), 15));
    // Asked second but answered first, since its 4 seconds end before the delay of 5.
    caller.Start(caller.Fetch(server.Url(), 4));
    NetFrame(3.9);
    NetFrame(0.2);
    ASSERT_EQ(caller.Answers.size(), 1u);
    // This poll sees 4.1 seconds and ends the shorter call. The frame then moves on to 5.1, and
    // the next poll delivers the other answer.
    NetFrame(1);
    ASSERT_EQ(caller.Answers.size(), 2u);
    EXPECT_EQ(caller.Answers[1].Error, "Request timeout");
    NetFrame();
    ASSERT_EQ(caller.Answers.size(), 3u);
    EXPECT_EQ(caller.Answers[2].Body, "late");
}

TEST_F(HttpTest, EndsWithWhoAsked) {
    LoopbackServer server([](const std::string& request) { return LoopbackServer::Ok(request.substr(4, 2)); });
    caller.Start(caller.StopAndFetch(server.Url()));
    NetFrame();
    EXPECT_TRUE(server.Requests().empty()) << "a stopped routine sends nothing";

    caller.Start(caller.Fetch(server.Url(), 0));
    // Stopping alone does not cancel the call. The frame frees the routine, and the call goes with
    // it.
    caller.StopAll();
    Frame();
    EXPECT_FALSE(http.IsBusy()) << "it is cancelled when its routine is freed";

    Caller& gone = scene->Create("gone").Add<Caller>();
    Http::Get(server.Url()).Then(&gone, [&](const HttpResult&) { caller.Said += "never"; });
    // The handler belongs to a component that is gone before the answer, so it must not run. The
    // exact text checked at the end would show it.
    gone.GetObject().Destroy();
    Frame();

    // Answers come in the order of the calls, each handler before its routine; a handler may cancel another call.
    std::optional<HttpCall> other;
    other.emplace(HttpRequest{server.Url() + "/3"});
    Http::Get(server.Url() + "/1").Then([&](const HttpResult& answer) { caller.Said += answer.Body; });
    Http::Get(server.Url() + "/2").Then([&](const HttpResult& answer) {
        caller.Said += answer.Body;
        other.reset();
    });
    // Started after the first two, so the second handler can still cancel it before its own answer
    // is handed out.
    other->Start();
    HttpCall watched(HttpRequest{server.Url() + "/4"});
    caller.Start(caller.Await(&watched));
    NetFrame();
    EXPECT_EQ(caller.Said, "/1/2routine");
    EXPECT_TRUE(watched.IsDone());
    // The answer is the path "/4", two bytes long.
    EXPECT_EQ(watched.Received(), 2);
    EXPECT_EQ(watched.Expected(), 2);
}

TEST(LiveHttpTest, GoesOnFromFrameToFrame) {
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok(std::string(20'000'000, 'b')); });
    Clock clock(Clock::Kind::Live);
    Http http;
    HttpCall download(HttpRequest{server.Url()});
    download.Start();
    int frames = 0;
    // The limit of 5000 polls, each after a millisecond, ends the test should the download hang.
    for (; !download.IsDone() && frames < 5000; ++frames) {
        usleep(1000);
        clock.Advance();
        http.Poll();
    }
    // Several frames must have passed, which shows that a poll does not wait for the whole answer.
    EXPECT_GT(frames, 3);
    EXPECT_EQ(download.Received(), 20'000'000);
}

TEST(LiveHttpTest, WhoLeavesWaitsForTheLastRequestButNotForASlowServer) {
    LoopbackServer server([](const std::string& request) {
        return request.find("quick") != request.npos ? LoopbackServer::Ok("") : LoopbackServer::Silence;
    });
    Clock clock(Clock::Kind::Live);
    Http http;
    for (const std::string what : {"quick", "slow"}) {
        HttpCall goodbye = Http::Post(server.Url(), {{"answer", what}});
        goodbye.Start();
        // True if the answer came, false if the server stayed silent. In both cases the request
        // itself must have arrived.
        EXPECT_EQ(http.SendOff(), what == "quick");
        EXPECT_NE(server.Requests().back().find(what), std::string::npos);
    }
}
}  // namespace
