#pragma once
#include "gamedata/units/facility_kinds.h"
#include "ui/facilities/scouts/scout_rewards.h"

class ScrollView;

/// The sheet over the scout camp's window that tells about the camp, about all that scouts may find, or about one
/// scout.
class MissionHouseInfoPanel : public Component {
public:
    void ShowCamp(const MissionHouseAdminItem& camp);
    void ShowRewards(const MissionHouseAdminItem& camp);
    void ShowScout(const MissionHouseScoutAdminItem& scout, const Sprite* picture);
    void Hide() { GetObject().SetActive(false); }

    static void Describe(Fields<MissionHouseInfoPanel>& f);

private:
    void Tell(const std::string& messageKey, const Sprite* picture, const std::vector<ProbabilityElement>& finds);
    void Show(const std::string& header, bool isList);

    Ref<Object> _sheet, _story, _finds;
    Ref<Label> _header, _message;
    Ref<Image> _image;
    Ref<ScrollView> _list;
    ItemPool<MissionHouseRewardField> _resIcons, _rows;
};
