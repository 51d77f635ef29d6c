#pragma once
#include <string>
#include <vector>

#include "engine/ui/label.h"
#include "gamedata/common/probability_element.h"
#include "ui/framework/lists/item_pool.h"

/// How much of one material a scout may find.
struct DistinctProbabilityItem {
    int Sid = 0, MinCount = 0, MaxCount = 0;

    /// Adds up what a scout may find: one entry for each material, in the order of their first appearance.
    static std::vector<DistinctProbabilityItem> AccumulateItems(const std::vector<ProbabilityElement>& elements);
    /// How much a scout may find, such as "5" or "0-10".
    std::string GetCountString() const;
};

/// A material's icon with its tip, and with an amount and a name if its template has labels for them.
class MissionHouseRewardField : public Component {
public:
    void Initialize(int sid, const std::string& count);
    int GetSid() const { return _sid; }
    Image& GetImage() const { return *_materialImage; }

    /// Fills a row with the materials that a scout may find, by their sids.
    static void ShowKinds(ItemPool<MissionHouseRewardField>& icons, const std::vector<ProbabilityElement>& elements);
    static void Describe(Fields<MissionHouseRewardField>& f);

private:
    Ref<Image> _materialImage;
    Ref<Label> _materialCount, _materialTitle;
    int _sid = 0;
};
