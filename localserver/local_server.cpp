/*
 * Runs the game's HTTP server on a thread of its own and lets test scripts spoil its answers. A
 * request to the game server or the units constructor is unpacked and checked, then handed to the
 * game's rules, and its answer goes out through one function, which also carries out the faults
 * that scripts have ordered. Uploads from developers' tools take the same way out, while asset
 * bundles, pushes and gifts have handlers of their own. Handlers and the calls from other threads
 * share one state behind a single lock, so requests take effect one after another. The options
 * have to be filled before the server is made, since it keeps its own copy of them.
 */
#include "localserver/local_server.h"

#include <fmt/format.h>
#include <httplib.h>

#include <cstdlib>
#include <mutex>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/assets/data_file.h"
#include "localserver/bounded_server.h"
#include "localserver/content_uploads.h"

namespace {

/// Ends the connection in the middle of the answer, as if the network had failed.
void HangUp(httplib::Response& response) {
    // Promises a body of one byte and then fails to deliver it, which makes the library close the
    // connection instead of completing the answer.
    response.set_content_provider(1, "text/plain", [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
}

}  // namespace

// Sets only what the built content and the environment provide. The caller still has to choose the
// folders for data, bundles and sources, the port and whether the time follows the games. An
// exception can leave the options partly filled.
void LocalServer::Options::ReadConfiguration(const std::filesystem::path& content) {
    struct Configuration {
        int AssetBundleVersion = 0, AppVersion = 0, ServerVersion = 0;
        std::string RequestSalt;
        static void Describe(Fields<Configuration>& f) {
            f("AssetBundleVersion", &Configuration::AssetBundleVersion);
            f("AppVersion", &Configuration::AppVersion);
            f("ServerVersion", &Configuration::ServerVersion);
            f("RequestSalt", &Configuration::RequestSalt);
        }
    } configuration;
    // Hands a file's text to `use`. With `otherwise` null the file is required and its absence
    // throws; else `otherwise` stands in for it, so without promo_codes.json the text is "[]" and
    // there are no promo codes.
    const auto read = [&](const char* name, const char* otherwise, const auto& use) {
        const auto file = content / name;
        const auto text = DataFile::Read(file);
        if (!text && !otherwise) throw std::runtime_error(file.string() + " is missing");
        try {
            use(text.value_or(otherwise ? otherwise : ""));
        } catch (const std::exception& e) {
            // A parser's message does not tell which file it was reading, so the error is thrown
            // anew with the file.
            throw DataFile::Damaged(file, e.what());
        }
    };
    read("RuntimeModels/AppConfigRoot.json", nullptr, [&](const auto& text) { FromJson(text, configuration); });
    Salt = configuration.RequestSalt;
    // Versions 3, 12 and 7 give "3.12.7".
    RequiredVersion = fmt::format("{}.{}.{}", configuration.AssetBundleVersion, configuration.AppVersion,
                                  configuration.ServerVersion);
    // The reads are nested because the design rules are made from both texts at once.
    read("files/models/AbTestModel.json", "{}", [&](const std::string& abTests) {
        read("files/models/BankDataModel.json", "{}",
             [&](const std::string& bank) { Design = DesignRules::Read(abTests, bank); });
    });
    read("files/server/promo_codes.json", "[]", [&](const auto& text) { FromJson(text, PromoCodes); });
    read("GameData/OfflineDataModel.json", "{}",
         [&](const auto& text) { MayorSave = ParseJson(text).value("/Mayor/SaveData"_json_pointer, ""); });
    // An unset variable becomes an empty string, as a std::string must not be made from a null
    // pointer.
    const auto environment = [](const char* name) -> std::string {
        const char* value = std::getenv(name);
        return value ? value : "";
    };
    Content = content;
    AdminKey = environment("CONTENT_ADMIN_KEY");
    ConstructorPassword = environment("CONSTRUCTOR_ADMIN_PASSWORD");
}

/// Answers HTTP requests on a thread of its own. What other threads use too is reached only behind `lock`.
struct LocalServer::Http {
    explicit Http(const Options& o)
        : options(o),
          game(o.Data / "players.sqlite"),
          constructor({o.Sources, o.Content / "files", o.Data, o.ConstructorPassword}),
          uploads(o.Sources, o.Data, o.AdminKey) {
        game.RequiredVersion = o.RequiredVersion;
        game.Design = o.Design;
        game.PromoCodes = o.PromoCodes;
        game.ReportsFolder = o.Data / "reports";
        game.MadeUp.MayorSave = o.MayorSave;
        using namespace httplib;
        // All handlers are registered before the thread starts to listen, so no request can meet a
        // half-built server.
        AddRequests("/", [this](const GameRequest& request) { return game.Answer(request); });
        AddRequests("/unitsconstructor.php",
                    [this](const GameRequest& request) { return constructor.Answer(game, request); });
        server.Get(ConnectivityCheckPath, [this](const Request&, Response& response) {
            const std::lock_guard guard(lock);
            if (!hasInternet) return HangUp(response);
            response.status = 204;
        });
        AddPushes();
        AddUploads();
        // The manifest's name in the address is also a folder's. It must be one plain word, so that no request reaches
        // files outside of the bundles' folder.
        server.Get(R"(/resources/AssetBundles/[^/]+/[^/]+/[^/]+/(\w+)/([^/]+))",
                   [this](const Request& request, Response& response) { AnswerContent(request, response); });
        // Both ways end with the real port or -1: the library returns the port it picked, but only
        // true or false for a port that it was told to take.
        port = options.Port == 0 ? server.bind_to_any_port("127.0.0.1")
                                 : (server.bind_to_port("127.0.0.1", options.Port) ? options.Port : -1);
        // Thrown while no thread runs yet: the destructor of a half-built object is not called,
        // and a running thread that nobody joins would end the program.
        if (port < 0) throw std::runtime_error(fmt::format("port {} is taken", options.Port));
        thread = std::thread([this] { server.listen_after_bind(); });
    }
    ~Http() {
        while (!server.is_running()) std::this_thread::yield();  // or it would miss the call to stop
        // The thread has to be joined before the members go, because handlers still at work use
        // them.
        server.stop();
        thread.join();
    }

    using Answering = std::function<std::string(const GameRequest&)>;

    void AddRequests(const char* path, Answering answering) {
        using namespace httplib;
        // Reads the request's body by hand: the HTTP library refuses forms of more than 8 KB.
        server.Post(path, [this, answering](const Request&, Response& response, const ContentReader& read) {
            std::string body;
            // The body arrives in pieces, and returning true asks for the next. The lock is taken
            // only afterwards, in `AnswerGame`, so a slow sender does not hold up the others.
            const bool isWhole = read([&](const char* data, std::size_t size) {
                body.append(data, size);
                return true;
            });
            if (isWhole) AnswerGame(body, response, answering);  // otherwise the library has set an error status
        });
    }

    void AddUploads() {
        using namespace httplib;
        server.Post("/receivers/bundles/develop.php", [this](const Request& request, Response& response) {
            const auto field = [&](const char* name) { return request.get_file_value(name).content; };
            const MultipartFormData file = request.get_file_value("file");
            const std::lock_guard guard(lock);
            // The name "upload" is what a `Trouble` has to give to hit this request, and what
            // `Requests` lists.
            Respond("upload", response, [&] {
                return uploads.Take(
                    {field("secret_key"), field("type"), field("path"), file.filename, field("md5"), file.content});
            });
        });
        server.Post("/app/data/jsonWorldData/sort.php", [this](const Request& request, Response& response) {
            const std::lock_guard guard(lock);
            Respond("sort", response, [&] { return uploads.Sort(request.get_param_value("fileName")); });
        });
    }

    /// Adds the requests for pushes and gifts. They do not go to the game server: `Requests` does not list them, and no
    /// `Trouble` that a test script orders affects them.
    void AddPushes() {
        server.Get("/pushes/(.+)", [this](const httplib::Request& request, httplib::Response& response) {
            const std::lock_guard guard(lock);
            if (!hasInternet) return HangUp(response);
            response.set_content(game.Pushes().Take(request.matches[1]), "application/json");
        });
        // At most nine digits are let through, so that `std::stoi` cannot overflow: 999999999
        // still fits an int. The first number stays text and may be longer.
        server.Post(R"(/gifts/(\d+)/(\d{1,9})/(\d{1,9}))",
                    [this](const httplib::Request& request, httplib::Response& response) {
                        const std::lock_guard guard(lock);
                        const auto& words = request.matches;
                        const bool isSent = game.Pushes().SendGift(words[1], std::stoi(words[2]), std::stoi(words[3]));
                        response.status = isSent ? 204 : 404;
                    });
    }

    // Finds the first trouble, in the order they were added, that fits the request; one without a
    // name fits all. With a lasting trouble for "user/sync" and then a nameless one for once,
    // "user/time" passes over the first, gets the second and removes it. A lasting trouble hides
    // later ones for the same request.
    std::optional<Trouble> TakeTrouble(const std::string& request) {
        for (auto trouble = troubles.begin(); trouble != troubles.end(); ++trouble) {
            if (!trouble->Request.empty() && trouble->Request != request) continue;
            // A copy, since erasing the entry ends the life of what the iterator points to.
            const Trouble found = *trouble;
            if (found.IsOnce) troubles.erase(trouble);
            return found;
        }
        return std::nullopt;
    }

    void AnswerGame(std::string_view body, httplib::Response& response, const Answering& answering) {
        const std::lock_guard guard(lock);
        GameRequest request;
        std::string answer;
        try {
            const FormFields form = ReadForm(body);
            request = ReadEnvelope(form, options.Salt);
            // The time only moves forward here: at 1000, a game that sends 900 leaves it and one
            // that sends 1200 sets it to 1200. A request refused by `ReadEnvelope` does not get
            // this far. The type is spelled out because `std::atoll` may return a different one
            // than `std::int64_t`.
            if (options.FollowsGames) game.Time = std::max<std::int64_t>(game.Time, std::atoll(form.at("pid").c_str()));
        } catch (const RefusedRequest& e) {
            answer = game.Refuse(int(e.Code), e.what());
        }
        // An empty `answer` means that the request was accepted, as a refusal always has text.
        // Refused ones are listed as "refused", and troubles can be ordered for them by that name.
        const std::string name = answer.empty() ? request.Name() : "refused";
        Respond(name, response, [&] { return answer.empty() ? answering(request) : answer; });
    }

    /// Answers a request, or spoils the answer by a `Trouble` that a test script ordered. The caller holds the lock.
    void Respond(const std::string& name, httplib::Response& response, const std::function<std::string()>& answering) {
        // Listed before any trouble strikes, so scripts also see the requests that got no answer.
        requests.push_back(name);
        const auto trouble = TakeTrouble(name);
        const auto is = [&](Trouble::Kind kind) { return trouble && trouble->What == kind; };
        if (is(Trouble::Kind::Offline)) return HangUp(response);
        if (is(Trouble::Kind::Status)) {
            response.status = trouble->Code;
            return;
        }
        std::string answer;
        if (is(Trouble::Kind::Error))
            answer = game.Refuse(trouble->Code);
        else if (is(Trouble::Kind::Body))
            answer = trouble->Body;
        else {
            // Kept by the request's name alone, whichever player sent it. Offline, Status, Error
            // and Body never get here, so they neither run the request nor change what is
            // remembered.
            std::string& last = lastAnswers[name];
            // The request is carried out even when an older answer is sent. If the first answer
            // was A and the second request would get B, Repeat sends A but remembers B, which the
            // next Repeat sends. Without an earlier answer the request gets its own.
            const std::string before = std::exchange(last, answering());
            answer = is(Trouble::Kind::Repeat) && !before.empty() ? before : last;
        }
        // Comes after the request was carried out: the server's state has changed although the
        // game hears nothing, and a later Repeat can still send the lost answer.
        if (is(Trouble::Kind::Drop)) return HangUp(response);
        response.set_content(answer, "application/json");
    }

    void AnswerContent(const httplib::Request& request, httplib::Response& response) {
        const std::lock_guard guard(lock);
        requests.push_back("GET " + request.path);
        // Troubles know content as "content", whatever the file, while the list of requests has
        // the full path. Kinds other than Status end the connection.
        if (const auto trouble = TakeTrouble("content")) {
            if (trouble->What != Trouble::Kind::Status) return HangUp(response);
            response.status = trouble->Code;
            return;
        }
        // Only the last two parts of the address choose the file: .../a/b/c/main/town is read from
        // main/town in the bundles' folder.
        const auto file = DataFile::Read(options.Bundles / request.matches[1].str() / request.matches[2].str());
        if (file)
            response.set_content(*file, "application/octet-stream");
        else
            response.status = 404;
    }

    // Never changes after the start, so it can be read without the lock.
    const Options options;
    // Guards the game, the constructor, the uploads and the scripts' settings and records below.
    // It is not recursive: `Respond` and `TakeTrouble` rely on their callers to hold it.
    mutable std::mutex lock;
    GameServer game;
    UnitsConstructorServer constructor;
    const ContentUploads uploads;
    std::vector<Trouble> troubles;
    // Heeded by the connectivity check and the polls for pushes; game requests, content and gifts
    // are answered regardless.
    bool hasInternet = true;
    std::vector<std::string> requests;
    std::map<std::string, std::string> lastAnswers;

    BoundedServer server;
    // Set before the thread starts and not changed later, which lets `Url` read it without the
    // lock.
    int port = 0;
    std::thread thread;
};

LocalServer::LocalServer(const Options& options) : _http(std::make_unique<Http>(options)) {}
// Defined here because deleting `Http` needs its full definition, which the header does not have.
LocalServer::~LocalServer() = default;

std::string LocalServer::Url() const {
    return fmt::format("http://127.0.0.1:{}", _http->port);
}

void LocalServer::SetTime(std::int64_t unixTime) {
    // `Change` takes the lock. With `FollowsGames`, a later request can still move the time
    // forward from here.
    Change([=](GameServer& game) { game.Time = unixTime; });
}
// `change` runs with the lock held, so it must not call this server's locking methods, such as
// `SetTime` or `Add`: the thread would wait for itself.
void LocalServer::Change(const std::function<void(GameServer&)>& change) {
    const std::lock_guard guard(_http->lock);
    change(_http->game);
}
void LocalServer::Change(const std::function<void(UnitsConstructorServer&)>& change) {
    const std::lock_guard guard(_http->lock);
    change(_http->constructor);
}
void LocalServer::Add(Trouble trouble) {
    const std::lock_guard guard(_http->lock);
    _http->troubles.push_back(std::move(trouble));
}
void LocalServer::EndTroubles() {
    const std::lock_guard guard(_http->lock);
    // The simulated internet and the remembered answers stay as they are.
    _http->troubles.clear();
}
void LocalServer::SetInternet(bool works) {
    const std::lock_guard guard(_http->lock);
    _http->hasInternet = works;
}
std::vector<std::string> LocalServer::Requests() const {
    const std::lock_guard guard(_http->lock);
    // The copy is made under the lock, so the caller can go through it while new requests arrive.
    return _http->requests;
}
