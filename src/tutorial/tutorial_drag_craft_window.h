#pragma once
#include "ui/framework/windows/window.h"

struct TutorialDragCraftParams : IWindowParams {
    std::string Tittle;
};
/// Tells the player to drag a recipe onto its building.
// TODO: tutorial: the window and its template.
class TutorialDragCraftWindow : public Window<TutorialDragCraftParams> {};
