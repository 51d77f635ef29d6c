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

/// A fault that test scripts let the server make, to see that the game copes with it.
struct Trouble {
    enum class Kind {
        Offline,  // takes no request
        Error,    // refuses with an error code of the game server
        Status,   // answers with an HTTP status
        Body,     // answers with a text of the drive's choice
        Drop,     // does what the request asks, but the answer is lost
        Repeat,   // does what the request asks, but repeats its answer to the last such request
    };
    Kind What = Kind::Offline;
    int Code = 0;
    std::string Body;
    std::string Request;  // "user/sync" or "content", when only that request is meant
    bool IsOnce = false;
};

/// The game server and the content server for one machine. Only this machine can reach them, since they do not check
/// that a request comes from the player whom it names. Requests are answered in their order, see `BoundedServer`.
class LocalServer {
public:
    struct Options {
        std::filesystem::path Data;     // the folder where the players are kept
        std::filesystem::path Bundles;  // the folder with what the content server offers
        std::filesystem::path Content;  // the folder that build_content has made
        std::filesystem::path Sources;  // content/ or a copy, for developers' tools to change; empty: refuses them
        /// The keys that developers' tools send, from the environment's CONTENT_ADMIN_KEY and
        /// CONSTRUCTOR_ADMIN_PASSWORD.
        std::string AdminKey, ConstructorPassword;
        int Port = 0;      // 0: any free one
        std::string Salt;  // part of each request's signature
        std::string RequiredVersion;
        DesignRules Design;
        std::vector<PromoCode> PromoCodes;
        std::string MayorSave;  // the save from which the made-up players' towns are made
        /// True when the server's time is the latest that any game has sent. For games played by test scripts, whose
        /// clocks do not follow the machine's.
        bool FollowsGames = false;

        /// Reads the signatures' salt, the version and the design data from the built content, so that they agree with
        /// the game's, and the keys of the developers' tools from the environment.
        void ReadConfiguration(const std::filesystem::path& content);
    };
    /// Starts the server. Throws `std::runtime_error` when the port is taken.
    explicit LocalServer(const Options& options);
    ~LocalServer();

    std::string Url() const;
    /// The page by which the game checks the internet: it answers 204 even while the game server is down.
    static constexpr const char* ConnectivityCheckPath = "/204";
    std::string ConnectivityCheckUrl() const { return Url() + ConnectivityCheckPath; }

    // ---- from any thread
    void SetTime(std::int64_t unixTime);
    /// Calls `change` with the game server, or the units constructor's, while no request is answered, so that it can
    /// safely read and change the server's state.
    void Change(const std::function<void(GameServer&)>& change);
    void Change(const std::function<void(UnitsConstructorServer&)>& change);
    void Add(Trouble trouble);
    void EndTroubles();
    /// Switches the simulated internet on or off. Without it, even the connectivity check and the pushes fail.
    void SetInternet(bool works);
    /// Returns the requests since the server's start, such as "user/time" and "GET /resources/...".
    std::vector<std::string> Requests() const;

private:
    struct Http;
    std::unique_ptr<Http> _http;
};
