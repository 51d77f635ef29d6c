/*
 * Turns quest and mission data into the texts, icons and records that windows show. With
 * ShowSidsInTitles on, Of and TitleOf put an identifier in front of the text, while QuotedTitleOf
 * leaves it out.
 */
#include "ui/progression/quests/quest_look.h"

#include <algorithm>

#include "economy/events/event_data.h"
#include "engine/core/text/strings.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/life/personage_data_model.h"
#include "progression/quests/quest_state_data.h"
#include "ui/progression/quests/quest_mission_helper.h"

QuestLook::Mission QuestLook::Of(const MissionStateData& mission) {
    Mission look{QuestMissionHelper::GetSpriteByMission(&mission), QuestMissionHelper::GetMissionsTipsSid(mission),
                 PointerHelper::LoadLocale(mission.Data.Description)};
    if (!look.Icon) look.Icon = PointerHelper::LoadSprite("quest_list", AtlasPackingTag::IC);
    if (DebugOptions::Current().ShowSidsInTitles)
        look.Text = fmt::format("({}){}", NameOf(mission.Data.Event), look.Text);
    return look;
}

std::string QuestLook::TitleOf(const QuestDataItem& quest) {
    const std::string title = PointerHelper::LoadLocale(quest.Title);
    // With the option on, a quest with the id 12 and the title Harvest reads "(12) Harvest".
    return DebugOptions::Current().ShowSidsInTitles ? fmt::format("({}) {}", quest.Id, title) : title;
}

std::string QuestLook::QuotedTitleOf(const QuestDataItem& quest) {
    // The translated pattern holds %d where the title goes.
    return Replace(PointerHelper::LoadLocale("questWindows:quoted"), "%d", PointerHelper::LoadLocale(quest.Title));
}

const PersonageDataItem* QuestLook::GiverOf(const QuestDataItem& quest) {
    return PointerHelper::LoadData<PersonageDataModel>(quest.Character.Personage);
}

const MissionStateData* QuestLook::FirstOpenMission(const QuestStateData& quest) {
    // Finds the first mission whose IsDone is false: of done, open, open it returns the second.
    // The pointer leads into the quest's own list, so it must not outlive that.
    const auto open = std::ranges::find(quest.Missions, false, &MissionStateData::IsDone);
    return open == quest.Missions.end() ? nullptr : &*open;
}
