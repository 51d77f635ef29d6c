#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "localserver/game_server.h"
#include "localserver/units_constructor.h"

/// What goes wrong with the server on purpose, so that the game can be seen to bear it.
struct Trouble {
    enum class Kind {
        Offline,  // takes no request
        Error,    // refuses with a code of the game
        Status,   // answers with a status of HTTP
        Body,     // answers something else
        Drop,     // does what it is asked, but the answer is lost
        Repeat,   // does what it is asked, but gives the answer before once more
    };
    Kind What = Kind::Offline;
    int Code = 0;
    std::string Body;
    std::string Request;  // "user/sync" or "content", when only that one is meant
    bool IsOnce = false;
};

/// The game server and the content server for one machine, on loopback only: it believes whoever a request
/// says it comes from. Requests are answered in the order in which they came, see `BoundedServer`.
class LocalServer {
public:
    struct Options {
        std::filesystem::path Data;     // the players are kept there
        std::filesystem::path Bundles;  // what the content server offers
        std::filesystem::path Content;  // what build_content has made
        std::filesystem::path Sources;  // content/ or a copy, which developers' tools change; none: they are refused
        /// Of these tools, from the environment: CONTENT_ADMIN_KEY and CONSTRUCTOR_ADMIN_PASSWORD.
        std::string AdminKey, ConstructorPassword;
        int Port = 0;      // 0: a free one
        std::string Salt;  // signs the requests
        std::string RequiredVersion;
        DesignRules Design;
        std::vector<PromoCode> PromoCodes;
        std::string MayorSave;  // of which the made-up players' towns are made
        /// For driven games: the server's time is the latest that any game has told with a request.
        bool FollowsGames = false;

        /// Salt, version and design data as the game has them that is built with this content, and the tools' keys.
        void ReadConfiguration(const std::filesystem::path& content);
    };
    /// Throws `std::runtime_error` when the port is taken.
    explicit LocalServer(const Options& options);
    ~LocalServer();

    std::string Url() const;
    /// Answers 204, as the internet does while the game server is down.
    static constexpr const char* ConnectivityCheckPath = "/204";
    std::string ConnectivityCheckUrl() const { return Url() + ConnectivityCheckPath; }

    // ---- from any thread
    void SetTime(std::int64_t unixTime);
    /// For the switches and figures of the game server itself.
    void Change(const std::function<void(GameServer&)>& change);
    void Change(const std::function<void(UnitsConstructorServer&)>& change);
    void Add(Trouble trouble);
    void EndTroubles();
    /// When even the internet is gone.
    void SetInternet(bool works);
    /// What it was asked since its start: "user/time", "GET /resources/...".
    std::vector<std::string> Requests() const;

private:
    struct Http;
    std::unique_ptr<Http> _http;
};
