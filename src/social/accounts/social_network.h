#pragma once
#include <functional>
#include <string>
#include <vector>

class Sprite;

/// What `FacebookManager` needs of the social network's library. Answers come on the main thread, later or never.
class ISocialNetwork {
public:
    struct Result {
        std::string Error;      // empty when all went well, and when the player has cancelled
        std::string RawResult;  // after a login it holds the access token: never log it
        const Sprite* Picture = nullptr;
    };
    using Callback = std::function<void(const Result&)>;
    virtual ~ISocialNetwork() = default;

    virtual bool IsInitialized() const = 0;
    virtual void Init(std::function<void()> onComplete, std::function<void(bool isGameShown)> onHide) = 0;
    virtual void ActivateApp() = 0;

    virtual bool IsLoggedIn() const = 0;
    virtual void LogInWithReadPermissions(const std::vector<std::string>& permissions, Callback callback) = 0;
    virtual void LogOut() = 0;
    /// Asks the social network's graph for a path such as "/me/friends".
    virtual void Get(const std::string& path, Callback callback) = 0;
};
