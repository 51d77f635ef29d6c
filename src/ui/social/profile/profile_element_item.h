/*
 * Declares the item that stands for one selectable element. It holds a full copy of its Params, so
 * the picker can find it again by Sid, refresh it in place and move the choice mark without
 * filling the list again.
 */
#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointers.h"

class CustomProfileElementTip;

/// One avatar, frame or banner to choose from.
class ProfileElementItem : public Component, public PointerHandler {
public:
    struct Params {
        int Sid = 0, Order = 0;
        Ref<const Sprite> View;
        bool IsLocked = false, IsNew = false;
        Ref<CustomProfileElementTip> Tip;
        std::function<void(int sid)> Select;
        int What() const { return Sid; }
    };

    void Initialize(const Params& params);
    int Sid() const { return _params.Sid; }
    // Called on each item with the same sid, this lights the match and clears the others.
    // Initialize leaves the mark as it was.
    void ShowChoice(int chosenSid) { _chosen->SetActive(chosenSid == _params.Sid); }

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<ProfileElementItem>& f);

private:
    void Select();

    Ref<Image> _view;
    Ref<Object> _newGo, _lockGo, _chosen;
    bool _isGrayWhenLocked = false;
    Params _params;
    Sequence _animation;
};
