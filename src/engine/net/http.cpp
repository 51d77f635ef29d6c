#include "engine/net/http.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <cassert>
#include <chrono>
#include <cstdio>
#include <limits>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/core/log.h"

namespace {
constexpr double Never = std::numeric_limits<double>::infinity();
constexpr int LongestSilence = 15;  // seconds without a byte after which a request without a time-out is given up
constexpr int RoundsPerFrame = 8;   // of reading, each up to the buffer's size: a download must not cost the frame
constexpr long BufferSize = 256 * 1024;
constexpr const char* TimeoutText = "Request timeout";
}  // namespace

/// One request, from its sending until nobody needs its result any more.
struct Http::Transfer : Watched {
    enum class State { UnderWay, Silent, Answered, Delivered };

    explicit Transfer(HttpRequest r);
    ~Transfer() override;
    void SetUpForm();
    void Finish(CURLcode code);
    void TimeOut();
    /// Ends the request with an error on this side, whatever the server says.
    void Refuse(std::string text) {
        reason = std::move(text);
        Finish(CURLE_READ_ERROR);
    }

    static std::size_t OnBody(char* data, std::size_t, std::size_t size, void* transfer);
    static std::size_t OnUpload(char* to, std::size_t, std::size_t size, void* transfer);
    static int OnRewind(void* transfer, curl_off_t offset, int origin);

    HttpRequest request;
    HttpResult result;
    State state = State::UnderWay;
    double sentAt, answerAt, deadline;  // by the clock

    CURL* handle = curl_easy_init();
    void* multi = nullptr;  // set while `handle` is part of it
    curl_slist* headers = nullptr;
    curl_mime* parts = nullptr;
    std::string upload;
    std::size_t uploaded = 0;
    std::FILE* file = nullptr;
    std::string reason;  // why this side ended the request
    char errorText[CURL_ERROR_SIZE] = "";

    std::function<void(const HttpResult&)> handler;
    Ref<const Watched> owner;
    bool isOwned = false, isWanted = true;
    std::vector<routine_detail::Place> waiting;
};

Http::Transfer::Transfer(HttpRequest r) : request(std::move(r)) {
    const double now = sentAt = Clock::Get().RealTime();
    answerAt = now + Http::Get().AnswerDelay;
    // Lets a request time out when a script wants its answer lost, like a request to a silent server.
    deadline = request.Timeout > 0 ? now + request.Timeout : answerAt == Never ? now + LongestSilence : Never;

    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    const std::string& url = request.Url;
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("https:") ? "https" : "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    if (url.starts_with("http://127.0.0.1")) set(CURLOPT_PROXY, "");  // the game's own local server
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_BUFFERSIZE, BufferSize);
    set(CURLOPT_ERRORBUFFER, errorText);
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_WRITEFUNCTION, &OnBody);
    set(CURLOPT_WRITEDATA, this);
    const long patience = !Clock::Get().IsLive() ? Http::Get().Patience : std::max(LongestSilence, request.Timeout);
    set(CURLOPT_CONNECTTIMEOUT, patience);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, patience);

    if (!request.SaveTo.empty()) {
        file = std::fopen(request.SaveTo.c_str(), "wb");
        result.IsStorageError = !file;
        if (!file) Refuse(fmt::format("{} cannot be written", request.SaveTo.string()));
    }
    if (request.Form || request.Attached) SetUpForm();
}

void Http::Transfer::SetUpForm() {
    if (request.Attached) {
        parts = curl_mime_init(handle);
        for (const auto& [name, value] : request.Form.value_or(HttpForm())) {
            curl_mimepart* part = curl_mime_addpart(parts);
            curl_mime_name(part, name.c_str());
            curl_mime_data(part, value.data(), value.size());
        }
        curl_mimepart* part = curl_mime_addpart(parts);
        curl_mime_name(part, request.Attached->Field.c_str());
        if (curl_mime_filedata(part, request.Attached->File.c_str()) != CURLE_OK)
            return Refuse(fmt::format("{} cannot be read", request.Attached->File.string()));
        curl_mime_filename(part, request.Attached->Name.c_str());
        curl_easy_setopt(handle, CURLOPT_MIMEPOST, parts);
    } else {
        const auto append = [this](const std::string& text) {
            char* escaped = text.empty() ? nullptr : curl_easy_escape(handle, text.data(), int(text.size()));
            if (escaped) upload += escaped;
            curl_free(escaped);
        };
        for (const auto& [name, value] : *request.Form) {
            if (!upload.empty()) upload += '&';
            append(name);
            upload += '=';
            append(value);
        }
        headers = curl_slist_append(headers, "Transfer-Encoding: chunked");
        curl_easy_setopt(handle, CURLOPT_POST, 1L);
        curl_easy_setopt(handle, CURLOPT_READFUNCTION, &OnUpload);
        curl_easy_setopt(handle, CURLOPT_READDATA, this);
        curl_easy_setopt(handle, CURLOPT_SEEKFUNCTION, &OnRewind);
        curl_easy_setopt(handle, CURLOPT_SEEKDATA, this);
    }
    // Sends the data without asking the server for permission first ("Expect: 100-continue"): servers that do not know
    // that question would cost a second each time.
    headers = curl_slist_append(headers, "Expect:");
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
}

