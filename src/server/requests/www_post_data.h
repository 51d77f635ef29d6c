#pragma once
#include <exception>
#include <functional>
#include <string>

#include "engine/core/fields.h"

/// A request in the form in which the game server reads it.
struct WWWFormData {
    std::string uID;   // the player's id on the server; "0" while there is none
    std::string ctr;   // controller
    std::string act;   // action
    std::string data;  // JSON as a text inside the request's own JSON, or empty

    /// The text that the request's signature covers.
    std::string ResultPacker() const { return uID + ctr + act + data; }

    static void Describe(auto& f) {
        f("uID", &WWWFormData::uID);
        f("ctr", &WWWFormData::ctr);
        f("act", &WWWFormData::act);
        f("data", &WWWFormData::data);
    }
};

/// One request to the game server. Exactly one of the callbacks is called, or none when the application is too old for
/// the server. See `WebRequestService`.
struct WWWPostData {
    /// Makes a request under the player's own id.
    WWWPostData(std::string ctr, std::string act, std::string data = {});
    /// Makes a request under another id: for tools, and for players with an older kind of id.
    WWWPostData(std::string ctr, std::string act, std::string data, std::string uid);

    ::WWWFormData WWWFormData;
    /// Called with a `WebRequestException` when the server refuses the request, or its answer cannot be read.
    std::function<void(std::exception_ptr)> OnException;
    /// Called when the server has not answered the request, with the reason.
    std::function<void(const std::string&)> OnTimeout;
    /// Called with the answer's data as JSON: "null" when there is none.
    std::function<void(const JsonText&)> OnComplete;
    float Timeout = 15;
    std::string URL;
    bool IsNeedCheckVersion = true;  // makes sure first that the game is not too old, see `VersionService`
    bool IsNeedSendAgain = true;     // sends the request again when it has broken off while the phone slept
    bool IsConfidential = false;     // keeps the request's data out of the log
};
