/*
 * Lists the model classes for quests, the road map, content updates, dialogs, achievements and
 * cutscenes, each with its name and a factory, so that callers can register them without knowing
 * the types.
 */
#include "gamedata/design_models.h"
#include "gamedata/progression/achievement_data_model.h"
#include "gamedata/progression/cutscene_data_model.h"
#include "gamedata/progression/dialog_data_model.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/progression/road_map_data_model.h"
#include "gamedata/progression/update_data_model.h"

std::vector<DesignModelType> ProgressionModels() {
    return DesignModelTypes<QuestDataModel, RoadMapDataModel, UpdateDataModel, PlatformUpdateDataModel, DialogDataModel,
                            AchievementDataModel, CutsceneDataModel>();
}
