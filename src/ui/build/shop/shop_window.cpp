#include "ui/build/shop/shop_window.h"

#include "content/addressables/addressable_manager.h"
#include "shop/shop_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/shop/shop_content_viewer_panel.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_dashboard_panel.h"

void ShopWindow::Describe(Fields<ShopWindow>& f) {
    f.Base<IWindow>();
    f("content", &ShopWindow::_shopContentViewerPanel);
    f("closeButton", &ShopWindow::_closeButton);
    f("backdrop", &ShopWindow::_background);
    f.Method("TabChangeButtonAction", &ShopWindow::TabChangeButtonAction);
    f.Method("OnCloseButton", &ShopWindow::CloseButtonAction);
}

Routine ShopWindow::LoadDependency(Ref<Params>) {
    co_await _shopContentViewerPanel->LoadDependency(AssetKey());
    const Sprite* backdrop = co_await AddressableManager::LoadSprite("B_Vazivaded", AssetKey());
    _background->SetSprite(backdrop);
}

void ShopWindow::InitialInitialize() {
    _shopContentViewerPanel->InitializeByDefault();
}

void ShopWindow::Initialize(Params* params) {
    _shopContentViewerPanel->TabChange(true, false);
    _closeButton->SetActive(!TutorialManager::IsTutorialActive());
    _shopContentViewerPanel->SetTutorial(params ? params->TutorialParams : std::nullopt);
    ShowsWorld(*this, {Shown::Buildings, Shown::Player, Shown::Quests}, [this] { _shopContentViewerPanel->Refresh(); });
}

void ShopWindow::Reinitialize(Params* params) {
    ShopManager::SetCurrentShopTab(params ? params->Tab : ShopTab::Living);
    _shopContentViewerPanel->TabChange(false, true);
}

void ShopWindow::Show() {
    MainDashboardTopRightPanel::Params counters;
    counters.IsFoodActive = counters.IsGlowActive = false;
    counters.IsCrossButtonActive = !TutorialManager::IsTutorialActive();
    counters.CrossButtonCallback = [self = Ref<ShopWindow>(this)] {
        if (self) self->CloseButtonAction();
    };
    counters.OpenBankCallback = [content = _shopContentViewerPanel] {
        if (content) content->HideMoreInfoPanel();
    };
    UISystem::MainDashboardPanel()->Initialize(*this, {.TopRightParams = std::move(counters)});
}

void ShopWindow::OnCleanUp() {
    _shopContentViewerPanel->HideMoreInfoPanel();
}

/// Clears the lists only when the window has closed, since their cards stay in sight while it leaves.
void ShopWindow::OnClosed() {
    _shopContentViewerPanel->Clear();
}

void ShopWindow::TabChangeButtonAction(ShopTab tab) {
    if (tab == ShopManager::CurrentShopTab()) return;
    ShopManager::SetCurrentShopTab(tab);
    _shopContentViewerPanel->TabChange(false, true);
}

void ShopWindow::CloseButtonAction() {
    if (!TutorialManager::IsTutorialActive()) CleanUp();
}

void ShopWindow::Close() {
    if (WindowManager::IsWindowOpen<ShopWindow>()) WindowManager::Get<ShopWindow>()->CleanUp();
}