Http::Transfer::~Transfer() {
    EndWatch();
    if (multi) curl_multi_remove_handle(multi, handle);
    curl_easy_cleanup(handle);
    curl_mime_free(parts);
    curl_slist_free_all(headers);
    if (!file) return;
    std::fclose(file);  // cancelled: half a file is of no use
    std::error_code ignored;
    std::filesystem::remove(request.SaveTo, ignored);
}

std::size_t Http::Transfer::OnBody(char* data, std::size_t, std::size_t size, void* transfer) {
    auto& t = *static_cast<Transfer*>(transfer);
    t.result.Bytes += std::int64_t(size);
    if (t.result.Bytes > t.request.LargestBody) {
        t.reason = fmt::format("the answer is larger than {} bytes", t.request.LargestBody);
        return 0;
    }
    if (!t.file) {
        t.result.Body.append(data, size);
    } else if (std::fwrite(data, 1, size, t.file) != size) {
        t.result.IsStorageError = true;
        t.reason = fmt::format("{} cannot be written", t.request.SaveTo.string());
        return 0;
    }
    return size;
}

std::size_t Http::Transfer::OnUpload(char* to, std::size_t, std::size_t size, void* transfer) {
    auto& t = *static_cast<Transfer*>(transfer);
    const std::size_t count = t.upload.copy(to, size, t.uploaded);
    t.uploaded += count;
    return count;
}

int Http::Transfer::OnRewind(void* transfer, curl_off_t offset, int) {
    static_cast<Transfer*>(transfer)->uploaded = std::size_t(offset);
    return CURL_SEEKFUNC_OK;
}

void Http::Transfer::Finish(CURLcode code) {
    if (multi) curl_multi_remove_handle(std::exchange(multi, nullptr), handle);
    state = State::Answered;
    if (file && std::fclose(std::exchange(file, nullptr)) != 0 && code == CURLE_OK) {
        reason = fmt::format("{} cannot be written", request.SaveTo.string());
        result.IsStorageError = true;
        code = CURLE_WRITE_ERROR;
    }
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    result.Code = int(status);
    result.IsHttpError = status >= 400;
    result.IsNetworkError = code != CURLE_OK;
    if (result.IsHttpError) result.Error = fmt::format("HTTP error {}", status);
    if (!result.IsNetworkError) return;
    result.Error = !reason.empty()                    ? reason
                   : code == CURLE_OPERATION_TIMEDOUT ? TimeoutText
                   : *errorText                       ? errorText
                                                      : curl_easy_strerror(code);
    result.Body.clear();
    std::error_code ignored;
    if (!request.SaveTo.empty()) std::filesystem::remove(request.SaveTo, ignored);
}

void Http::Transfer::TimeOut() {
    if (state != State::Answered) return Finish(CURLE_OPERATION_TIMEDOUT);
    // Throws away an answer that a script has held back until the request timed out: for the game it has never come.
    result = HttpResult();
    result.IsNetworkError = true;
    result.Error = TimeoutText;
    std::error_code ignored;
    if (!request.SaveTo.empty()) std::filesystem::remove(request.SaveTo, ignored);
}

// ---- all requests

Http::Http() {
    if (curl_global_init(CURL_GLOBAL_DEFAULT) != CURLE_OK) throw std::runtime_error("the network cannot be used");
    _multi = curl_multi_init();
}

Http::~Http() {
    _transfers.clear();
    curl_multi_cleanup(_multi);
    curl_global_cleanup();
}

HttpCall Http::Get(std::string url, int timeout) {
    HttpRequest request;
    request.Url = std::move(url);
    request.Timeout = timeout;
    return HttpCall(std::move(request));
}

HttpCall Http::Post(std::string url, HttpForm form, int timeout) {
    HttpRequest request;
    request.Url = std::move(url);
    request.Timeout = timeout;
    request.Form = std::move(form);
    return HttpCall(std::move(request));
}

HttpCall Http::Send(HttpRequest request) {
    return HttpCall(std::move(request));
}

Http::Transfer& Http::Begin(HttpRequest request) {
    Transfer& transfer = *_transfers.emplace_back(std::make_unique<Transfer>(std::move(request)));
    if (transfer.state == Transfer::State::UnderWay && curl_multi_add_handle(_multi, transfer.handle) == CURLM_OK)
        transfer.multi = _multi;
    return transfer;
}

bool Http::IsBusy() const {
    return std::ranges::any_of(_transfers, [](const auto& t) { return t->state == Transfer::State::UnderWay; });
}

