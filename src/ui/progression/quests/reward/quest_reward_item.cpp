/*
 * Flies a copy of a reward's icon to its counter in two stages. `Fly` places it on the slot and
 * lets it hop aside, then `Flight` moves and resizes it frame by frame and returns it to the pool.
 * `Initialize` restores the size that the last flight changed.
 */
#include "ui/progression/quests/reward/quest_reward_item.h"

#include <cmath>
#include <glm/common.hpp>

#include "engine/core/clock.h"
#include "engine/motion/motion.h"
#include "foundation/scene/scene_navigator.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/rewards/icon_quest_reward.h"
#include "ui/progression/rewards/slerp.h"

namespace {
constexpr float RewardMoveTime = 0.2f, RewardFlyTime = 0.5f;

Vec2 RandomSwerve() {
    RandomSource& chance = Motion::Get().Chance;
    return {chance.Float(-100, 100), chance.Float(-100, 100)};
}
}  // namespace

void QuestRewardItem::Initialize() {
    GetObject().SetActive(true);
    Icon().Area().SetSize(_initialSize);
}

void QuestRewardItem::Fly(const IconQuestReward& slot) {
    const Vec2 start = slot.Icon().GetObject().WorldPosition();
    // Read once before the hop, so the flight doesn't follow a counter that moves later.
    const Vec2 counter = UISystem::MainDashboardPanel()->GetAnchorForSid(slot.Sid()).WorldPosition();
    Icon().SetSprite(slot.Icon().Sprite());
    GetObject().SetWorldPosition(start);
    Sequence()
        .Append(MoveWorldTo(this, start + RandomSwerve(), RewardMoveTime))
        .Call([this, counter] {
            SceneNavigator::StartCoroutine(Flight(this, counter, {60, 60}, RewardFlyTime));
        })
        .EndWith(*this);
}

Routine QuestRewardItem::Flight(Ref<QuestRewardItem> item, Vec2 end, Vec2 endSize, float flyTime) {
    const Vec2 start = item->GetObject().WorldPosition(), startSize = item->Icon().Area().Size();
    const Vec2 swerve = RandomSwerve();
    // Tests the item again after each wait, since it may be destroyed between two frames.
    for (float timer = 0; item && timer < flyTime; timer += Clock::Get().FrameTime()) {
        const float t = timer / flyTime;
        item->Icon().Area().SetSize(glm::mix(startSize, endSize, t));
        // The swerve's factor is 0 at the start, 0.5 at a quarter, 1 halfway and 0 at the end, so
        // it bends the path without moving its ends.
        item->GetObject().SetWorldPosition(Slerp(start, end, t) + swerve * (1 - std::abs(2 * t - 1)));
        co_await NextFrame();
    }
    PoolObjectsManager::DestroyInstance(item.Get());
}
