/*
 * Swaps the sample screen on the UI canvas, finding the earlier one by its object name.
 */
#include "tools/sample_screens.h"

#include <stdexcept>

#include "engine/scene/template.h"
#include "ui/framework/ui_system.h"

void ShowSampleScreen(const std::string& name) {
    Object& canvas = UISystem::Canvas().GameObject();
    for (const auto& child : canvas.Children()) {
        if (child->Name != "Sample") continue;
        child->SetActive(false);
        child->Destroy();
    }
    if (name == "none") return;
    // The earlier sample is already gone here, so an unknown name leaves no sample on screen.
    Object* sample = Templates::Get().Create("samples/" + name, &canvas);
    if (!sample) throw std::runtime_error("there is no such sample");
    sample->Name = "Sample";
}
