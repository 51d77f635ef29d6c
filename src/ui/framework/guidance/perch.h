#pragma once
#include "engine/core/event.h"
#include "engine/ui/canvas.h"

/// A rectangle that keeps itself over a part of the interface, its host; the tutorial's hand, finger and arrow sit on
/// one. It lies just above the host's window and not inside the host, so no list clips it, no later row covers it, and
/// it outlives the host. It is seen only while the host is.
class Perch : public Component {
public:
    void SitOn(RectTransform& host);
    /// Takes this rectangle off its host, the element under it. It then covers the whole canvas.
    void Leave();
    RectTransform* Host() const { return _host.Get(); }
    /// Raised when the host, the element under this rectangle, has become inactive or is gone.
    Event<> HostHidden;

    /// Where a rectangle of any canvas, even one in the world, is seen on the canvas of the windows.
    static Rect OnScreenCanvas(const RectTransform& rect);

protected:
    void OnLateUpdate() override;

private:
    void Follow();
    void SetSeen(bool isSeen);
    /// The window or other child of the windows' canvas that contains the host, the element under this rectangle; null
    /// for a host on another canvas.
    Object* HostsBranch() const;

    Ref<RectTransform> _host;
    bool _isSeen = true;
};
