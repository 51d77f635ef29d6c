/*
 * Makes the reward components known by type and gives test scripts one action and one question.
 * The action sends changes through the stock's ordinary transactions, so icons and texts appear as
 * they would in play. The question then reads what is in sight: the rising texts, the icons over
 * the city and those over the windows. It also reports a tally kept by a component on the scene
 * navigator's object, which lives on between questions.
 */
#include "ui/framework/rewards/rewards_start.h"

#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "engine/render/text/text_renderer.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "ui/framework/rewards/celebration_controller.h"
#include "ui/framework/rewards/pop_up_text.h"
#include "ui/framework/rewards/reward_fx_reward_icons.h"
#include "ui/framework/rewards/reward_item_view.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/ui_system.h"
#include "world/map_system.h"

namespace {

/// Adds materials to the stock or takes them from it. Their icons fly from the middle of the screen.
void ChangeInSight(const Words& words) {
    const Camera& camera = *InteractionSystem::CameraControl().GetCamera();
    const RewardVisualizationParams shown{.WorldPosition = camera.View().Center()};
    // Adding and removing are separate calls that take positive counts, so the sign of a count
    // picks the transaction and is then dropped. The pairs (7, 5) and (8, -3) give a gain of 5 of
    // material 7 and a loss of 3 of material 8.
    Transaction gains{.RewardParams = shown}, losses{.RewardParams = shown};
    for (const auto& [sid, count] : words.Pairs())
        (count < 0 ? losses : gains).Materials.push_back({sid, std::abs(count)});
    // Losses go first because they can be refused: the exception then leaves before any gain has
    // been added.
    if (!StockManager::Transaction().Remove(losses)) throw std::runtime_error("there is not enough");
    StockManager::Transaction().Add(gains);
}

/// Counts for test scripts how often each material's counter was told to change.
class CounterWatch : public Component {
public:
    // Keyed by text because the JSON library writes a map with number keys as a list of pairs, not
    // as an object.
    std::map<std::string, int> Refreshed;

protected:
    void OnCreate() override {
        StockManager::Transaction().OnMaterialChange().Subscribe(this,
                                                                 [this](int sid) { ++Refreshed[std::to_string(sid)]; });
    }
};

Json RewardsInSight() {
    Json texts = Json::array();
    for (const PopUpTextBase* popUp : MapSystem::Popups().AllBelow<PopUpTextBase>())
        texts.push_back(popUp->GetObject().GetBelow<TextRenderer>()->Text);
    // The first question adds the watch and later ones find the same one, so a script asks once
    // before the action whose changes it wants to count.
    const auto& refreshed = SceneNavigator::Instance().GetObject().GetOrAdd<CounterWatch>().Refreshed;
    return {{"texts", texts},
            {"overCity", MapSystem::Popups().AllBelow<RewardItemView>().size()},
            {"overWindows", UISystem::Canvas().GameObject().AllBelow<RewardFX>().size()},
            {"refreshed", refreshed}};
}

}  // namespace

void StartRewards() {
    Atlases::Get().Load("reward_box", Atlases::Pixels::WhenDrawn);

    ComponentTypes& types = ComponentTypes::Get();
    types.Register<IncomePopUpText>();
    types.Register<ExpensePopUpText>();
    types.Register<RewardItemView>();
    types.Register<RewardFX>();
    types.Register<UiRewardFxSystem>();
    types.Register<UiRewardV2FxSystem>();
    types.Register<RewardFXBoxElement>();
    types.Register<RewardFXRewardIcons>();
    types.Register<CelebrationController>();

    Operations& operations = Operations::Get();
    operations.AddAction("fly SID COUNT...", ChangeInSight);
    // In the answer to "rewards", "refreshed" tells how often each material's counter was told to change since a test
    // script first asked.
    operations.AddQuestion("rewards", RewardsInSight);
}
