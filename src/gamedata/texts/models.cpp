/*
 * Lists the classes of the text models, each with a factory that default-constructs it.
 */
#include "gamedata/design_models.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/texts/advice_data_model.h"

std::vector<DesignModelType> TextModels() {
    return DesignModelTypes<AdviceDataModel, FaqDataModel, OfflineDataModel, RandomNamesModel>();
}
