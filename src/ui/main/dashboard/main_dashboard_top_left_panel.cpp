#include "ui/main/dashboard/main_dashboard_top_left_panel.h"

#include <fmt/format.h>

#include "economy/account/user_manager.h"
#include "economy/locale/locale_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "foundation/text/string_color_extension.h"
#include "tutorial/tutorial_manager.h"
#include "ui/main/dashboard/currency_tips_panel.h"
#include "ui/main/panel_slide.h"
#include "units/workers/techno_manager.h"
#include "world/world_manager.h"

void MainDashboardTopLeftPanel::Describe(Fields<MainDashboardTopLeftPanel>& f) {
    using P = MainDashboardTopLeftPanel;
    f("indicators", &P::_indicatorsPanel);
    f("experience", &P::_sliderIndicatorExpirience);
    f("happiness", &P::_sliderIndicatorHappines);
    f("workers", &P::_workersIndicator);
    f("workerIcon", &P::_workerIcon);
    f("workerText", &P::_textMeshWorker);
    f("timer", &P::_timer);
    f("timerText", &P::_timerText);
}

void MainDashboardTopLeftPanel::InitialInitialize() {
    _sliderIndicatorExpirience->InitialInitialize(StockManager::Experience, StockManager::Levels().Experience());
    _subscription.Begin(*this, [this](int sid) {
        if (sid == StockManager::Workers || sid == _temporaryWorkers) RefreshWorker();
    });
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] { RefreshSliders(); });
}

void MainDashboardTopLeftPanel::BindToWorld() {
    const WorldCharacteristicDataConstant& world = WorldManager::WorldData().Constant;
    _happiness = world.Happiness;
    _temporaryWorkers = world.Techno;
    _sliderIndicatorHappines->InitialInitialize(_happiness, StockManager::Levels().Happiness());
    _sliderIndicatorHappines->Icon->SetSprite(IconHelper::LoadIcon(_happiness));
}

void MainDashboardTopLeftPanel::Initialize(const Params& params) {
    _sliderIndicatorExpirience->Initialize();
    _sliderIndicatorHappines->Initialize();
    Get<CanvasGroup>()->IsInteractable = params.IsInteractable;

    _indicatorsPanel->SetActive(params.IsExperienceEnable || params.IsHappyEnable || params.IsTechnoEnable);
    _sliderIndicatorExpirience->GetObject().SetActive(params.IsExperienceEnable);
    _sliderIndicatorHappines->GetObject().SetActive(params.IsHappyEnable);
    _workersIndicator->SetActive(params.IsTechnoEnable);

    _timerProcess.Stop();
    _timer->SetActive(params.IsTimerActive);
    if (params.IsTimerActive && params.TimerFunction)
        _timerProcess = SceneNavigator::StartCoroutine(RunTimer(params.TimerFunction));
    GetObject().SetActive(UserManager::MainUi().IsEnabled(MainInterfaceElement::TopLeftIndicators));
}

Routine MainDashboardTopLeftPanel::RunTimer(std::function<std::string()> text) {
    for (;;) {
        _timerText->SetText(text());
        co_await NextFrame();
    }
}

void MainDashboardTopLeftPanel::SlideTo(Vec2 position) {
    if (auto* tip = GetObject().GetBelow<CurrencyTipsPanel>()) tip->HideTip();
    SlidePanel(_animation, *Get<RectTransform>(), position);
}

void MainDashboardTopLeftPanel::RefreshAllIndicators() {
    RefreshWorker();
    RefreshSliders();
}

void MainDashboardTopLeftPanel::RefreshSliders() {
    _sliderIndicatorExpirience->RefreshIndicator(true);
    _sliderIndicatorHappines->RefreshIndicator(true);
}

void MainDashboardTopLeftPanel::RefreshWorker() {
    const bool isStaged = TutorialManager::AreWorkersStaged();
    constexpr int Staged = TutorialManager::StagedWorkers;
    const StockDataService& stock = StockManager::Data();
    std::string text = fmt::format("{}/{}", isStaged ? Staged : stock.Count(StockManager::Workers),
                                   isStaged ? Staged : TechnoManager::Total());
    if (const int temporary = stock.Count(_temporaryWorkers))
        text += StringColorExtension::ColorTag(fmt::format(" + {}", temporary), "#51c9ff");
    _textMeshWorker->SetText(text);
}

Object* MainDashboardTopLeftPanel::AnchorOf(int sid) const {
    if (sid == StockManager::Experience) return &_sliderIndicatorExpirience->Icon->GetObject();
    if (sid == StockManager::Workers) return _workerIcon.Get();
    return sid != 0 && sid == _happiness ? &_sliderIndicatorHappines->Icon->GetObject() : nullptr;
}
