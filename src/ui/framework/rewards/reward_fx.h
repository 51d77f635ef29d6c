#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "engine/motion/sequence.h"
#include "engine/render/gl/material.h"
#include "engine/ui/graphic.h"
#include "foundation/pool/pool_objects_manager.h"
#include "ui/framework/windows/shows_world.h"

class Trail;

/// The copy of a reward's icon that leaves a window, glows and flies to its counter. The systems of
/// ui_reward_fx_system.h launch it.
class RewardFX : public Component, public IPoolObject {
public:
    struct Params {
        int sid = 0;                 // 0: no material
        Ref<Image> targetIcon{};     // gives sprite, size and start, as they are when the flight begins
        Ref<const Sprite> sprite{};  // empty: the material's icon
        Vec2 size{100, 100};
        Vec2 startPosition{0, 0};          // (0, 0): the middle of the screen
        Vec2 destinationPosition{0, 0};    // filled in by the system that sends the icon
        std::function<void()> callback{};  // called at the landing
        Ref<Object> parent{};
        Ref<const Image> source{};  // the image that the icon flies out of
        bool isNeedGlow = true;

        void CopyLookOf(const Image& icon);
    };

    void Play(Params params, Image* screenDarkener);

    void InitialInitialize() override;
    void Initialize() override { GetObject().SetActive(true); }
    /// Called when the icon goes back to the pool: a flight under way lands at once.
    void DestroyObject() override;
    static void Describe(Fields<RewardFX>& f);

private:
    void TakeStartPlace(const Params& params);
    Sequence Flight(const Params& params, Image* screenDarkener);
    void AddGlow(Sequence& flight);

    Ref<Image> _animationImage, _sparks, _shine;
    Ref<Trail> _iconTrail;
    std::unique_ptr<Material> _trailMaterial;
    Curve _easeFlySpeed, _easeFlyScale;
    Sequence _sequence;
    std::optional<WorldWaits> _wait;
};
