/*
 * Switches the blocking image on and off; each new block also puts it last among its siblings
 * again.
 */
#include "ui/framework/raycast_blocker.h"

void RaycastBlocker::BlockAll() {
    _uiBlockRaycast->GetObject().SetActive(true);
    SetAsLastSibling();
}
void RaycastBlocker::Reset() {
    _uiBlockRaycast->GetObject().SetActive(false);
}
bool RaycastBlocker::IsActive() const {
    return _uiBlockRaycast->GetObject().IsActive();
}
void RaycastBlocker::SetAsLastSibling() {
    _uiBlockRaycast->GetObject().SetLast();
}
