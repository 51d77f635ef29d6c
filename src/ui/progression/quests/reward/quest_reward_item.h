#pragma once
#include "engine/ui/graphic.h"
#include "foundation/pool/pool_objects_manager.h"

class IconQuestReward;

/// A copy of a reward's icon: it hops off its slot, flies to its counter and goes back to the pool.
class QuestRewardItem : public Component, public IPoolObject {
public:
    void Fly(const IconQuestReward& slot);

    void InitialInitialize() override { _initialSize = Icon().Area().Size(); }
    void Initialize() override;
    void DestroyObject() override { GetObject().SetActive(false); }

private:
    Image& Icon() const { return *Get<Image>(); }
    static Routine Flight(Ref<QuestRewardItem> item, Vec2 end, Vec2 endSize, float flyTime);

    Vec2 _initialSize{0, 0};
};
