#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

/// One face in the profile tab of the settings: an avatar, gray while it is locked, or the player's picture on the
/// social network.
class AvatarItem : public Component {
public:
    /// The sid of the item with the player's picture on the social network, which is no avatar of the game.
    static constexpr int NoSid = 0;

    using SelectAction = std::function<void(AvatarItem&)>;
    /// Sets the avatar that the item shows. If `picture` is null, the item keeps its template's picture.
    void InitializeByDefault(SelectAction selectAction, int sid, const Sprite* picture);
    void Initialize();
    void OnSelected();
    void Deselected();

    int Sid() const { return _sid; }
    bool IsOpen() const;  // the player owns it
    const Image& AvatarImage() const { return *_avatar; }

    static void Describe(Fields<AvatarItem>& f);

private:
    void LoadNetworkPicture();
    void FadeOutline(float alpha, float seconds);

    Ref<Image> _outline, _avatar;
    Ref<Object> _lock;
    SelectAction _selectAction;
    int _sid = NoSid;
    Sequence _seq;
};
