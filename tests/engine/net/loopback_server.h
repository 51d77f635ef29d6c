/*
 * Accepts connections on the local machine one after another in its own thread, reads a whole
 * request, stores it, and sends back the text the test's function makes of it. The function runs
 * on that thread, while the test reads the stored requests as a copy under a lock.
 */
#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// A server that says exactly what a test wants, byte for byte, and hangs up. It keeps what it was sent.
class LoopbackServer {
public:
    /// Gives the whole answer to a request; after "silence" at its end, or instead of one, nothing more comes.
    using Answer = std::function<std::string(const std::string& request)>;
    static constexpr const char* Silence = "silence";

    explicit LoopbackServer(Answer answer) : _answer(std::move(answer)), _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_socket, 16) != 0) std::abort();
        // The port was left at 0, so the system picked a free one, which is read back here for the
        // address.
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        _url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        // Started last, when the socket listens and the members the thread uses are ready.
        _thread = std::thread([this] { Serve(); });
    }
    ~LoopbackServer() {
        // Wakes the thread from accept, which then fails and ends its loop. The sockets are closed
        // only after the join, when nothing uses them any more.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
        for (const int client : _silent) close(client);
    }

    const std::string& Url() const { return _url; }
    std::vector<std::string> Requests() const {
        std::lock_guard lock(_mutex);
        return _requests;
    }

    static std::string Ok(const std::string& body) {
        return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    }

private:
    static bool IsWhole(const std::string& request) {
        const auto head = request.find("\r\n\r\n");
        if (head == request.npos) return false;
        // A missing text is found at npos, which is larger than any head, so one comparison covers
        // both absence and a match in the body. A chunked body ends with a chunk of length 0.
        if (request.find("chunked") < head) return request.ends_with("\r\n0\r\n\r\n");
        const auto length = request.find("Content-Length: ");
        // 16 is the length of the name searched for, 4 that of the empty line. With the head
        // ending at 50 and a length of 9, the request is whole at 63 bytes.
        return length > head || request.size() >= head + 4 + std::stoul(request.substr(length + 16));
    }
    void Serve() {
        for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
            std::string request;
            char buffer[4096];
            for (ssize_t n; !IsWhole(request) && (n = read(client, buffer, sizeof buffer)) > 0;)
                request.append(buffer, std::size_t(n));
            {
                // Stored before the answer is made, so a test finds the request even if no answer
                // follows.
                std::lock_guard lock(_mutex);
                _requests.push_back(request);
            }
            std::string answer = _answer(request);
            const bool fallsSilent = answer.ends_with(Silence);
            if (fallsSilent) answer.resize(answer.size() - std::string_view(Silence).size());
            for (std::size_t sent = 0; sent < answer.size();) {
                // May take only a part, hence the loop. The flag turns a client that has hung up
                // into an error instead of a signal that would end the process.
                const ssize_t n = send(client, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
                if (n <= 0) break;
                sent += std::size_t(n);
            }
            if (fallsSilent)
                _silent.push_back(client);
            else
                close(client);
        }
    }

    Answer _answer;
    int _socket;
    std::string _url;
    mutable std::mutex _mutex;
    std::vector<std::string> _requests;
    std::vector<int> _silent;
    std::thread _thread;
};
