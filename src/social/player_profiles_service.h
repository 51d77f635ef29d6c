#pragma once
#include "engine/core/event.h"

/// Knows the other players who have to do with this one.
// TODO: friends: their profiles, and the lists of friends, requests and guests. Until then only drives set the count.
class PlayerProfilesService {
public:
    Event<> ReceivedInviteCountChanged;

    int ReceivedRequestsCount() const { return _receivedRequests; }
    void SetReceivedRequestsCount(int count) {
        _receivedRequests = count;
        ReceivedInviteCountChanged.Raise();
    }

private:
    int _receivedRequests = 0;
};
