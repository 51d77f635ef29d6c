/*
 * Finds sprites in the loaded `AtlasList`, by name or by sid. A sid is first turned into the
 * `Preview` name of its record, and the name is then looked up among the pictures of one kind.
 * Misses come back as null, and `Required` logs them on the way.
 */
#include "foundation/lookups/pictures.h"

#include "content/containers/atlas_list.h"
#include "engine/core/log.h"
#include "engine/ui/graphic.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/common/common_game_data_model.h"

namespace {
AtlasList& Pictures() {
    return LoadedContent::Get().Containers.Get<AtlasList>();
}
// An empty name passes silently, so a sid without a record or preview logs nothing here.
const Sprite* Required(const Sprite* sprite, const std::string& name) {
    if (!sprite && !name.empty()) Log::Error("there is no sprite {}", name);
    return sprite;
}
}  // namespace

const Sprite* PointerHelper::LoadSprite(const std::string& name, AtlasPackingTag tag) {
    return Required(Pictures().GetSprite(tag, name), name);
}
const Sprite* PointerHelper::LoadSprite(const std::string& name) {
    return Required(Pictures().GetSprite(name), name);
}

void PointerHelper::AssignmentSprite(Image& image, AtlasPackingTag tag, const std::string& name) {
    image.SetSprite(LoadSprite(name, tag));
}

std::string IconHelper::GetSpriteName(int sid) {
    const CommonGameData* record = PointerHelper::LoadData<CommonGameDataModel>(sid);
    return record ? record->Preview : std::string();
}
const Sprite* IconHelper::LoadIcon(int sid) {
    return PointerHelper::LoadSprite(GetSpriteName(sid), AtlasPackingTag::IC);
}
const Sprite* IconHelper::LoadSprite(int sid) {
    // Asks the atlas directly, not through `Required`: a missing large picture is normal and must
    // not be logged as an error. If the small one is missing too, `LoadIcon` logs it.
    const Sprite* large = Pictures().GetSprite(AtlasPackingTag::BS, GetSpriteName(sid));
    return large ? large : LoadIcon(sid);  // only buildings have a large picture
}
