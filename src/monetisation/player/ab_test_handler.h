#pragma once
#include <optional>
#include <string>
#include <vector>

#include "gamedata/offers/offers_data_model.h"
#include "save/save_object.h"

class EventData;

class AbTestManagerSaveData final : public SaveRecord<AbTestManagerSaveData> {
public:
    std::vector<AbTest> AbTests;

    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("AbTestManager"); }
    static void Describe(Fields<AbTestManagerSaveData>& f);
};

/// Asks the server for the player's group in each running A/B test, when the tutorial ends. The player keeps a group
/// for good.
class AbTestHandler : public Watched {
public:
    explicit AbTestHandler(AbTestManagerSaveData& save) : _saveData(save) {}

    bool IsInvolvedInAbTest(const AbTest& test) const;
    /// Asks the server for the groups that the player lacks. Does nothing in a build that sends no statistics.
    void SelectGroupForAllAbTests();
    /// For developers: forgets the player's groups in all A/B tests.
    void RemoveAllAbTests();

    /// The name that statistics use for a group of an A/B test; no value for an unknown test.
    static std::optional<std::string> GetEventType(const AbTest& test);
    /// The name that statistics use for the player's group in the first A/B test; no value without a group.
    std::optional<std::string> MarkWithSelectedGroup() const;

    void HandleEvent(const EventData& event);

private:
    const AbTest* GroupIn(int testId) const;
    void SelectGroupRequest(std::vector<int> testIds);
    void OnComplete(const JsonText& data);

    AbTestManagerSaveData& _saveData;
};
