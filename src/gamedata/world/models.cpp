#include "gamedata/design_models.h"
#include "gamedata/world/world_characteristic_model.h"
#include "gamedata/world/world_structure_model.h"

std::vector<DesignModelType> WorldModels() {
    return DesignModelTypes<WorldStructureModel, WorldCharacteristicModel>();
}
