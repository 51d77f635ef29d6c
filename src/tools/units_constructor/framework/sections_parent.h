#pragma once
#include <map>
#include <memory>

#include "tools/units_constructor/core/buffer_service.h"
#include "tools/units_constructor/core/input_handler.h"
#include "tools/units_constructor/framework/introductory_section.h"
#include "tools/units_constructor/framework/menu_section.h"

namespace UnitsConstructor {

class AssemblySection;
class AssemblyView;
class MarkingSection;
class MarkingView;
class SecuritySection;
class SecurityView;
class SerializeSection;
class SerializeView;
class SettingsSection;
class SettingsView;

/// Creates all sections of the units constructor and brings them together. They live as long as the scene.
class SectionsParent : public Component {
public:
    SectionsParent();
    ~SectionsParent() override;

    void SetDependency(PanelsParent& panelsParent, CursorService& cursorService, InputHandler& inputHandler);
    /// Opens the tool's first screen, which loads everything else, and calls `InitAll` and `Initialize` on the way.
    void InitIntroductory();
    void InitAll();
    /// Fills the sections, once the data has been loaded.
    void Initialize();

    const Panels& GetPanels() const { return _panels; }

    static void Describe(Fields<SectionsParent>& f);

private:
    std::vector<Section*> AllSections() const;
    Routine CloseWindow();
    /// True when every composition of animations is saved, or the developer insists on `act`, such as leaving, by doing
    /// it again. False after telling them what is not saved.
    bool MayGoWithoutUnsaved(const char* act);

    Ref<IntroductoryView> _introductoryView;
    Ref<MenuView> _menuView;
    Ref<AssemblyView> _assemblyView;
    Ref<MarkingView> _markingView;
    Ref<SecurityView> _securityView;
    Ref<SerializeView> _serializeView;
    Ref<SettingsView> _settingsView;

    Ref<PanelsParent> _panelsParent;
    Ref<InputHandler> _inputHandler;
    Ref<CursorService> _cursorService;
    Panels _panels;

    /// The unsaved work of which the developer has been warned, by what they were about to do. Doing that again goes on
    /// without saving.
    std::map<std::string, std::map<std::string, std::string>> _toldUnsaved;

    std::unique_ptr<BufferService> _bufferService;
    std::unique_ptr<ShortcutService> _shortcutService;
    std::unique_ptr<IntroductorySection> _introductorySection;
    std::unique_ptr<MenuSection> _menuSection;
    std::unique_ptr<AssemblySection> _assemblySection;
    std::unique_ptr<MarkingSection> _markingSection;
    std::unique_ptr<SecuritySection> _securitySection;
    std::unique_ptr<SerializeSection> _serializeSection;
    std::unique_ptr<SettingsSection> _settingsSection;
};

/// Starts the units constructor when its scene begins.
class AwakePoint : public Component {
public:
    AwakePoint();
    ~AwakePoint() override;
    static void Describe(Fields<AwakePoint>& f);

protected:
    void OnStart() override;

private:
    struct Environment;
    std::unique_ptr<Environment> _environment;
    Ref<SectionsParent> _sectionsParent;
    Ref<PanelsParent> _panelsParent;
    Ref<CursorService> _cursorService;
    Ref<InputHandler> _inputHandler;
};

}  // namespace UnitsConstructor
