/*
 * Keeps a rectangle over its host by copying the host's place at each late update instead of
 * becoming its child. SitOn sets the host and places the perch at once; from then on OnLateUpdate
 * decides whether it is seen, and either follows the host or reports its loss. Leave ends this
 * until the next SitOn.
 */
#include "ui/framework/guidance/perch.h"

#include "engine/ui/canvases.h"
#include "ui/framework/ui_system.h"

void Perch::SitOn(RectTransform& host) {
    _host = &host;
    GetObject().SetParent(&UISystem::Canvas().GameObject());
    GetObject().SetFirst();  // `Follow` lifts the perch just as far as needed
    Follow();
    SetSeen(host.GetObject().IsActive());
}

void Perch::Leave() {
    _host = nullptr;
    RectTransform& area = *Get<RectTransform>();
    area.SetAnchors({{0, 0}, {1, 1}});
    area.SetOffsets({0, 0}, {0, 0});
    SetSeen(true);
}

Rect Perch::OnScreenCanvas(const RectTransform& rect) {
    const Rect bounds = rect.WorldBounds();
    const Canvas* canvas = rect.GetObject().GetAbove<Canvas>();
    // A canvas that fills the screen already uses the units wanted here. On another canvas the two
    // corners go through screen pixels into those units.
    if (!canvas || canvas->FillsScreen) return bounds;
    const Canvases& screen = Canvases::Get();
    return {screen.ToUnits(canvas->ToScreen(bounds.Min)), screen.ToUnits(canvas->ToScreen(bounds.Max))};
}

void Perch::OnLateUpdate() {
    // A host that was never set or was taken away by Leave needs no work. One that was destroyed
    // counts as lost and goes on, so that the perch is hidden and HostHidden raised.
    if (!_host && !_host.IsLost()) return;
    const bool wasSeen = _isSeen;
    // HostHidden is raised only at the change from seen to unseen, not at each update. If the host
    // becomes active again, the perch shows itself again.
    SetSeen(_host && _host->GetObject().IsActive());
    if (_isSeen)
        Follow();
    else if (wasSeen)
        HostHidden.Raise();
}

void Perch::Follow() {
    Get<RectTransform>()->Cover(OnScreenCanvas(*_host));
    const Object* branch = HostsBranch();
    // The perch is only ever raised, not lowered. From place 0 with the branch at 3 it moves to 3,
    // the branch slides down to 2, and the perch lies directly above it.
    if (branch && GetObject().SiblingIndex() < branch->SiblingIndex())
        GetObject().SetSiblingIndex(branch->SiblingIndex());
}

void Perch::SetSeen(bool isSeen) {
    _isSeen = isSeen;
    GetObject().GetOrAdd<CanvasGroup>().SetAlpha(isSeen ? 1 : 0);
}

Object* Perch::HostsBranch() const {
    Object* branch = &_host->GetObject();
    while (branch && branch->Parent() != GetObject().Parent()) branch = branch->Parent();
    return branch;
}
