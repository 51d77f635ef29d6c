/*
 * Starts a real LocalServer and talks to it over loopback sockets. The client writes raw bytes, so
 * the tests can send requests that a proper HTTP library would not let through: too large, wrongly
 * labelled or never finished. What the server answers shows in the text that comes back, and what
 * it let through to the game shows in Requests().
 */
#include "localserver/local_server.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <list>

#include "engine/core/codec.h"
#include "support/temporary_folder.h"

namespace {

/// A client that sends whatever it likes, and waits four seconds at most.
class RawClient {
public:
    explicit RawClient(const std::string& url) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // The last colon is the one before the port; an earlier one follows the scheme.
        address.sin_port = htons(std::uint16_t(std::stoi(url.substr(url.rfind(':') + 1))));
        const timeval patience{4, 0};
        for (const int way : {SO_RCVTIMEO, SO_SNDTIMEO})
            setsockopt(_socket, SOL_SOCKET, way, &patience, sizeof patience);
        EXPECT_EQ(connect(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    }
    ~RawClient() { close(_socket); }

    // The server may hang up while a large request is still being sent. Without MSG_NOSIGNAL that
    // would raise SIGPIPE and end the whole test program.
    void Send(std::string_view bytes) const { send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    std::string Answer() const {
        std::string answer;
        char buffer[4096];
        // Ends when the server closes the connection, or with -1 after an error or when the time
        // is up. A server that keeps the connection open thus costs four seconds but does not hang
        // the test.
        for (ssize_t count; (count = read(_socket, buffer, sizeof buffer)) > 0;)
            answer.append(buffer, std::size_t(count));
        return answer;
    }

private:
    const int _socket = socket(AF_INET, SOCK_STREAM, 0);
};

class LocalServerTest : public testing::Test {
protected:
    LocalServerTest() {
        folder.Write("bundles/Art/town.zip", "houses");
        // It lies in the data folder, one level above the bundles, where "../secret" would lead.
        folder.Write("secret", "secret");
        LocalServer::Options options;
        options.Data = folder.Path();
        options.Bundles = folder / "bundles";
        // The server is optional so that it starts only now, with the files in place.
        server.emplace(options);
    }

    std::string Ask(const std::string& request) const {
        const RawClient client(server->Url());
        client.Send(request);
        return client.Answer();
    }
    std::string Get(const std::string& file, const std::string& headers = {}) const {
        // Extra headers must bring their own line ends; the last "\r\n" here is the empty line
        // that closes the head.
        return Ask(fmt::format("GET /resources/AssetBundles/a/b/c/{} HTTP/1.1\r\n{}\r\n", file, headers));
    }
    std::string Post(const std::string& body, const std::string& headers = {}) const {
        return Ask(fmt::format("POST / HTTP/1.1\r\nContent-Length: {}\r\n{}\r\n{}", body.size(), headers, body));
    }

    const TemporaryFolder folder;
    std::optional<LocalServer> server;
};

TEST_F(LocalServerTest, ServesBundlesWholeAndNothingBesideThem) {
    EXPECT_TRUE(Get("Art/town.zip").ends_with("\r\n\r\nhouses"));
    // The range is ignored. Three times the same part must not multiply the answer.
    EXPECT_TRUE(Get("Art/town.zip", "Range: bytes=0-5,0-5,0-5\r\n").ends_with("\r\n\r\nhouses"));
    // "%2e" is a dot and "%2f" a slash, so the path has to be judged after it has been decoded.
    for (const char* file : {"../secret", "%2e%2e/secret", "Art/..%2f..%2fsecret"})
        EXPECT_TRUE(Get(file).starts_with("HTTP/1.1 404")) << file;
}

TEST_F(LocalServerTest, ReadsNoMoreThanARequestNeeds) {
    // The checksum is right, so the size alone keeps the next two requests out of Requests().
    const std::string time = R"(data={"ctr":"user","act":"time"}&pid=5&crc=)" + Md5("usertime5");
    Post(time + "&x=" + std::string(2 * LargestRequest, 'x'));
    std::string headers;
    while (headers.size() < LargestRequest + 100'000) headers += "X: " + std::string(4000, 'x') + "\r\n";
    Post(time, headers);
    EXPECT_EQ(server->Requests(), std::vector<std::string>());
    Post(time, "Content-Encoding: gzip\r\n");
    // The body is plain text in spite of its header and is read as it stands.
    EXPECT_EQ(server->Requests(), std::vector<std::string>{"user/time"}) << "a body is never unpacked";
}

TEST_F(LocalServerTest, SharesItsPortWithNobody) {
    const std::string url = server->Url();
    LocalServer::Options second;
    // Another data folder leaves the port as the only thing both servers would share.
    second.Data = folder / "bundles";
    second.Port = std::stoi(url.substr(url.rfind(':') + 1));
    EXPECT_THROW(LocalServer{second}, std::runtime_error);
}

TEST_F(LocalServerTest, NamesTheContentThatItCannotRead) {
    for (const char* name : {"RuntimeModels/AppConfigRoot.json", "GameData/OfflineDataModel.json"}) {
        folder.Write(name, "{");
        try {
            LocalServer::Options().ReadConfiguration(folder.Path());
            ADD_FAILURE() << "it is read";
        } catch (const std::runtime_error& e) {
            EXPECT_NE(std::string(e.what()).find(folder / name), std::string::npos) << e.what();
        }
        // Mends the file again, so that the next round can fail only because of the other one.
        folder.Write(name, "{}");
    }
}

TEST_F(LocalServerTest, SlowClientsHoldUpNobody) {
    // A list leaves its elements where they are. A growing vector would copy the clients and
    // destroy the old ones, which closes their sockets.
    std::list<RawClient> slow;
    // These requests never end, and their connections stay open while the next line asks for a
    // bundle.
    for (int i = 0; i < 4; ++i) slow.emplace_back(server->Url()).Send("GET /2");
    EXPECT_TRUE(Get("Art/town.zip").ends_with("houses"));
}

}  // namespace
