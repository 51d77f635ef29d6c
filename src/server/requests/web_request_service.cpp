/*
 * Turns a request into a signed form, posts it and hands the outcome to one of the request's
 * callbacks. Both ways of sending share `Post`, `ReadAnswer` and `LogFailure`. The routine can
 * check the version first and may go through its loop several times, while the blocking way sends
 * once and leaves the game's clock alone. `ReadAnswer` chooses between `OnComplete` and
 * `OnException`; `OnTimeout` is for results that are not OK. Texts of requests and answers pass
 * through `Redacted` before they are logged.
 */
#include "server/requests/web_request_service.h"

#include <algorithm>
#include <array>

#include "engine/core/clock.h"
#include "engine/core/codec.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/net/http.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/failures/exceptions.h"
#include "foundation/scene/scene_navigator.h"
#include "server/configuration/app_config_root.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/requests/redacted.h"
#include "server/requests/string_compressor.h"
#include "server/requests/www_response_data.h"
#include "server/time/sleep_watch.h"
#include "server/time/unix_time.h"
#include "server/version/version_service.h"
#include "start/entry_point.h"

namespace {

// Decides in `Post` whether the JSON is packed, and in `ReadAnswer` whether a failed sync also
// goes to the crash report.
enum class Sending { Routine, Blocking };

/// How long a phone needs after its sleep until it has a network again.
constexpr double SecondsToWakeUp = 3;

// The text is redacted only after the check, so a build without a log does not search through long
// answers for nothing.
void LogTraffic(const char* what, std::string_view text) {
    if (AppConfigRoot::Get().BuildProfile.IsLogEnable()) Log::Info("{}{}", what, Redacted(text));
}

/// The part of a request that a log may show.
std::string Loggable(const WWWPostData& request) {
    // A confidential request shows only where it goes, such as "friend/list".
    const WWWFormData& form = request.WWWFormData;
    return request.IsConfidential ? form.ctr + "/" + form.act : ToJson(form);
}

// The signature covers the joined fields, not the JSON or its packed form. It is made anew on each
// call, so a request that is sent again carries a fresh pid, and the crc that belongs to it.
HttpCall Post(const WWWPostData& request, Sending sending) {
    const WebRequestService::Signature signature =
        WebRequestService::MessageDigest5(request.WWWFormData.ResultPacker());
    const std::string json = ToJson(request.WWWFormData);
    LogTraffic("REQUEST: ", request.IsConfidential ? Loggable(request) : json);
    HttpForm form{{"crc", signature.Crc},
                  {"pid", std::to_string(signature.Pid)},
                  {"version", std::to_string(AppConfigRoot::Get().ServerVersion)}};
    // The name of the first field tells the two forms apart: "compressedData" is packed, "data" is
    // plain JSON.
    if (sending == Sending::Routine)
        form.emplace(form.begin(), "compressedData", StringCompressor::CompressString(json));
    else
        form.emplace(form.begin(), "data", json);
    // The fraction is cut off: 14.6 seconds become 14, and 0.4 becomes 1.
    return Http::Post(request.URL, std::move(form), std::max(1, int(request.Timeout)));  // 0 would mean no timeout
}

void LogFailure(const HttpResult& result, const WWWPostData& request) {
    Log::Error(
        "www.isNetworkError: {}\nwww.isHttpError: {}\nwww.downloadHandler?.text: {}\nwww.error: {}\n"
        "www.responseCode: {}\nREQUEST: {}",
        result.IsNetworkError, result.IsHttpError, Redacted(result.Body), result.Error, result.Code,
        Redacted(Loggable(request)));
}

// Wraps the exception without throwing it, since `OnException` takes it as a pointer.
std::exception_ptr ErrorOf(int code, const std::string& text) {
    return std::make_exception_ptr(WebRequestException(
        fmt::format("{} - {}/n{}", code, WebRequestService::GetMessageByErrorCode(code), text), code));
}

// The callback is optional; without one the error is dropped here.
void Refuse(const WWWPostData& request, std::exception_ptr error) {
    if (request.OnException) request.OnException(error);
}

/// What the server adds to the error code when it refuses a request: mostly a text, sometimes a record.
std::string Details(const JsonText& data) {
    // Only a JSON text is unpacked, which takes off its quotes and escapes. A record stays as raw
    // JSON, and "null" becomes empty.
    if (!data.Text.starts_with('"')) return data.Text == "null" ? "" : data.Text;
    std::string text;
    FromJson(data.Text, text);
    return text;
}

/// Reads the server's answer and calls the request's callback. `seconds`: how long the answer took; none when it must
/// not set the game's clock.
void ReadAnswer(const WWWPostData& request, const std::string& body, std::optional<double> seconds, Sending sending) {
    LogTraffic("RESPONSE: ", body);
    // An answer without content gets the code -1, which is not in the table of messages, so the
    // exception's text begins with "-1 - 404".
    if (const std::string_view text = Trim(body); text.empty() || text == "null") {
        Log::Error("Request error  / Data: ");
        return Refuse(request, ErrorOf(-1, ""));
    }
    WWWResponseData answer;
    try {
        FromJson(body, answer);
    } catch (const JsonError&) {
        return Refuse(request, std::make_exception_ptr(CorruptedResultStingWebRequestException(Redacted(body))));
    }
    // Has to come after `FromJson` has accepted the body, because `DataOf` relies on valid JSON.
    const JsonText data = WWWResponseData::DataOf(body);
    if (answer.error == 0) {
        // The clock is set before `OnComplete` runs, so the callback already sees the server's
        // time. An answer without a time leaves the clock as it is.
        if (answer.Time > 0 && seconds) {
            UnixTime::SetServerTimeAsNowTime(answer.Time, *seconds);
            UnixTime::SetMidnightTime(answer.Midnight);
        }
        if (request.OnComplete) request.OnComplete(data);
        return;
    }
    const std::string details = Redacted(Details(data));
    const std::string line = fmt::format("Request error {} / Data: {}", answer.error, details);
    Log::Line(Log::Level::Error, line);
    // For a failed sync in a routine the caller gets just "Sync fail", while the details go to the
    // crash report.
    const bool isSyncFail = answer.error == WebRequestException::UserSyncFail && sending == Sending::Routine;
    if (isSyncFail) CloudServicesManager::CrashReport.Log(line);
    Refuse(request, ErrorOf(answer.error, isSyncFail ? "Sync fail" : details));
}

}  // namespace

