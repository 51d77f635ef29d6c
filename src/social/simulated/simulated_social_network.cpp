/*
 * Answers log-ins and queries from a fixed table of names, without a server. Both run as routines
 * that report through a `Result`, which carries raw JSON, a picture or an error. They share
 * `Login`: its account number, 0 for nobody, decides whether a query is answered and who counts as
 * a friend.
 */
#include "social/simulated/simulated_social_network.h"

#include <nlohmann/json.hpp>

#include "foundation/lookups/pictures.h"

namespace {
/// The names of the three accounts that can sign in, then those of the made-up players.
constexpr const char* NetworkNames[] = {"Alex Ashby", "Kim Keller", "Sam Sutton", "Marigold Finch", "Tobias Wren"};

Json NetworkUser(int number) {
    // Numbers start at 1, so 1 takes the first name and the id 500001. Numbers past the table wrap
    // around: 6 has the name of 1, but an id of its own.
    return {{"id", std::to_string(500000 + number)}, {"name", NetworkNames[(number - 1) % std::size(NetworkNames)]}};
}
}  // namespace

void SimulatedSocialNetwork::Init(std::function<void()> onComplete, std::function<void(bool)>) {
    _isInitialized = true;
    onComplete();
}

Routine SimulatedSocialNetwork::LogIn(Callback callback) {
    const SimulatedAnswer answer = co_await Login.SignIn();
    Result result;
    if (answer == SimulatedAnswer::Succeed) result.RawResult = R"({"access_token":"simulated-token"})";
    if (answer == SimulatedAnswer::Fail) result.Error = "the simulated network has failed";
    // After a cancel the result has neither text nor error; after Silent the caller hears nothing
    // at all.
    if (answer != SimulatedAnswer::Silent) callback(result);
}

// `path` is a copy because the routine goes on a frame later, when the caller's string may be
// gone.
Routine SimulatedSocialNetwork::Answer(std::string path, Callback callback) {
    co_await NextFrame();
    Result result;
    if (!IsLoggedIn()) {
        result.Error = "nobody is logged in";
    } else if (path.starts_with("/me?")) {
        result.RawResult = NetworkUser(Login.Account()).dump();
    } else if (path == "/me/friends") {
        Json friends;
        for (int number = 1; number <= std::ssize(NetworkNames); ++number)
            if (number != Login.Account()) friends["data"].push_back(NetworkUser(number));
        result.RawResult = friends.dump();
    } else {
        result.Picture = PointerHelper::LoadSprite("QX_Ava_Sailor");  // the picture of every user
    }
    callback(result);
}
