#pragma once
#include <httplib.h>

/// The HTTP under the local server, where no client can take all the time or memory. Connections are worked off one
/// after another in their order, so that every run of a drive goes the same way; only one that dawdles is overtaken.
/// Each brings one request of limited size, within a limited time. Packed bodies and ranges are not understood.
class BoundedServer : public httplib::Server {
public:
    BoundedServer();

private:
    bool process_and_close_socket(socket_t socket) override;
};
