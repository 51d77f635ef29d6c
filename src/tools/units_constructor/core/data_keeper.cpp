/*
 * Joins what the bundles contain with what the tool server knows, and serves as the tool's common
 * store of animations, compositions and units. `LoadAllDataFromBundles` must run before
 * `LoadDataFromServer`, because merging the marks and giving units their previews use the two
 * lists that it sets. The server's answers are then taken over one after another: marks,
 * compositions, catalogue. The find methods return pointers into the store, so a change through
 * them is seen by everyone, and `Keep` carries a saved composition to all records that share its
 * name.
 */
#include "tools/units_constructor/core/data_keeper.h"

#include <algorithm>
#include <iterator>

#include "gamedata/game_data.h"
#include "tools/units_constructor/core/bundles_service.h"
#include "tools/units_constructor/core/tool_server.h"

namespace UnitsConstructor {

void DataKeeper::LoadAllDataFromBundles() {
    // Both lists stay in the containers of `BundlesService`; only their addresses are kept here.
    AtlasList = &BundlesService::LoadedBundles<::AtlasList>();
    AnimationsList = &BundlesService::LoadedBundles<::AnimationsList>();
}

// Stops at the first read that fails. What was taken over before it stays, and another call
// replaces it.
Task<bool> DataKeeper::LoadDataFromServer(Ref<ErrorPanel> errors) {
    using Marks = std::vector<UConstructorAnimationData>;
    std::optional<Marks> marks = co_await ToolServer::Read<Marks>(errors, "markedAnimations", "read", "");
    if (!marks) co_return false;
    MergeDataFromServerAndTextures(std::move(*marks));

    using Compositions = std::vector<CompositionData>;
    std::optional<Compositions> compositions =
        co_await ToolServer::Read<Compositions>(errors, "composition", "read", "");
    if (!compositions) co_return false;
    // Moves the records into a deque, in which adding at the end, as `Keep` does, leaves the
    // addresses of the others valid.
    AllCompositions.assign(std::make_move_iterator(compositions->begin()),
                           std::make_move_iterator(compositions->end()));

    using Catalogue = UnitsConstructor::ConvertedData;
    std::optional<Catalogue> catalogue = co_await ToolServer::Read<Catalogue>(errors, "storage", "read", "");
    if (!catalogue) co_return false;
    ReadConvertedData(std::move(*catalogue));
    co_return true;
}

void DataKeeper::MergeDataFromServerAndTextures(std::vector<UConstructorAnimationData> answer) {
    AllAnimationsData = std::move(answer);
    const auto* pictures = BundlesService::LoadedBundles<GameData>().GetModel<AnimationSpriteDataModel>();
    // The first pass covers the animations from the bundles, the second the still pictures. A name
    // that is in both keeps the record of the first pass but gets the preview of the second.
    for (const std::string& name : AnimationsList->Names()) {
        const AnimationSpriteData* picture = pictures ? pictures->GetItem(name) : nullptr;
        Merge(name, picture ? Atlases::Get().Find(picture->Sprite) : nullptr, false);
    }
    // Without this model there are no still pictures to add, and the animations above have null
    // previews.
    if (!pictures) return;
    for (const AnimationSpriteData& picture : pictures->GetCollection())
        if (picture.IsStatic) Merge(picture.AnimationName, FindStill(picture.AnimationName), true);
}

void DataKeeper::Merge(const std::string& name, const Sprite* preview, bool isStatic) {
    const auto known = std::ranges::find(AllAnimationsData, name, &UConstructorAnimationData::Name);
    if (known != AllAnimationsData.end()) {
        // The server's state wins for a known name; only the preview is filled in.
        known->PreviewSprite = preview;
        return;
    }
    UConstructorAnimationData fresh;
    fresh.Name = name;
    fresh.PreviewSprite = preview;
    fresh.State.Static = isStatic;
    // Marks the record as one that the server doesn't have yet.
    fresh.State.New = fresh.State.Changed = true;
    AllAnimationsData.push_back(std::move(fresh));
}

void DataKeeper::UpdateMarks(const std::vector<UConstructorAnimationData>& newest) {
    for (const UConstructorAnimationData& marked : newest) {
        const auto known = std::ranges::find(AllAnimationsData, marked.Name, &UConstructorAnimationData::Name);
        // A name that isn't in the store is skipped, not added.
        if (known == AllAnimationsData.end()) continue;
        // `Changed` alone doesn't protect a record: one that still counts as untouched takes the
        // newest state.
        const bool isMarkedHere = known->State.Changed && !known->State.IsUntouched();
        if (!isMarkedHere) known->State = marked.State;
    }
}

void DataKeeper::ReadConvertedData(UnitsConstructor::ConvertedData answer) {
    ConvertedData = std::move(answer);
    // The catalogue only names each preview, so the sprite is looked up here, which needs
    // `AtlasList` to be set.
    for (FullUnitData& unit : ConvertedData.Units)
        unit.PreviewSprite = AtlasList->UConstructorGetSprite(AtlasPackingTag::BS, unit.Preview);
}

namespace {
// Returns a pointer to the first element whose member equals the value, or null. The pointer is
// const when the list is, so const and other methods can share it.
template <class List, class Member, class Value>
auto* FirstWith(List& list, Member member, const Value& value) {
    const auto found = std::ranges::find(list, value, member);
    return found == list.end() ? nullptr : &*found;
}
}  // namespace

CompositionData* DataKeeper::FindComposition(std::string_view name) {
    // An empty name means no composition, so it must not match a record whose own name is empty.
    return name.empty() ? nullptr : FirstWith(AllCompositions, &CompositionData::Name, name);
}
CompositionData& DataKeeper::Keep(const CompositionData& saved) {
    const auto update = [&saved](CompositionData& record) {
        // `saved` may be one of these records itself, which then needs no copy. The others take
        // only the elements and keep their remaining fields.
        if (&record != &saved && record.Name == saved.Name) record.Elements = saved.Elements;
    };
    // The units' levels hold copies of their own in `PlantData`, which would otherwise keep the
    // old elements.
    for (FullUnitData& unit : ConvertedData.Units)
        for (LevelData& level : unit.Levels) std::ranges::for_each(level.PlantData, update);
    std::ranges::for_each(AllCompositions, update);
    CompositionData* known = FindComposition(saved.Name);
    // A composition that isn't known yet is added whole, as a copy.
    return known ? *known : AllCompositions.emplace_back(saved);
}
const UConstructorAnimationData* DataKeeper::FindAnimation(std::string_view name) const {
    return FirstWith(AllAnimationsData, &UConstructorAnimationData::Name, name);
}
FullUnitData* DataKeeper::FindUnit(int sid) {
    return FirstWith(ConvertedData.Units, &FullUnitData::Sid, sid);
}

const Sprite* DataKeeper::FindStill(const std::string& name) const {
    const Sprite* part = AtlasList->UConstructorGetSprite(AtlasPackingTag::SA, name);
    return part ? part : AtlasList->UConstructorGetSprite(AtlasPackingTag::IM, name);
}

}  // namespace UnitsConstructor
