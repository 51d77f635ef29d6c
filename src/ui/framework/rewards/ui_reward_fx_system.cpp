/*
 * Sends reward icons from a starting point to a counter and tells the caller when they have
 * arrived. A list runs as a routine that starts its icons one after another, waits until the
 * derived class calls the list over, lands what is left and runs the list's callback. Each icon
 * takes itself out of the shared list of flying icons when it lands, and the waiting routine
 * watches that list. The two derived systems differ in where icons go and in when a list is over.
 */
#include "ui/framework/rewards/ui_reward_fx_system.h"

#include <utility>

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/singletons.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"

namespace {

// A start at exactly (0, 0) counts as not set. A target icon is enough by itself, as its look is
// copied only when the flight begins.
bool HasStart(const RewardFX::Params& params) {
    return params.targetIcon || params.startPosition != Vec2(0);
}

void LayOutInRow(std::vector<RewardFX::Params>& datas) {
    constexpr float DistanceX = 100;
    // Points into `datas`, which must not grow or shrink while the row is in use.
    std::vector<RewardFX::Params*> row;
    float width = 0;
    for (RewardFX::Params& params : datas) {
        if (HasStart(params)) continue;
        row.push_back(&params);
        width += params.size.x;
    }
    // A single reward stays without a start here, and PlayOne puts it in the middle of the screen.
    if (row.size() < 2) return;
    // The width sums the icons without the gaps. Two icons 80 wide give 160, so the first starts
    // 80 left of the middle and the second 80 + 100 further on, 100 right of it.
    Vec2 place = UiHelper::GetCenterOfScreenUiInWorldCoordinates() - Vec2(width / 2, 0);
    for (RewardFX::Params* params : row) {
        params->startPosition = place;
        place.x += params->size.x + DistanceX;
    }
}

}  // namespace

// ---- flights of both kinds

void RewardFlights::PlayList(std::vector<RewardFX::Params> datas, Callback callback) {
    // The old routine stops first, so it neither starts more icons nor runs its callback. The flag
    // is cleared after LandAll, since landing icons may set it, and a leftover true could end the
    // new list too early.
    _process.Stop();
    LandAll();
    _hasOneLanded = false;
    _process = Start(Process(std::move(datas), std::move(callback)));
}

Routine RewardFlights::Process(std::vector<RewardFX::Params> datas, Callback callback) {
    for (RewardFX::Params& params : datas) {
        PlayOne(std::move(params));
        // The wait follows the last icon too: three icons start at 0, 0.25 and 0.5 seconds, and
        // IsOver is first asked at 0.75.
        co_await Seconds(0.25);
    }
    while (!IsOver()) co_await NextFrame();
    // Matters when IsOver is content with the first landing, as other icons may still be in the
    // air.
    LandAll();
    if (callback) callback();
}

// The look of the target icon is copied before the sprite is tested, so the material's own icon is
// loaded only when no picture came with the reward.
void RewardFlights::PlayOne(RewardFX::Params params) {
    params.destinationPosition = DestinationOf(params.sid);
    if (params.targetIcon) params.CopyLookOf(*params.targetIcon);
    if (!HasStart(params)) params.startPosition = UiHelper::GetCenterOfScreenUiInWorldCoordinates();
    if (!params.sprite && params.sid != 0) params.sprite = IconHelper::LoadIcon(params.sid);

    Object* parent = params.parent ? params.parent.Get() : &GetObject();
    RewardFX* icon = params.sprite ? PoolObjectsManager::GetInstance<RewardFX>(_rewardFxPrefab, parent) : nullptr;
    // The icon may outlive this system, so the system is held by a Ref and tested, and the
    // caller's callback runs in either case. The icon's pointer is only compared here, never
    // followed.
    params.callback = [self = Ref<RewardFlights>(this), icon, callback = std::move(params.callback)] {
        if (self) {
            std::erase_if(self->_rewardFxs, [icon](const Ref<RewardFX>& one) { return !one || one.Get() == icon; });
            self->_hasOneLanded = true;
        }
        if (callback) callback();
    };
    if (!icon) return params.callback();
    // Enters the list before the flight starts, so that even an immediate landing finds the icon
    // there and removes it.
    _rewardFxs.emplace_back(icon);
    icon->Play(std::move(params), _screenDarkener.Get());
}

void RewardFlights::LandAll() {
    // Empties the list of icons first, since the callback at an icon's landing may change the list.
    for (const Ref<RewardFX>& icon : std::exchange(_rewardFxs, {})) PoolObjectsManager::DestroyInstance(icon.Get());
}

void RewardFlights::Describe(Fields<RewardFlights>& f) {
    f("rewardFxPrefab", &RewardFlights::_rewardFxPrefab);
    f("screenDarkener", &RewardFlights::_screenDarkener);
}

// ---- flights to a window's own counters

Object& UiRewardFxSystem::GetDestinationTransform(int sid) const {
    if (AdminDataHelper::IsCoin(sid)) return *_coinsPos;
    if (AdminDataHelper::IsFood(sid)) return *_foodPos;
    if (AdminDataHelper::isBuck(sid)) return *_bucksPos;
    // The stock's counter takes whatever is neither coins, food, bucks nor experience.
    return AdminDataHelper::IsExperience(sid) ? *_expiriencePos : *_stockPos;
}

void UiRewardFxSystem::Describe(Fields<UiRewardFxSystem>& f) {
    f.Base<RewardFlights>();
    f("stockPos", &UiRewardFxSystem::_stockPos);
    f("coinsPos", &UiRewardFxSystem::_coinsPos);
    f("bucksPos", &UiRewardFxSystem::_bucksPos);
    f("foodPos", &UiRewardFxSystem::_foodPos);
    f("expiriencePos", &UiRewardFxSystem::_expiriencePos);
}

// ---- flights to the dashboard

UiRewardV2FxSystem& UiRewardV2FxSystem::Instance() {
    return MonoSingleton<UiRewardV2FxSystem>::Instance();
}

void UiRewardV2FxSystem::Play(std::vector<RewardFX::Params> datas, Callback callback) {
    LayOutInRow(datas);
    Instance().PlayList(std::move(datas), std::move(callback));
}

// Takes the path for one reward, so it stops no running list. Its icon still joins the shared list
// of flying icons, and a list that is running waits for it as well.
void UiRewardV2FxSystem::Play(int sid, const Image& targetImage, bool isNeedGlow, Callback callback) {
    Play(GetParamsFromIcon(sid, targetImage, isNeedGlow, std::move(callback)));
}

RewardFX::Params UiRewardV2FxSystem::GetParamsFromIcon(int sid, const Image& image, bool isNeedGlow,
                                                       Callback callback) {
    RewardFX::Params params{.sid = sid, .callback = std::move(callback), .isNeedGlow = isNeedGlow};
    params.CopyLookOf(image);
    return params;
}

Vec2 UiRewardV2FxSystem::GetDestinationPosition(int sid) {
    if (sid == 0) return UiHelper::GetCenterOfScreenUiInWorldCoordinates();
    return UISystem::MainDashboardPanel()->GetAnchorForSid(sid).WorldPosition();
}
