#pragma once
#include <exception>
#include <functional>
#include <string>

#include "engine/core/fields.h"

/// What the game server is asked, as it reads it.
struct WWWFormData {
    std::string uID;   // the player's id on the server; "0" while there is none
    std::string ctr;   // controller
    std::string act;   // action
    std::string data;  // JSON text, which travels as a text, or empty

    /// The text that is signed.
    std::string ResultPacker() const { return uID + ctr + act + data; }

    static void Describe(auto& f) {
        f("uID", &WWWFormData::uID);
        f("ctr", &WWWFormData::ctr);
        f("act", &WWWFormData::act);
        f("data", &WWWFormData::data);
    }
};

/// One request to the game server. Exactly one of the callbacks is called, or none at all when the application is too
/// old for the server. See `WebRequestService`.
struct WWWPostData {
    /// From the player.
    WWWPostData(std::string ctr, std::string act, std::string data = {});
    /// From somebody else: tools, and players with an older kind of id.
    WWWPostData(std::string ctr, std::string act, std::string data, std::string uid);

    ::WWWFormData WWWFormData;
    /// The server refused, or its answer cannot be read: a `WebRequestException`.
    std::function<void(std::exception_ptr)> OnException;
    /// No answer came, with the reason.
    std::function<void(const std::string&)> OnTimeout;
    /// With the answer's data as JSON: "null" when there is none.
    std::function<void(const JsonText&)> OnComplete;
    float Timeout = 15;
    std::string URL;
    bool IsNeedCheckVersion = true;  // see `VersionService`
    bool IsNeedSendAgain = true;     // when it has broken off while the phone slept
    bool IsConfidential = false;     // its data stays out of the log
};