/// Sends and receives as much as is possible now; then waits for more, for `milliseconds` at most.
void Http::Perform(int milliseconds) {
    int underWay = 0, left = 0;
    curl_multi_perform(_multi, &underWay);
    while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const CURLcode code = message->data.result;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        if (code == CURLE_OPERATION_TIMEDOUT && !Clock::Get().IsLive()) {
            curl_multi_remove_handle(std::exchange(transfer->multi, nullptr), transfer->handle);
            transfer->state = Transfer::State::Silent;
            transfer->deadline = std::min(transfer->deadline, Clock::Get().RealTime() + LongestSilence);
        } else {
            transfer->Finish(code);
        }
    }
    if (underWay > 0) curl_multi_poll(_multi, nullptr, 0, milliseconds, nullptr);
}

void Http::WaitForAnswer() {
    while (IsBusy()) Perform(100);
}

bool Http::SendOff() {
    constexpr std::chrono::milliseconds Moment(300);
    if (!Clock::Get().IsLive()) WaitForAnswer();
    const auto end = std::chrono::steady_clock::now() + Moment;
    while (IsBusy() && std::chrono::steady_clock::now() < end) Perform(10);
    return !IsBusy();
}

void Http::Poll() {
    if (_transfers.empty()) return;
    if (!Clock::Get().IsLive()) WaitForAnswer();
    for (int round = 0; round < RoundsPerFrame && IsBusy(); ++round) Perform(0);

    const double now = Clock::Get().RealTime();
    _isPolling = true;  // handlers may send and cancel
    for (std::size_t i = 0, count = _transfers.size(); i < count; ++i) {
        Transfer& t = *_transfers[i];
        if (!t.isWanted || t.state == Transfer::State::Delivered) continue;
        const double answerAt = t.state == Transfer::State::Answered ? t.answerAt : Never;
        if (now < std::min(answerAt, t.deadline)) continue;
        if (t.deadline < answerAt) t.TimeOut();
        Deliver(t);
    }
    _isPolling = false;
    std::erase_if(_transfers, [](const auto& t) { return !t->isWanted; });
}

void Http::Deliver(Transfer& transfer) {
    transfer.state = Transfer::State::Delivered;
    for (auto& place : std::exchange(transfer.waiting, {})) Routines::Get().Wake(std::move(place));
    if (!transfer.handler) return;
    transfer.isWanted = false;
    if (transfer.isOwned && !transfer.owner) return;
    try {
        transfer.handler(transfer.result);
    } catch (const std::exception& error) {
        const std::string& url = transfer.request.Url;  // what follows the question mark may be secret
        Log::Error("the handler of an answer from {} failed: {}", url.substr(0, url.find('?')), error.what());
    }
}

// ---- one request

HttpCall::HttpCall(HttpRequest request) : _request(std::move(request)) {}

HttpCall::~HttpCall() {
    if (!_transfer) return;
    _transfer->isWanted = false;
    auto& transfers = Http::Get()._transfers;
    if (!Http::Get()._isPolling) std::erase_if(transfers, [](const auto& t) { return !t->isWanted; });
}

void HttpCall::Start() {
    if (!_request) return;
    _transfer = &Http::Get().Begin(std::move(*_request));
    _request.reset();
}

bool HttpCall::IsDone() const {
    return _transfer && _transfer->state == Http::Transfer::State::Delivered;
}

std::int64_t HttpCall::Received() const {
    if (!_transfer) return 0;
    // While a script holds an answer back, shows it as coming little by little.
    const double waited = Clock::Get().RealTime() - _transfer->sentAt, delay = _transfer->answerAt - _transfer->sentAt;
    return waited < delay ? std::int64_t(double(_transfer->result.Bytes) * waited / delay) : _transfer->result.Bytes;
}

std::int64_t HttpCall::Expected() const {
    curl_off_t length = 0;
    if (_transfer) curl_easy_getinfo(_transfer->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    return std::max<curl_off_t>(length, 0);
}

void HttpCall::Then(const Watched* owner, std::function<void(const HttpResult&)> handler) && {
    Start();
    assert(_transfer && !IsDone() && "too late for a handler");
    _transfer->handler = std::move(handler);
    _transfer->owner = owner;
    _transfer->isOwned = owner != nullptr;
    _transfer = nullptr;  // the request goes on without this object
}

void HttpCall::Then(std::function<void(const HttpResult&)> handler) && {
    std::move(*this).Then(nullptr, std::move(handler));
}

HttpResult HttpCall::RunNow() && {
    assert(_request && "it is on its way already");
    Http::Transfer transfer(std::move(*_request));
    if (transfer.state == Http::Transfer::State::UnderWay) {
        curl_easy_setopt(transfer.handle, CURLOPT_TIMEOUT, long(transfer.request.Timeout));
        transfer.Finish(curl_easy_perform(transfer.handle));
    }
    if (transfer.deadline < transfer.answerAt) transfer.TimeOut();
    return std::move(transfer.result);
}

bool HttpCall::Begin(routine_detail::Run& run) {
    Start();
    if (IsDone()) return false;
    _transfer->waiting.emplace_back(run);
    return true;
}

HttpResult HttpCall::await_resume() {
    if (!_transfer) throw std::runtime_error("the network was closed during a request");
    return std::move(_transfer->result);
}
