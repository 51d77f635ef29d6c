/*
 * Fills one sheet in two ways: as a story with a picture, for the camp or a scout, or as a list of
 * all rewards. The story goes through `Tell` and then `Show`; the list fills its rows itself and
 * then calls `Show`, which switches between the two and brings the sheet up.
 */
#include "ui/facilities/scouts/mission_house_info_panel.h"

#include "engine/motion/motion.h"
#include "engine/ui/controls/scroll_view.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "ui/facilities/scouts/scout_looks.h"

void MissionHouseInfoPanel::Describe(Fields<MissionHouseInfoPanel>& f) {
    using P = MissionHouseInfoPanel;
    f("sheet", &P::_sheet);
    f("story", &P::_story);
    f("finds", &P::_finds);
    f("header", &P::_header);
    f("message", &P::_message);
    f("image", &P::_image);
    f("list", &P::_list);
    f("icons", &P::_resIcons);
    f("rows", &P::_rows);
    f.Method("Hide", &P::Hide);
}

void MissionHouseInfoPanel::ShowCamp(const MissionHouseAdminItem& camp) {
    Tell(camp.Description, IconHelper::LoadSprite(camp.sId), {});
    Show(PointerHelper::LoadLocale("flash:1603208852"), false);
}

void MissionHouseInfoPanel::ShowScout(const MissionHouseScoutAdminItem& scout, const Sprite* picture) {
    Tell(scout.Description, picture, scout.Reward);
    Show(PointerHelper::LoadTitle(scout.Sid), false);
}

void MissionHouseInfoPanel::ShowRewards(const MissionHouseAdminItem& camp) {
    // The rewards of all the camp's scouts are joined first, so that `AccumulateItems` works on
    // the whole camp and not on one scout at a time.
    std::vector<ProbabilityElement> allRewards;
    for (const MissionHouseScoutAdminItem& scout : camp.Researchers)
        allRewards.insert(allRewards.end(), scout.Reward.begin(), scout.Reward.end());
    _rows.ReturnAll();
    for (const DistinctProbabilityItem& item : DistinctProbabilityItem::AccumulateItems(allRewards))
        _rows.Take(item.Sid).Initialize(item.Sid, item.GetCountString());
    Show(PointerHelper::LoadLocale("flash:1603208869"), true);
    // Back to the top, or the list could open where it was last scrolled to.
    _list->Content()->SetAnchoredPosition({0, 0});
}

void MissionHouseInfoPanel::Tell(const std::string& messageKey, const Sprite* picture,
                                 const std::vector<ProbabilityElement>& finds) {
    _message->SetText(PointerHelper::LoadLocale(messageKey));
    _image->SetSprite(picture);
    // The camp's story passes no finds, which hides this part.
    _finds->SetActive(!finds.empty());
    MissionHouseRewardField::ShowKinds(_resIcons, finds);
}

void MissionHouseInfoPanel::Show(const std::string& header, bool isList) {
    _header->SetText(header);
    _story->SetActive(!isList);
    _list->GetObject().SetActive(isList);
    // Needs a `ScoutLooks` above this object, as the result is used without a test. It is applied
    // before the sheet becomes visible.
    GetObject().GetAbove<ScoutLooks>()->Apply();
    GetObject().SetActive(true);
    // Grows from 0.8 to 1 in 0.2 s; `OutBack` goes slightly past 1 before it settles.
    Motion::Play(ScaleTo(_sheet, 1, 0.2f).From(Vec2(0.8f)).Ease(Ease::OutBack));
}
