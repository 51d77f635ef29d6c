#pragma once
#include <httplib.h>

/// The HTTP server under the local game server, where no client can take all the time or memory. Connections are served
/// in their order, so that every run of a test script goes the same way; only a slow one is overtaken. Each brings one
/// request of limited size, within a limited time. Compressed bodies and byte ranges are not understood.
class BoundedServer : public httplib::Server {
public:
    BoundedServer();

private:
    bool process_and_close_socket(socket_t socket) override;
};
