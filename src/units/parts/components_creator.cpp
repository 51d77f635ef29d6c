/*
 * Makes the bubble, the sound source and the composition pictures of a unit. A composition is
 * built element by element: what the content lacks is logged and skipped, the others come from a
 * pool, are set up, ordered and turned, and go back to the caller as one set.
 */
#include "units/parts/components_creator.h"

#include <algorithm>
#include <cctype>

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/sound/audio_source.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "foundation/text/string_color_extension.h"
#include "gamedata/presentation/composition_data_model.h"
#include "units/bubbles/notification_view.h"
#include "units/unit_kinds.h"

NotificationView* ComponentsCreator::AddNotificationView(UnitBase& unit) {
    const SceneNavigator& scene = SceneNavigator::Instance();
    const bool isOrderHouse = unit.Kind().Bubble == UnitBubble::OrderHouse;
    return Templates::Get().Create<NotificationView>(
        isOrderHouse ? scene.OrderHouseNotificationView : scene.NotificationView, &unit.Root());
}

AudioSource& ComponentsCreator::CreateAudioComponent(UnitBase& unit) {
    return unit.GetObject().AddChild("AudioComponent").Add<AudioSource>();
}

// ---- compositions

CompositionElements ComponentsCreator::InstantiateComposition(const CompositionData& data, Object& parent,
                                                              int sortingOrder, bool isNeedFlip) {
    using StringColorExtension::ToOrange;
    CompositionElements instances;
    for (const ElementData& element : data.Elements) {
        // Tested before the pool is asked, so a missing picture does not use up an instance.
        if (!IsExist(element)) {
            Log::Error("Composition element - {} from Composition {} is not exist in project.", ToOrange(element.Name),
                       ToOrange(data.Name));
            continue;
        }
        auto* instance =
            PoolObjectsManager::GetInstance<CompositionElement>(SceneNavigator::Instance().CompositionPrefab, &parent);
        if (!instance) continue;
        // SetUp comes first, because a pooled instance may have served another element before;
        // dust, order and flipping then apply to the new one.
        instance->SetUp(element);
        if (IsCompositionElementNeedDustParticles(data.Name, element.Name)) instance->AttachDust();
        instance->SetSortingOrder(sortingOrder);
        if (isNeedFlip) instance->Flip();
        instances.Add(*instance);
    }
    return instances;
}

bool ComponentsCreator::IsExist(const ElementData& element) {
    // A static element needs a sprite in the atlas, an animated one an animator in the loaded
    // bundles, so the answer for the latter depends on what has been loaded.
    if (element.IsStatic) return PointerHelper::LoadSprite(element.Name, AtlasPackingTag::SA);
    return ContentManager::LoadedBundles<AnimationsList>().HasAnimator(element.Name);
}

bool ComponentsCreator::IsCompositionElementNeedDustParticles(std::string_view compositionName,
                                                              std::string_view elementName) {
    const auto mentions = [](std::string_view name, std::string_view word) {
        // Only `name` is turned to lower case, so `word` has to be given in lower case: "Worker_2"
        // mentions "worker", but a search for "Worker" would find nothing. The parameter is an
        // unsigned char because tolower is undefined for negative values.
        return !std::ranges::search(name, word, {}, [](unsigned char c) { return char(std::tolower(c)); }).empty();
    };
    return mentions(elementName, "worker") && mentions(compositionName, "upgrade");
}

bool ComponentsCreator::IsHasMapping(const CompositionElement& element) {
    const auto* model = PointerHelper::LoadModel<CompositionDataModel>();
    // Without the model no element counts as mapped.
    return model && model->GetAnimationMapping(element.Name());
}
