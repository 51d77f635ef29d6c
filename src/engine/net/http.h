#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/current.h"
#include "engine/scene/routine.h"

/// How a request ended. An answer that breaks off is a network error without a body, so that nobody reads half an
/// answer.
struct HttpResult {
    bool IsNetworkError = false;  // no whole answer came
    bool IsHttpError = false;     // the server answered with 400 and up
    bool IsStorageError = false;  // the answer is not whole because its file could not be written
    std::string Error;            // what went wrong; "Request timeout" when time ran out; else empty
    int Code = 0;                 // 0 without an answer
    std::string Body;             // empty when it went into a file
    std::int64_t Bytes = 0;       // of the body, as far as it came

    bool IsOk() const { return !IsNetworkError && !IsHttpError; }
};

/// The fields of a form in the order in which they are sent.
using HttpForm = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
    struct Attachment {
        std::string Field;
        std::filesystem::path File;
        std::string Name;  // under which the server gets it
    };

    std::string Url;
    int Timeout = 0;                    // seconds for the whole request; 0: no limit while data comes
    std::optional<HttpForm> Form = {};  // posted URL-encoded, in chunks; with an attachment in parts
    std::optional<Attachment> Attached = {};
    std::filesystem::path SaveTo = {};    // the body goes there instead of into the result
    std::int64_t LargestBody = 64 << 20;  // in bytes; a larger body is an error
};

class HttpCall;

/// Sends requests over http and https. They go on from frame to frame and cost nothing when there are none.
///
///     HttpResult answer = co_await Http::Get(url, 15);
///     Http::Post(url, form).Then(this, [this](const HttpResult& answer) { ... });
///
/// Time-outs count by the application's clock. A stepped clock stands still while the server thinks: everything is sent
/// and answered inside `Poll`, in the order of the calls, so that a script that plays the game goes the same way every
/// time.
class Http : public Current<Http> {
public:
    Http();
    ~Http();

    using Current<Http>::Get;
    static HttpCall Get(std::string url, int timeout = 0);
    static HttpCall Post(std::string url, HttpForm form, int timeout = 0);
    static HttpCall Send(HttpRequest request);

    /// Called by the frame loop, before routines: hands over the answers that have come.
    void Poll();
    /// Whether any request is still unanswered.
    bool IsBusy() const;
    /// Holds up the game until all requests are answered. With a stepped clock, `Poll` does that by itself.
    void WaitForAnswer();
    /// Called when the game leaves the screen, after which no frame goes on with its requests: waits a short moment for
    /// answers. True when everything is answered.
    bool SendOff();

    /// How many seconds each answer takes, for scripts that try out a slow network; infinity loses the answers.
    double AnswerDelay = 0;
    /// How many seconds of the machine a stepped clock stands still for a silent server. After that the clock goes on,
    /// and with it the request's time-out.
    int Patience = 10;

private:
    friend class HttpCall;
    struct Transfer;
    Transfer& Begin(HttpRequest request);
    void Perform(int milliseconds);
    void Deliver(Transfer& transfer);

    void* _multi;
    std::vector<std::unique_ptr<Transfer>> _transfers;  // in the order of their calls
    bool _isPolling = false;
};

/// One request, which is sent when it is awaited, started or run, and cancelled when this object goes out of scope.
class HttpCall final : public Wait {
public:
    explicit HttpCall(HttpRequest request);
    HttpCall(const HttpCall&) = delete;
    ~HttpCall() override;

    /// Sends the request, to watch its progress or await it later.
    void Start();
    bool IsDone() const;
    std::int64_t Received() const;
    std::int64_t Expected() const;  // 0 while unknown

    /// Sends the request, which then no longer needs this object. The handler is called in the frame in which the
    /// answer comes, before routines, but not when the owner is gone.
    void Then(const Watched* owner, std::function<void(const HttpResult&)> handler) &&;
    void Then(std::function<void(const HttpResult&)> handler) &&;

    /// Sends the request and holds up the whole game until the answer is there: only for the last request before the
    /// application ends.
    HttpResult RunNow() &&;

    HttpResult await_resume();

private:
    bool Begin(routine_detail::Run& run) override;

    std::optional<HttpRequest> _request;  // until it is sent
    Ref<Http::Transfer> _transfer;
};
