#include "localserver/bounded_server.h"

#include <chrono>
#include <deque>
#include <future>

#include "localserver/envelope.h"

namespace {

constexpr std::chrono::seconds Patience(1);  // the next connection waits no longer than this for its turn
constexpr std::chrono::seconds LongestConnection(30);
constexpr std::size_t MostConnections = 64;

class InOrder : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> connection) override {
        std::erase_if(_open, [](const auto& one) { return one.wait_for(Patience * 0) == std::future_status::ready; });
        if (_open.size() == MostConnections) _open.pop_front();  // waits until that connection has ended
        _open.push_back(std::async(std::launch::async, std::move(connection)));
        // Waits for a new connection to end, so that requests are answered in order, unless another one is open: the
        // delays of slow clients must not add up.
        if (_open.size() == 1) _open.back().wait_for(Patience);
    }
    void shutdown() override { _open.clear(); }

private:
    std::deque<std::future<void>> _open;
};

/// A connection's stream, which breaks off when the client sends too much or takes too long.
class BoundedStream : public httplib::Stream {
public:
    explicit BoundedStream(httplib::Stream& inner) : _inner(inner) {}

    ssize_t read(char* into, std::size_t size) override {
        if (IsLate() || _received > LargestRequest) return -1;
        const ssize_t count = _inner.read(into, size);
        if (count > 0) _received += std::size_t(count);
        return count;
    }
    ssize_t write(const char* from, std::size_t size) override { return IsLate() ? -1 : _inner.write(from, size); }

    bool is_readable() const override { return _inner.is_readable(); }
    bool is_writable() const override { return _inner.is_writable(); }
    void get_remote_ip_and_port(std::string& ip, int& port) const override { _inner.get_remote_ip_and_port(ip, port); }
    void get_local_ip_and_port(std::string& ip, int& port) const override { _inner.get_local_ip_and_port(ip, port); }
    socket_t socket() const override { return _inner.socket(); }

private:
    // Whether the connection has lasted too long by the machine's clock: a test script's stands still during a request.
    bool IsLate() const { return std::chrono::steady_clock::now() > _end; }

    httplib::Stream& _inner;
    std::size_t _received = 0;
    const std::chrono::steady_clock::time_point _end = std::chrono::steady_clock::now() + LongestConnection;
};

/// Removes a request's headers for compression and byte ranges: with either, a few bytes could use up any amount of
/// memory, and the game needs neither.
void IgnorePackingAndRanges(httplib::Request& request) {
    request.headers.erase("Content-Encoding");
    request.ranges.clear();
}

}  // namespace

BoundedServer::BoundedServer() {
    new_task_queue = [] { return new InOrder; };
    set_tcp_nodelay(true);
    // Keeps the port for this server alone. By default the HTTP library lets a second server share it, and each gets
    // some of the requests.
    set_socket_options([](socket_t socket) {
        const int yes = 1;
        ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
}

bool BoundedServer::process_and_close_socket(socket_t socket) {
    const auto answer = [this](httplib::Stream& stream) {
        BoundedStream bounded(stream);
        bool isClosed = false;
        return process_request(bounded, true, isClosed, IgnorePackingAndRanges);
    };
    // Despite its name, `process_client_socket` only makes a stream of the socket.
    const bool isAnswered = httplib::detail::process_client_socket(socket, read_timeout_sec_, read_timeout_usec_,
                                                                   write_timeout_sec_, write_timeout_usec_, answer);
    ::shutdown(socket, SHUT_RDWR);
    ::close(socket);
    return isAnswered;
}
