/*
 * Gets the player's A/B test groups from the server and keeps them in the save record. The event
 * for the tutorial's end starts a request with the ids of running tests that have no group yet.
 * The answer comes back asynchronously, is merged into the saved list, and each new group is
 * announced as an event. The naming methods join that saved list with the design data.
 */
#include "monetisation/player/ab_test_handler.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/offers/ads_models.h"
#include "server/configuration/app_config_root.h"
#include "server/requests/web_request_service.h"
#include "tutorial/tutorial_main_state.h"

namespace {

struct SelectGroupRequestData {
    std::vector<int> ABTests;
    static void Describe(auto& f) { f("ABTests", &SelectGroupRequestData::ABTests); }
};
struct SelectGroupResponseData {
    std::vector<AbTest> ABTests;
    static void Describe(auto& f) { f("ABTests", &SelectGroupResponseData::ABTests); }
};

const std::vector<AbTestItem>& DesignedTests() {
    // A static list, because the function returns a reference that must outlive the call when
    // there is no design data.
    static const std::vector<AbTestItem> none;
    const auto* model = PointerHelper::LoadModel<AbTestModel>();
    return model ? model->GetItem()->datas : none;
}

}  // namespace

void AbTestManagerSaveData::Describe(Fields<AbTestManagerSaveData>& f) {
    f("AbTests", &AbTestManagerSaveData::AbTests);
}

// The pointer leads into the saved vector, so it holds only until a group is added or all are
// removed.
const AbTest* AbTestHandler::GroupIn(int testId) const {
    const auto test = std::ranges::find(_saveData.AbTests, testId, &AbTest::Id);
    return test == _saveData.AbTests.end() ? nullptr : &*test;
}

bool AbTestHandler::IsInvolvedInAbTest(const AbTest& test) const {
    return std::ranges::count(_saveData.AbTests, test) > 0;
}

void AbTestHandler::RemoveAllAbTests() {
    _saveData.AbTests.clear();
    _saveData.SetDirty();
}

// A test titled "Shop" with the player's group "B" gives "ShopGroupB".
std::optional<std::string> AbTestHandler::GetEventType(const AbTest& test) {
    for (const AbTestItem& item : DesignedTests())
        if (item.id == test.Id) return item.title + "Group" + test.GroupName;
    return std::nullopt;
}

std::optional<std::string> AbTestHandler::MarkWithSelectedGroup() const {
    const AbTest* first = GroupIn(1);
    return first ? GetEventType(*first) : std::nullopt;
}

// ---- asking the server

void AbTestHandler::HandleEvent(const EventData& event) {
    const auto* step = event.Event == EventType::TutorialStepStart ? event.As<TutorialEventData>() : nullptr;
    if (step && step->State == TutorialMainStateV3::TutorialEnd) SelectGroupForAllAbTests();
}

void AbTestHandler::SelectGroupForAllAbTests() {
    if (AppConfigRoot::Get().BuildProfile.StatisticSendingType == StatisticsSendingType::None) return;
    std::vector<int> testIds;
    for (const AbTestItem& item : DesignedTests())
        if (item.isOn && !GroupIn(item.id)) testIds.push_back(item.id);
    SelectGroupRequest(std::move(testIds));
}

void AbTestHandler::SelectGroupRequest(std::vector<int> testIds) {
    WWWPostData request("abtest", "selectGroup", ToJson(SelectGroupRequestData{std::move(testIds)}));
    // The answer can arrive after this handler is gone or another account is loaded. Both are
    // checked, so that one player's groups never land in another's save.
    request.OnComplete = [self = Ref<AbTestHandler>(this), account = SameAccount()](const JsonText& data) {
        if (self && account) self->OnComplete(data);
    };
    WebRequestService::SendWebRequestAsync(std::move(request));
}

void AbTestHandler::OnComplete(const JsonText& data) {
    SelectGroupResponseData answer;
    try {
        FromJson(data.Text, answer);
    } catch (const JsonError& e) {
        return Log::Error("the server's groups of the A/B tests cannot be read: {}", e.what());
    }
    for (const AbTest& test : answer.ABTests) {
        // A group once saved wins over whatever the server sends later. This also drops a repeated
        // id within one answer.
        if (GroupIn(test.Id)) continue;
        _saveData.AbTests.push_back(test);
        _saveData.SetDirty();
        Log::Info("Group {} selected for {}", test.GroupName, test.Id);
        // Raised after the group is saved, so that listeners already find it in the record.
        EventListener::OnDataUpdate(AbTestSelectGroup(test));
    }
}
