#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/framework/rewards/reward_fx.h"

/// Lets rewards fly out of a window, a quarter of a second apart. A new list lands all icons that still fly, and drops
/// the callback of the list before it. An icon without a picture counts as landed.
class RewardFlights : public Component {
public:
    using Callback = std::function<void()>;
    static void Describe(Fields<RewardFlights>& f);

protected:
    virtual Vec2 DestinationOf(int sid) const = 0;
    /// Whether a list of rewards counts as landed; asked once its last icon has started.
    virtual bool IsOver() const { return _rewardFxs.empty(); }

    void PlayList(std::vector<RewardFX::Params> datas, Callback callback);
    void PlayOne(RewardFX::Params params);
    void LandAll();
    bool HasOneLanded() const { return _hasOneLanded; }

private:
    Routine Process(std::vector<RewardFX::Params> datas, Callback callback);

    std::string _rewardFxPrefab;
    Ref<Image> _screenDarkener;
    std::vector<Ref<RewardFX>> _rewardFxs;
    RoutineHandle _process;
    bool _hasOneLanded = false;
};

/// Lets rewards fly to counters that their window shows itself. The first landing ends a list of rewards, and lands the
/// other icons.
class UiRewardFxSystem : public RewardFlights {
public:
    void Play(std::vector<RewardFX::Params> datas, Callback callback = {}) {
        PlayList(std::move(datas), std::move(callback));
    }
    void Stop() { LandAll(); }
    Object& GetDestinationTransform(int sid) const;

    static void Describe(Fields<UiRewardFxSystem>& f);

protected:
    Vec2 DestinationOf(int sid) const override { return GetDestinationTransform(sid).WorldPosition(); }
    bool IsOver() const override { return HasOneLanded() || RewardFlights::IsOver(); }

private:
    Ref<Object> _stockPos, _coinsPos, _bucksPos, _foodPos, _expiriencePos;
};

/// Lets rewards fly to the dashboard (the counters along the upper edge of the screen). The scene has this system, so
/// its icons outlive their window. The last landing ends a list of rewards.
///
///     UiRewardV2FxSystem::Play(sid, *_icon, true, [] { ... });
class UiRewardV2FxSystem : public RewardFlights {
public:
    /// Lets a list of rewards fly to the dashboard. Rewards without a starting point start from a row in the middle of
    /// the screen.
    static void Play(std::vector<RewardFX::Params> datas, Callback callback = {});
    /// Lets one reward's icon fly to the dashboard, beside those already flying.
    static void Play(RewardFX::Params params) { Instance().PlayOne(std::move(params)); }
    static void Play(int sid, const Image& targetImage, bool isNeedGlow, Callback callback = {});
    static void Stop() { Instance().LandAll(); }

    static RewardFX::Params GetParamsFromIcon(int sid, const Image& image, bool isNeedGlow, Callback callback = {});
    /// The place of the material's counter; the middle of the screen for sid 0.
    static Vec2 GetDestinationPosition(int sid);

    static void Describe(Fields<UiRewardV2FxSystem>& f) { f.Base<RewardFlights>(); }

protected:
    Vec2 DestinationOf(int sid) const override { return GetDestinationPosition(sid); }

private:
    static UiRewardV2FxSystem& Instance();
};
