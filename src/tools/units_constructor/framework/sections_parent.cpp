/*
 * Builds the units constructor's sections, connects them and decides when its window may close.
 * `AwakePoint` creates the environment, and on start hands the scene's parts to `SectionsParent`
 * and opens the introductory section. The rest follows in two steps: `InitAll` creates the
 * sections and gives them panels and services, and `Initialize` then fills three of them. Closing
 * the window first leaves the open section and then checks for unsaved compositions, a check that
 * the serialize section uses as well.
 */
#include "tools/units_constructor/framework/sections_parent.h"

#include <fmt/format.h>

#include <ranges>

#include "content/loaded_content.h"
#include "engine/app/application.h"
#include "foundation/scene/coroutine_hosts.h"
#include "server/configuration/app_config_root.h"
#include "tools/units_constructor/assembly/assembly_section.h"
#include "tools/units_constructor/core/bundles_service.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/framework/list_work.h"
#include "tools/units_constructor/framework/settings_section.h"
#include "tools/units_constructor/sections/marking_section.h"
#include "tools/units_constructor/sections/security_section.h"
#include "tools/units_constructor/sections/serialize_section.h"

namespace UnitsConstructor {

SectionsParent::SectionsParent() = default;
SectionsParent::~SectionsParent() = default;

void SectionsParent::Describe(Fields<SectionsParent>& f) {
    f.Base<Component>();
    f("introductory", &SectionsParent::_introductoryView);
    f("menu", &SectionsParent::_menuView);
    f("assembly", &SectionsParent::_assemblyView);
    f("marking", &SectionsParent::_markingView);
    f("security", &SectionsParent::_securityView);
    f("serialize", &SectionsParent::_serializeView);
    f("settings", &SectionsParent::_settingsView);
}

void SectionsParent::SetDependency(PanelsParent& panelsParent, CursorService& cursorService,
                                   InputHandler& inputHandler) {
    _panelsParent = &panelsParent;
    _cursorService = &cursorService;
    _inputHandler = &inputHandler;
}

void SectionsParent::InitIntroductory() {
    _introductorySection = std::make_unique<IntroductorySection>(*_introductoryView);
    // Created this early because the introductory section needs it; its own dependencies follow in
    // `InitAll`.
    _menuSection = std::make_unique<MenuSection>(*_menuView);
    _introductorySection->SetDependency(*this, *_menuSection);
    _introductorySection->Init();
}

void SectionsParent::InitAll() {
    _bufferService = std::make_unique<BufferService>();
    _shortcutService = std::make_unique<ShortcutService>();
    // Has to come before the wiring below, which copies these references into the sections.
    // `Awaiting` and `Error` are dereferenced without a check, so the scene must have both panels.
    _panels = _panelsParent->GetPanels();

    _assemblySection = std::make_unique<AssemblySection>(*_assemblyView);
    _markingSection = std::make_unique<MarkingSection>(*_markingView);
    _securitySection = std::make_unique<SecuritySection>(*_securityView);
    _serializeSection = std::make_unique<SerializeSection>(*_serializeView);
    _settingsSection = std::make_unique<SettingsSection>(*_settingsView);

    _inputHandler->SetDependency(*_shortcutService);
    _inputHandler->IsBlocked = [this] { return _panels.Awaiting->IsShown() || _panels.Error->IsShown(); };
    _panels.Error->SetDependency(_panels.Awaiting.Get(), _cursorService.Get());
    const MenuSection::Sections sections{_assemblySection.get(), _markingSection.get(), _securitySection.get(),
                                         _serializeSection.get(), _settingsSection.get()};
    _menuSection->SetDependency(sections, _cursorService.Get(), _panels.Awaiting);
    // Through the base pointer this calls the overload that all sections share. The calls below
    // add what single sections need besides.
    for (Section* section : AllSections()) section->SetDependency(*_menuSection, _panels);
    _assemblySection->SetDependency(*_inputHandler, *_cursorService, *_bufferService);
    _markingSection->SetDependency(*_cursorService);
    _settingsSection->SetDependency(*_shortcutService);
    _serializeSection->MayGoWithoutUnsaved = [this] { return MayGoWithoutUnsaved("press Save"); };

    // The window closes only after the open section has sent its changes to the server.
    Application::Get().CloseWanted.Subscribe(this, [this] { CoroutineManager::StartNewCoroutine(CloseWindow()); });
}

void SectionsParent::Initialize() {
    _assemblySection->Initialize();
    _markingSection->Initialize();
    _settingsSection->Initialize();
}

// Holds null pointers until `InitAll` has run. The introductory section and the menu are not among
// them.
std::vector<Section*> SectionsParent::AllSections() const {
    return {_assemblySection.get(), _markingSection.get(), _securitySection.get(), _serializeSection.get(),
            _settingsSection.get()};
}

/// Leaves the open section, and ends the tool. When leaving fails, the tool stays open to show why; closing the window
/// over that error tries again, and goes on even if leaving fails once more.
Routine SectionsParent::CloseWindow() {
    // Read before the first wait, because it describes the moment of the click: an error that
    // appears later must not count as one the developer has already seen.
    const bool isOverError = _panels.Error->IsShown();
    // Wait for the answer to a request that is on its way: it still needs the section that has sent it.
    co_await Until([this] { return !_panels.Awaiting->IsShown(); });
    for (Section* section : AllSections()) {
        if (section->IsOpen()) co_await section->OnExit();
        // On a first try, a section that stays open or a new error ends the attempt here. On a try
        // made over an error, the loop goes on to the check for unsaved work.
        if (!isOverError && (section->IsOpen() || _panels.Error->IsShown())) co_return;
    }
    if (MayGoWithoutUnsaved("leave")) Application::Get().Quit();
}

// `act` is both the key under which the warning is remembered and part of the message, so it has
// to read well before "again".
bool SectionsParent::MayGoWithoutUnsaved(const char* act) {
    constexpr std::size_t MostNames = 6;
    const auto unsaved = _assemblySection->UnsavedCompositions();
    // Compares names and contents with those of the last warning for the same act. With A unsaved,
    // the first call warns and the second returns true; if A has been edited in between, the
    // second call warns again. The entry for a new act is empty and so never equals unsaved work.
    if (unsaved.empty() || unsaved == _toldUnsaved[act]) return true;
    _toldUnsaved[act] = unsaved;
    std::string names;
    for (const auto& [name, composition] : unsaved | std::views::take(MostNames)) names += name + "\n";
    // With eight unsaved compositions, six names are listed, followed by "and 2 more".
    if (unsaved.size() > MostNames) names += fmt::format("and {} more\n", unsaved.size() - MostNames);
    _panels.Error->Tell("Not saved yet",
                        names + fmt::format("Save them in Assembly, or {} again to go on without them.", act));
    return false;
}

// ---- the scene

/// What the units constructor needs of the game's surroundings, such as the configuration, without any managers.
struct AwakePoint::Environment {
    // The members are constructed before this body runs, so none of their constructors can rely on
    // a loaded configuration.
    Environment() {
        config.Load();
        // Set after `Load`, so that the application's content folder is the value that remains.
        config.StreamingAssets = Application::Get().Settings().Content.string();
    }
    AppConfigRoot config;
    LoadedContent content;
    BundlesService bundles;
    DataKeeper data;
    ListWork lists;
};

AwakePoint::AwakePoint() : _environment(std::make_unique<Environment>()) {}
AwakePoint::~AwakePoint() = default;

void AwakePoint::Describe(Fields<AwakePoint>& f) {
    f.Base<Component>();
    f("sections", &AwakePoint::_sectionsParent);
    f("panels", &AwakePoint::_panelsParent);
    f("cursor", &AwakePoint::_cursorService);
    f("input", &AwakePoint::_inputHandler);
}

void AwakePoint::OnStart() {
    // Must precede `InitIntroductory`, since `InitAll`, which is reached from there, dereferences
    // all three.
    _sectionsParent->SetDependency(*_panelsParent, *_cursorService, *_inputHandler);
    _sectionsParent->InitIntroductory();
}

}  // namespace UnitsConstructor
