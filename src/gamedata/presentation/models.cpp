/*
 * Gathers the eight presentation models that are built on ListModel or ScriptableObjectBase into
 * one list of design model types. CompositionDataModel derives from Asset directly and is not
 * among them.
 */
#include "gamedata/design_models.h"
#include "gamedata/presentation/custom_profile_data_model.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "gamedata/presentation/picture_models.h"
#include "gamedata/presentation/platforms_model.h"
#include "gamedata/presentation/push_notification_data_model.h"
#include "gamedata/presentation/theme_data_model.h"

std::vector<DesignModelType> PresentationModels() {
    // A new model needs its header above and its type in this list.
    return DesignModelTypes<MainInterfaceDataModel, CustomProfileDataModel, PushNotificationDataModel, PlatformsModel,
                            ThemeDataModel, IsometricOffsetsDataModel, AnimationMandatoryDataModel,
                            AnimationSpriteDataModel>();
}
