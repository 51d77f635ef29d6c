#pragma once
#include <vector>

#include "tools/units_constructor/assembly/animations_panel.h"
#include "tools/units_constructor/assembly/i_assembly.h"
#include "tools/units_constructor/assembly/info_panel.h"
#include "tools/units_constructor/assembly/unit_view_panel.h"
#include "tools/units_constructor/framework/section.h"
#include "tools/units_constructor/stage/collector.h"

namespace UnitsConstructor {

/// The units constructor's stage with the panels around it.
class AssemblyView : public SectionBaseView {
public:
    Ref<UnitsConstructor::Collector> Collector;
    Ref<InfoPanel> Info;
    Ref<UnitViewPanel> UnitView;
    Ref<AnimationGroup> Group;
    Ref<AnimationsPanel> Animations;
    static void Describe(Fields<AssemblyView>& f);

protected:
    // Shows and hides the stage with its panels, since it stands in the world, outside of the interface.
    void OnEnable() override { Collector->GetObject().SetActive(true); }
    void OnDisable() override {
        if (Collector) Collector->GetObject().SetActive(false);
    }
};

/// The section in which compositions (groups of animations) are laid over the pictures of buildings. It passes on each
/// change, so that the stage and all panels show it.
class AssemblySection final : public Section, public IAssembly {
public:
    explicit AssemblySection(AssemblyView& view) : Section(view), _view(&view) {}
    using Section::SetDependency;
    void SetDependency(InputHandler& inputHandler, CursorService& cursorService, BufferService& bufferService);
    /// Fills the panels' lists with the units and animations that the tool has loaded.
    void Initialize();

    void ShowComposition() override;
    void ClearComposition() override;
    void SaveComposition() override;
    std::map<std::string, std::string> UnsavedCompositions() const { return Stage().Composition().Unsaved(); }
    std::pair<bool, std::string> GenerateNewCompositionName() override;
    void ChangeLevel(int level) override;
    void AddAnimationsToComposition(const std::vector<AnimationGroupItem*>& newItems) override;
    void AddAnimationsToComposition(const std::vector<ElementData>& newElements) override;
    void SelectCompositionElement(const std::string& elementName, std::int64_t index) override;
    void DeleteCompositionElement(const std::string& elementName, std::int64_t index) override;
    Routine LoadUnit(int identifier) override;
    bool HasActiveUnit() const override { return Stage().ActiveUnitData(); }
    bool HasActiveComposition() const override { return Stage().Composition().ActiveComposition(); }
    void ReloadDragGroup() override { Stage().ReloadDragGroup(); }
    void PinCurrentSprite() override { Stage().PinSprite(); }
    void OnChangeModeGridVisibility() override { Stage().SetGridVisibility(); }

protected:
    /// Fetches the compositions that others have saved meanwhile, so that no save here undoes their work.
    Task<bool> Open() override;
    Routine Fill() override;
    Task<bool> Close() override;

private:
    Collector& Stage() const { return *_view->Collector; }
    void ShowElementsCount();
    /// Takes the composition off the stage and the panels. Its record stays as it is, saved or not.
    void HideComposition();

    Ref<AssemblyView> _view;
    ViewModesService _viewModesService;
};

}  // namespace UnitsConstructor
