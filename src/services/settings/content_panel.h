#pragma once
#include <vector>

#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "services/settings/tabs/settings_tab_content.h"
#include "ui/framework/elements/window_picture.h"
#include "ui/framework/panel_base.h"

class ConfirmDialog;
class LanguagePanel;
class PromoCodePanel;

/// The body of the settings: two tabs, the slider of the graphics, the language's flag, and the panels that open over
/// them. The settings open at the tab that was shown last.
class ContentPanel : public PanelBase {
public:
    static constexpr const char* AssetKey = "Setting.ContentPanel";

    Routine LoadDependency();
    void InitialInitialize() override;
    void Initialize() override;
    /// Fills the settings anew, for another tab or another language.
    void Reinitialize() override;
    /// Hides the panels over the tabs, so that they are gone at the next opening.
    void CleanUp() override;

    static void Describe(Fields<ContentPanel>& f);

private:
    void OnGraphicTierChange();
    void ShowGraphicTier();
    void OnTabChangeButtonAction(int tabIndex);
    void OpenLanguagePanelButtonAction();
    void OpenPromoCodeButtonAction();
    void WipeGame();

    std::vector<Ref<SettingsTabContent>> _tabs;
    Ref<LanguagePanel> _languagePanel;
    Ref<PromoCodePanel> _promoCodePanel;
    Ref<ConfirmDialog> _confirmDialog;
    Ref<Label> _graphicTierText;
    Ref<Slider> _graphicTierSlider;
    Ref<Image> _languageIcon;
    std::vector<WindowPicture> _art;
    AssetReference _languagesReference;

    SettingsTabContent::Type _currentTab = SettingsTabContent::Type::Main;
};
