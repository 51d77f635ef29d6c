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

/// Asks the server for the player's group in each running test, when the tutorial ends. A group is for good.
class AbTestHandler : public Watched {
public:
    explicit AbTestHandler(AbTestManagerSaveData& save) : _saveData(save) {}

    bool IsInvolvedInAbTest(const AbTest& test) const;
    /// Nothing is asked in a build that sends no statistics.
    void SelectGroupForAllAbTests();
    /// For developers.
    void RemoveAllAbTests();

    /// The group's name in statistics; no value for an unknown test.
    static std::optional<std::string> GetEventType(const AbTest& test);
    /// That of the player's group in the first test.
    std::optional<std::string> MarkWithSelectedGroup() const;

    void HandleEvent(const EventData& event);

private:
    const AbTest* GroupIn(int testId) const;
    void SelectGroupRequest(std::vector<int> testIds);
    void OnComplete(const JsonText& data);

    AbTestManagerSaveData& _saveData;
};
