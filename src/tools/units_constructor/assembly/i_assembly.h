#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/routine.h"
#include "gamedata/presentation/composition_data_model.h"

namespace UnitsConstructor {

class AnimationGroupItem;

/// What the stage and the panels ask of the assembly section, where animations are laid over buildings. The section
/// passes each change on to all of them.
class IAssembly {
public:
    virtual ~IAssembly() = default;

    // ---- the panel of the composition
    virtual void ShowComposition() = 0;
    virtual void ClearComposition() = 0;
    virtual void SaveComposition() = 0;
    /// Makes a name for the shown composition of animations. The `bool` is true when the name cannot be used.
    virtual std::pair<bool, std::string> GenerateNewCompositionName() = 0;
    virtual void ChangeLevel(int level) = 0;

    // ---- its elements
    virtual void AddAnimationsToComposition(const std::vector<AnimationGroupItem*>& newItems) = 0;
    virtual void AddAnimationsToComposition(const std::vector<ElementData>& newElements) = 0;
    virtual void SelectCompositionElement(const std::string& elementName, std::int64_t index) = 0;
    virtual void DeleteCompositionElement(const std::string& elementName, std::int64_t index) = 0;

    // ---- units
    virtual Routine LoadUnit(int identifier) = 0;
    virtual bool HasActiveUnit() const = 0;
    virtual bool HasActiveComposition() const = 0;

    // ---- view modes
    virtual void ReloadDragGroup() = 0;
    virtual void PinCurrentSprite() = 0;
    virtual void OnChangeModeGridVisibility() = 0;
};

}  // namespace UnitsConstructor
