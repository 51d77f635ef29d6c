#pragma once
#include <stdexcept>
#include <string>

/// The failures after which the game cannot simply go on. Each kind has its own window: see `ExceptionHandlerSystem`.

/// The result of a check of the network.
enum class NetVerificationResult { Success, UnidentifiedError, NoMedia, NoInternet, ServerNotReach, OutOfService };

/// Thrown when the application is too old for the server.
class VersionException : public std::runtime_error {
public:
    VersionException() : std::runtime_error("the application is outdated") {}
};

class InternetConnectionExsception : public std::runtime_error {
public:
    explicit InternetConnectionExsception(NetVerificationResult result)
        : std::runtime_error("the server cannot be reached"), VerificationResult(result) {}
    NetVerificationResult VerificationResult;
};

/// Thrown when the game server has refused a request.
class WebRequestException : public std::runtime_error {
public:
    static constexpr int UserSyncFail = 4;  // the server no longer accepts the city of this device

    explicit WebRequestException(const std::string& message, int errorCode = 0)
        : std::runtime_error(message), ErrorCode(errorCode) {}
    int ErrorCode;
};

/// Thrown when the server's answer cannot be read.
class CorruptedResultStingWebRequestException : public WebRequestException {
public:
    explicit CorruptedResultStingWebRequestException(const std::string& received)
        : WebRequestException("608 - Corrupted result string/n" + received) {}
};

/// Thrown when the city could not be exchanged with the server.
class UserSyncException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Thrown when the device cannot store the city or a download, mostly because its disk is full.
class StorageException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Says that the app store is not ready, so nothing can be bought.
class PurchaseValidationException : public std::runtime_error {
public:
    PurchaseValidationException() : std::runtime_error("the app store is not ready") {}
};

class BanException : public std::runtime_error {
public:
    BanException() : std::runtime_error("the account is banned") {}
};