// Takes the request by value, since the routine outlives the statement that started it and changes
// `Timeout` on the way. Each pass of the loop either ends the routine or has a reason to send
// again.
Routine WebRequestService::SendWebRequest(WWWPostData request) {
    for (;;) {
        if (request.IsNeedCheckVersion) {
            // Runs again on each pass, so a request that is repeated after a long sleep is also
            // checked again.
            co_await SceneNavigator::CoroutineStarter().Run(
                CoroutineUtils::Handling(VersionService::CheckVersion(), EntryPoint::ExceptionHandler));
            if (!VersionService::IsVersionValid()) co_return;
        }
        const double start = Clock::Get().RealTime();
        // Made before the request is sent, so that it notices a sleep at any moment of the wait.
        const SleepWatch watch;
        const HttpResult result = co_await Post(request, Sending::Routine);
        const float elapsed = float(Clock::Get().RealTime() - start);
        if (result.IsOk()) {
            // `RealTime` does not count sleep, so after one `elapsed` would be too short to tell
            // how old the server's time is. The answer is still used, but not for the clock.
            ReadAnswer(request, result.Body, watch.HasSlept() ? std::nullopt : std::optional(elapsed),
                       Sending::Routine);
            co_return;
        }
        InternetReachabilityManager::Doubt();
        // Such a repetition gets the full timeout again, unlike the one below.
        if (result.IsNetworkError && watch.HasSlept() && request.IsNeedSendAgain) {
            co_await RealSeconds(SecondsToWakeUp);
            continue;
        }
        // Sends the request again, in what is left of its time, if the server began to report an error but did not
        // finish its answer.
        const bool isSilentError = result.Error == "Request timeout" && result.IsHttpError;
        if (isSilentError && elapsed < request.Timeout) {
            // With a timeout of 15 seconds and an error after 4, the next pass has 11 left. Once a
            // pass uses up what it was given, the callback is told instead.
            request.Timeout -= elapsed;
            continue;
        }
        if (!isSilentError) LogFailure(result, request);
        // The reason is either the bare "Request timeout" or the response code, a colon and the
        // error.
        if (request.OnTimeout)
            request.OnTimeout(isSilentError ? result.Error : fmt::format("{}:{}", result.Code, result.Error));
        co_return;
    }
}

// Returns at once; the request moves into the routine, so the caller need not keep it.
void WebRequestService::SendWebRequestAsync(WWWPostData request) {
    SceneNavigator::StartCoroutine(SendWebRequest(std::move(request)));
}

void WebRequestService::SendWebRequestInEditor(const WWWPostData& request) {
    // Neither checks the version nor sends again, as there is no routine here that could wait.
    const HttpResult result = Post(request, Sending::Blocking).RunNow();
    if (result.IsOk()) return ReadAnswer(request, result.Body, {}, Sending::Blocking);
    LogFailure(result, request);
    if (request.OnTimeout) request.OnTimeout(result.Error);
}

WebRequestService::Signature WebRequestService::MessageDigest5(std::string_view input) {
    const Clock& clock = Clock::Get();
    // At Unix time 1700000000 in a zone two hours ahead, the pid is 1700007200. The cast drops
    // fractions of a second, so the signed text holds a whole number.
    const std::int64_t pid = std::int64_t(clock.UnixTime()) + clock.ZoneOffsetSeconds();
    return {Md5(fmt::format("{}{}{}", AppConfigRoot::Get().RequestSalt, input, pid)), pid};
}

const char* WebRequestService::GetMessageByErrorCode(int code) {
    static constexpr std::pair<int, const char*> messages[] = {
        {1, "Hacker detected"},
        {2, "Corrupted request"},
        {3, "UNDEFINED_PID"},
        {WebRequestException::UserSyncFail, "User sync fail"},
        {10, "Data lost"},
        {11, "Undefined controller"},
        {12, "Undefined action"},
        {13, "Server can`t parse Json"},
        {14, "Undefined user"},
        {15, "Sent string is Empty"},
        {20, "Can`t load user"},
        {21, "Undefined Id"},
        {30, "Can not connect DB"},
        {31, "Can`t find game info "},
        {32, "Can`t find file"},
        {606, "Timeout action"},
        {607, "ResultString.Empty or WebRequestPost.Error"},
        {609, "Needs To Reload Game Resources"},
        {610, "MediaServer have corrupted bundles"},
        {611, "Manifest not loaded"},
        {612, "Time status ban"},
    };
    // Searches from the front, so the table needs no order. A code that is not in it gives "404".
    const auto found = std::ranges::find(messages, code, &std::pair<int, const char*>::first);
    return found == std::end(messages) ? "404" : found->second;
}
