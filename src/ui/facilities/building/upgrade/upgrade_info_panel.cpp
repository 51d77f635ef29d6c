#include "ui/facilities/building/upgrade/upgrade_info_panel.h"

#include <utility>

#include "engine/motion/motion.h"
#include "engine/ui/label.h"

void UnitInteractionV3UpgradeInfoPanel::Describe(Fields<UnitInteractionV3UpgradeInfoPanel>& f) {
    using P = UnitInteractionV3UpgradeInfoPanel;
    f("title", &P::_title);
    f("bs", &P::_bs);
    f("timePanel", &P::_timePanel);
    f("profit", &P::_profitPanel);
    f("boost", &P::_boostPanel);
    f("income", &P::_progressionIncomePanel);
    f("unlock", &P::_unlockPanel);
    f("unlockShort", &P::_unlockPanelShort);
    f("infrastructure", &P::_unlockedInfrastructurePanel);
    f("infrastructureShort", &P::_unlockedInfrastructurePanelShort);
    f("zoneSize", &P::_zoneSizePanel);
    f("zoneSizeShort", &P::_zoneSizePanelShort);
    f("normalState", &P::_infoPanelNormalState);
    f("wideState", &P::_infoPanelWideState);
    f("halfBoostButtonHeight", &P::_halfBoostButtonHeight);
}

RectTransform& UnitInteractionV3UpgradeInfoPanel::Board() const {
    return *Get<RectTransform>();
}

void UnitInteractionV3UpgradeInfoPanel::SetWideState(bool isWide) {
    Board().SetAnchoredPosition(isWide ? _infoPanelWideState : _infoPanelNormalState);
}

void UnitInteractionV3UpgradeInfoPanel::Initialize(const Params& params) {
    _title->SetText(params.Title);
    _bs->SetSprite(params.Bs.Get());
    _bs->GetObject().Parent()->SetActive(bool(params.Bs));
    ShowBlocks(params);
    if (params.IsUpgrading) Board().SetAnchoredPosition({0, -_halfBoostButtonHeight});
}

void UnitInteractionV3UpgradeInfoPanel::ShowBlocks(const Params& params) {
    _timePanel->Initialize(params.TimeParams);
    _boostPanel->Initialize(params.BoostParams);
    _progressionIncomePanel->Initialize(params.IncomeParams);
    _profitPanel->Initialize(params.ProfitParams);

    // The first block that has a short form takes it.
    const auto& running = params.TimeParams.TickTimeTextParams;
    bool needsRoom = running && running->IsCanShowAd();
    const auto show = [&](const auto& block, auto& longPanel, auto& shortPanel) {
        const bool isShort = block && std::exchange(needsRoom, false);
        (isShort ? shortPanel : longPanel).Initialize(block);
        (isShort ? longPanel : shortPanel).Initialize(std::nullopt);
    };
    show(params.UnlockParams, *_unlockPanel, *_unlockPanelShort);
    show(params.InfraParamsView, *_unlockedInfrastructurePanel, *_unlockedInfrastructurePanelShort);
    show(params.ZoneSizeParams, *_zoneSizePanel, *_zoneSizePanelShort);
}

void UnitInteractionV3UpgradeInfoPanel::ShowAnimation() {
    _sequenceInfo.Kill();
    Get<CanvasGroup>()->SetAlpha(0);
    _sequenceInfo = Motion::Play(FadeTo(Get<CanvasGroup>(), 1, 1).Ease(Ease::OutQuart));
}

float UnitInteractionV3UpgradeInfoPanel::FitHeight(float least) {
    // A board that stands alone follows its blocks: the video's button comes and goes.
    const float wanted = Get<VerticalGroup>()->PreferredSize(Board().Size().x).y;
    Get<SizeFitter>()->FitsHeight = wanted >= least;
    Board().SetHeight(std::max(wanted, least));
    return Board().Size().y;
}

void UnitInteractionV3UpgradeInfoPanel::StartCraft(Params params) {
    constexpr float Pause = 0.55f;
    if (params.UnlockParams) params.UnlockParams->IsNeedShowProfit = false;
    ShowBlocks(params);
    FitHeight(0);
    Board().SetAnchoredPosition({Board().AnchoredPosition().x, -_halfBoostButtonHeight});
    _sequenceInfoCenter.Kill();
    _sequenceInfoCenter = Sequence().Wait(Pause).Append(MoveAnchoredTo(this, OnlyX(0), 1));
}

void UnitInteractionV3UpgradeInfoPanel::CleanUp() {
    _sequenceInfo.Kill();
    _sequenceInfoCenter.Kill();
    _unlockedInfrastructurePanel->CleanUp();
    _timePanel->CleanUp();
    _profitPanel->CleanUp();
}
