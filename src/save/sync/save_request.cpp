/*
 * Turns the server's JSON into a `SaveRequestContainer`, and refuses an answer whose state calls
 * for records that it does not bring. `Read` needs the state first, as the final check depends on
 * it. `Records` joins the two lists into one.
 */
#include "save/sync/save_request.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "save/sync/save_data_helper.h"

namespace {

bool NeedsRecords(SaveRequestState state) {
    using enum SaveRequestState;
    constexpr SaveRequestState replacing[] = {CreatedNewUserFromDefaultSave, CreatedNewUserFromFoundDataOnServer,
                                              ReceiveDump, DetectedSocialData};
    return std::ranges::find(replacing, state) != std::end(replacing);
}

}  // namespace

SaveRequestContainer SaveRequestContainer::Read(const std::string& json) {
    const Json tree = ParseJson(json);
    // A missing member reads as null, so the lines below need no checks of their own: without
    // `userData`, `ReadRecords` gets the text "null" and returns an empty list.
    const auto member = [&](const char* name) { return tree.is_object() && tree.contains(name) ? tree[name] : Json(); };
    if (!member("state").is_number_integer()) throw JsonError("the server says nothing of the save");
    SaveRequestContainer answer;
    answer.state = SaveRequestState(member("state").get<int>());
    answer.userData = SaveDataHelper::ReadRecords(member("userData").dump());
    answer.worldData = SaveDataHelper::ReadRecords(member("worldData").dump());
    if (const Json changed = member("changed"); !changed.is_null()) answer.changed = changed.dump();
    FromJson(member("banStatus"), answer.banStatus);
    // Only the player's own records are required here; `worldData` may be empty in any state.
    if (NeedsRecords(answer.state) && answer.userData.IsEmpty()) throw JsonError("the server's save is empty");
    return answer;
}

SaveTexts SaveRequestContainer::Records() const {
    SaveTexts records = userData;
    // Should a key be in both lists, the record from `worldData` wins.
    for (const auto& [key, record] : worldData) records[key] = record;
    return records;
}
