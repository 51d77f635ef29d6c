/*
 * Shows the blocks of the next level, each in a long or a short form, and fits the column's
 * height, place and scale to them. `ShowBlocks` keeps a copy of the params, because `ChooseForms`
 * and `FitHeight` need them again after filling. Before the start, `SetWideState` places the
 * column and `FitHeight` sizes it; while the upgrade runs, `StandAlone` takes over place and
 * scale. `StartCraft` leads from the first layout to the second.
 */
#include "ui/facilities/building/upgrade/upgrade_info_panel.h"

#include <algorithm>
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
    f("incomeShort", &P::_progressionIncomePanelShort);
    f("unlock", &P::_unlockPanel);
    f("unlockShort", &P::_unlockPanelShort);
    f("infrastructure", &P::_unlockedInfrastructurePanel);
    f("infrastructureShort", &P::_unlockedInfrastructurePanelShort);
    f("zoneSize", &P::_zoneSizePanel);
    f("zoneSizeShort", &P::_zoneSizePanelShort);
    f("normalState", &P::_infoPanelNormalState);
    f("wideState", &P::_infoPanelWideState);
    f("previewOnCorner", &P::_previewOnCorner);
    f("previewBeside", &P::_previewBeside);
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
    // Hides the parent as well, so that no empty frame stays without a picture.
    _bs->GetObject().Parent()->SetActive(bool(params.Bs));
    RectTransform::Of(*_bs->GetObject().Parent())
        ->SetAnchoredPosition(params.IsUpgrading ? _previewBeside : _previewOnCorner);
    ShowBlocks(params);
}

void UnitInteractionV3UpgradeInfoPanel::ShowBlocks(const Params& params) {
    // Stored before `ChooseForms`, which reads the member and not the argument.
    _params = params;
    // The handler goes into a copy meant for the time panel, so `_params` does not carry a
    // callback.
    TimePanel::Params time = params.TimeParams;
    if (time.TickTimeTextParams)
        time.TickTimeTextParams->OnAdButtonChange = [this] {
            // The video button has come or gone, so another form may fit now. That changes the
            // column's height, on which the scale and place of a running upgrade depend.
            ChooseForms();
            if (_params.IsUpgrading) StandAlone();
        };
    _boostPanel->Initialize(params.BoostParams);
    _profitPanel->Initialize(params.ProfitParams);
    _timePanel->Initialize(time);
    ChooseForms();
}

void UnitInteractionV3UpgradeInfoPanel::ChooseForms() {
    const auto& running = _params.TimeParams.TickTimeTextParams;
    bool needsRoom = running && running->IsCanShowAd();
    const auto show = [&](const auto& block, auto& longPanel, auto& shortPanel) {
        // `exchange` runs only for a block that exists, so the first such block uses up the need
        // for room. With a video button, no income, but unlocks and a zone size, the unlocks are
        // short and the zone size is long. The form not chosen is given nothing, which clears what
        // an earlier choice left there.
        const bool isShort = block && std::exchange(needsRoom, false);
        (isShort ? shortPanel : longPanel).Initialize(block);
        (isShort ? longPanel : shortPanel).Initialize(std::nullopt);
    };
    // The order of these calls decides which block gives way first.
    show(_params.IncomeParams, *_progressionIncomePanel, *_progressionIncomePanelShort);
    show(_params.UnlockParams, *_unlockPanel, *_unlockPanelShort);
    show(_params.InfraParamsView, *_unlockedInfrastructurePanel, *_unlockedInfrastructurePanelShort);
    show(_params.ZoneSizeParams, *_zoneSizePanel, *_zoneSizePanelShort);
}

void UnitInteractionV3UpgradeInfoPanel::ShowAnimation() {
    _sequenceInfo.Kill();
    Get<CanvasGroup>()->SetAlpha(0);
    _sequenceInfo = Motion::Play(FadeTo(Get<CanvasGroup>(), 1, 1).Ease(Ease::OutQuart));
}

float UnitInteractionV3UpgradeInfoPanel::FitHeight(float least) {
    // Undoes the shrinking of an earlier `StandAlone`, which a column beside the costs must not
    // keep.
    Board().GetObject().SetScale(1);
    if (_params.IsUpgrading) StandAlone();
    const float wanted = Get<VerticalGroup>()->PreferredSize(Board().Size().x).y;
    // The fitter is off when the blocks are lower than `least`, or it would pull the column back
    // to their height. Blocks of 400 with a `least` of 500 give a fixed 500; blocks of 600 leave
    // the fitter on at 600.
    Get<SizeFitter>()->FitsHeight = wanted >= least;
    Board().SetHeight(std::max(wanted, least));
    return Board().Size().y;
}

void UnitInteractionV3UpgradeInfoPanel::StandAlone() {
    constexpr float Lowest = -342, Highest = 360;  // measured from the middle of the screen
    const float height = Get<VerticalGroup>()->PreferredSize(Board().Size().x).y;
    // The room is 702 high. A column of 780 is scaled to 0.9 and fills it exactly, while one of
    // 400 keeps its size.
    const float scale = std::min(1.0f, (Highest - Lowest) / height);
    Board().GetObject().SetScale(scale);
    // A low column sits half a boost button below the middle; a higher one is raised until its
    // bottom rests on `Lowest`. With the default of 25, a height of 400 gives max(-25, -142) =
    // -25, and 780 scaled to 702 gives max(-25, 9) = 9.
    const float y = std::max(-_halfBoostButtonHeight, Lowest + height * scale / 2);
    Board().SetAnchoredPosition({0, y});
}

void UnitInteractionV3UpgradeInfoPanel::StartCraft(Params params) {
    constexpr float Pause = 0.55f;
    if (params.UnlockParams) params.UnlockParams->IsNeedShowProfit = false;
    params.IsUpgrading = true;
    // `FitHeight` calls `StandAlone`, which jumps to x = 0. The old x is put back afterwards, so
    // that the column can glide to the middle.
    const float x = Board().AnchoredPosition().x;
    ShowBlocks(params);
    // The cost column no longer matters here, so the blocks alone decide the height.
    FitHeight(0);
    Board().SetAnchoredPosition({x, Board().AnchoredPosition().y});
    _sequenceInfoCenter.Kill();
    // Moves x alone, since y already has its final value from `StandAlone`.
    _sequenceInfoCenter = Sequence().Wait(Pause).Append(MoveAnchoredTo(this, OnlyX(0), 1));
}

void UnitInteractionV3UpgradeInfoPanel::CleanUp() {
    // Place and scale stay as they are; `SetWideState` and `FitHeight` set them anew for the next
    // building.
    _sequenceInfo.Kill();
    _sequenceInfoCenter.Kill();
    _unlockedInfrastructurePanel->CleanUp();
    _timePanel->CleanUp();
    _profitPanel->CleanUp();
}
