/*
 * Shows a change of the stock in the city with sounds, icons that fly to their counters and rising
 * texts. `Visualize` goes through the materials once and starts a coroutine for each gain's icons
 * and one for all the texts; they run on the scene, independent of each other. Counters are
 * refreshed as icons land, or at once where no icon can start, so that the gain still reaches the
 * counter. Runs of texts with the same `Id` take turns through `_currentPopUps`, which also hands
 * on the line to continue from.
 */
#include "ui/framework/rewards/reward_service.h"

#include <fmt/format.h>

#include <array>

#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/random.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/constant_lists.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/common/common_game_data_model.h"
#include "ui/framework/rewards/pop_up_text.h"
#include "ui/framework/rewards/reward_item_view.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"

namespace {

constexpr int InitialsPoolCount = 10;
constexpr double SecondsBetweenTexts = 0.5;

/// Whether the design data has a row for the material. Asking for a missing row logs an error.
bool HasDesignRow(int sid) {
    const CommonGameDataModel* model = AdminDataHelper::GetModel();
    return model && model->GetItem(sid)->sId != 0;
}

/// Takes a flying icon or a rising text from the pool; null when the scene has no template for it.
template <class T>
T* TakeFromPool(const std::string& templateName) {
    return templateName.empty() ? nullptr : PoolObjectsManager::GetInstance<T>(templateName);
}

template <class T>
void FillPool(const std::string& templateName) {
    std::array<T*, InitialsPoolCount> objects;
    // Takes all ten before giving any back; returned one by one, the same object could be taken
    // each time and the pool would stay small.
    for (T*& object : objects) object = TakeFromPool<T>(templateName);
    for (T* object : objects) PoolObjectsManager::DestroyInstance(object);
}

template <class T>
void CreatePopUp(const std::string& templateName, Vec2 pos, int sid, const std::string& text) {
    if (T* popUp = TakeFromPool<T>(templateName)) popUp->StartAnimation(pos, sid, text);
}

}  // namespace

void RewardService::Initialize() {
    // The template names come from the scene, so the pools are filled when a world has loaded.
    PlayState::OnWorldLoaded().Subscribe(this, [] {
        const SceneNavigator& scene = SceneNavigator::Instance();
        FillPool<IncomePopUpText>(scene.IncomePopUpTextOriginal);
        FillPool<ExpensePopUpText>(scene.ExpensePopUpTextOriginal);
        FillPool<RewardItemView>(scene.MaterialRewardPrefab);
    });
}

void RewardService::Visualize(const std::vector<ScriptableIntInt>& materials, const RewardVisualizationParams& params) {
    std::vector<ScriptableIntInt> shown;
    for (const auto& [sid, amount] : materials) {
        if (!HasDesignRow(sid)) {  // without an icon to show, the gain counts as landed
            if (amount > 0 && params.IsNeedFlyReward) StockManager::Transaction().ForceRefreshMaterial(sid);
            continue;
        }
        shown.push_back({sid, amount});
        // A loss or a zero goes no further than the texts, and `PopUpProcess` drops the zeros.
        if (amount < 1) continue;
        if (params.IsNeedSfx) SfxOnIncome(sid);
        if (params.IsNeedFlyReward)
            SceneNavigator::StartCoroutine(FlyRewardToMainUiProcess(sid, amount, params.WorldPosition));
    }
    if (params.IsNeedPopUp && !shown.empty()) SceneNavigator::StartCoroutine(PopUpProcess(this, shown, params));
}

void RewardService::SfxOnIncome(int sid) {
    if (AdminDataHelper::isBuck(sid)) AudioManager::SfxPlayer.Play(DebugOptions::Current().TakeBucksSfx);
    if (AdminDataHelper::IsCoin(sid)) AudioManager::SfxPlayer.Play(DebugOptions::Current().TakeCoinsSfx);
}

// ---- icons

std::vector<int> RewardService::GetNominalsList(int amount) {
    std::vector<int> piles;
    // Works down the list in its order: with nominals of 100, 10 and 1, an amount of 120 would
    // give 100, 10, 10. An amount of 0 gives no piles.
    for (const int nominal : ListConstant::Nominals)
        for (; amount >= nominal; amount -= nominal) piles.push_back(nominal);
    return piles;
}

Routine RewardService::FlyRewardToMainUiProcess(int sid, int amount, Vec2 pos) {
    // Captures the sid alone, since icons may land after this coroutine has ended.
    const auto refresh = [sid] { StockManager::Transaction().ForceRefreshMaterial(sid); };
    const MainDashboardPanel* dashboard = UISystem::MainDashboardPanel();
    if (!dashboard) {  // an icon that cannot start counts as landed
        refresh();
        co_return;
    }
    // Kept as a `Ref` over the waits below: if the anchor goes meanwhile, the icon gets null and
    // lands without flying.
    const Ref<Object> anchor = &dashboard->GetAnchorForSid(sid);
    const Ref<const Sprite> icon = IconHelper::LoadIcon(sid);
    const std::size_t piles = AdminDataHelper::IsMaterialFromInterface(sid) ? GetNominalsList(amount).size() : 1;
    // Drawn once for each material, so that the icons of several materials fall out of step. At
    // 0.2 s, the last of five piles starts 0.8 s after the first.
    const float gap = Random::Get().Float(0.1f, 0.3f);
    for (std::size_t i = 0; i < piles; ++i) {
        if (auto* item = TakeFromPool<RewardItemView>(SceneNavigator::Instance().MaterialRewardPrefab))
            item->Initialize(icon.Get(), pos, anchor.Get(), refresh);
        else
            refresh();
        co_await Seconds(gap);
    }
}

// ---- texts

void RewardService::PlacePopUpTextOnPos(int sid, const std::string& message, Vec2 pos) {
    CreatePopUp<IncomePopUpText>(SceneNavigator::Instance().IncomePopUpTextOriginal, pos, sid, message);
}

Routine RewardService::PopUpProcess(Ref<RewardService> self, std::vector<ScriptableIntInt> materials,
                                    RewardVisualizationParams params) {
    // Each rising text begins a line below the one before it, which has hardly begun to rise and would be covered.
    constexpr float Line = 0.55f;
    constexpr int Lines = 3;
    const SameCity city;
    int line = 0;
    while (self && self->_currentPopUps.contains(params.Id)) {
        line = self->_currentPopUps[params.Id];
        co_await NextFrame();
    }
    for (const ScriptableIntInt material : materials) {
        // Leaves the loop, not the coroutine, so that the entry is still erased; otherwise later
        // runs with this `Id` would keep waiting.
        if (!city) break;
        if (material.Value == 0 || AdminDataHelper::IsTechno(material.Key)) continue;
        const Vec2 place = params.WorldPosition - Vec2(0, Line * float(line));
        const std::string text = fmt::format("{:+}", material.Value);
        if (material.Value > 0)
            PlacePopUpTextOnPos(material.Key, text, place);
        else
            CreatePopUp<ExpensePopUpText>(SceneNavigator::Instance().ExpensePopUpTextOriginal, place, material.Key,
                                          text);
        // The offsets go 0, 0.55, 1.1 and back to 0. By then 1.5 s have passed and the first text
        // has risen about 1.69 units, clear of its line.
        line = (line + 1) % Lines;
        if (self) self->_currentPopUps[params.Id] = line;
        co_await Seconds(SecondsBetweenTexts);
    }
    if (self) self->_currentPopUps.erase(params.Id);
}
