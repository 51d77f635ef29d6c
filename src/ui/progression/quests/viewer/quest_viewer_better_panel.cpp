/*
 * Shows one quest with its giver, words, reward and missions, and points the player at a mission
 * when asked. `SetPanelView` is the way in: it fills the heading each time, but rebuilds the
 * mission list only if the quest differs from the one in `_questId`. The sheet's height follows
 * the number of missions, up to the room the canvas leaves. The guidance methods search the rows
 * of the list, so a quest has to be shown before they are called.
 */
#include "ui/progression/quests/viewer/quest_viewer_better_panel.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/life/personage_data_model.h"
#include "progression/quest_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/quests/quest_look.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"
#include "world/world_manager.h"

namespace {
constexpr int MissionRowHeight = 160;

Routine TapOnFindLater(Ref<RectTransform> button, int seconds) {
    co_await Seconds(seconds);
    // Tested after the wait, because the row may have gone while the seconds passed.
    if (button)
        FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *button, FingerPointer::FingerTurn::Bottom, true);
}
}  // namespace

void QuestViewerBetterPanel::InitialInitialize() {
    constexpr int MoreThanFit = 100;  // so the list learns how many rows it may ever have to show
    SetPanelSize(MoreThanFit);
    // The rows are read from `_missions` through the function set below, so the parameters have to
    // be complete before `InitializeByDefault`.
    _parts.Fill(_scrollBase->ScrollParams, {0, MissionRowHeight});
    _scrollBase->ScrollParams.DataCollectionByType = [this](auto, int) -> auto& {
        return _missions;
    };
    _scrollBase->InitializeByDefault();
    _rewardPanel->InitialInitialize({});
}

void QuestViewerBetterPanel::Initialize(const Atlas* fittedAtlas) {
    _fittedAtlas = fittedAtlas;
    _rewardText->SetText(PointerHelper::LoadLocale("flash:1495207474338"));
    _scrollBase->CleanUp();
    // Forgets the last quest, so the next `SetPanelView` rebuilds the list even for the same id.
    _questId = 0;
    GetObject().SetActive(false);
}

void QuestViewerBetterPanel::SetPanelView(int questId) {
    const QuestStateData* quest = QuestManager::Collection().GetById(questId);
    // An id without a quest, such as 0 when nothing is selected, hides the panel and leaves the
    // rest as it was.
    if (!quest) return GetObject().SetActive(false);
    GetObject().SetActive(true);
    const PersonageDataItem* giver = QuestLook::GiverOf(*quest->Data);
    // The portrait is cleared when the quest has no giver or the atlas is absent, so the last
    // quest's portrait does not stay.
    _portrait->SetSprite(giver && _fittedAtlas ? _fittedAtlas->Find(giver->Fitted) : nullptr);
    _giverName->SetText(giver ? PointerHelper::LoadLocale(giver->Name) : "");
    _dialogText->SetText(PointerHelper::LoadLocale(quest->Data->Description));
    _titleText->SetText(QuestLook::TitleOf(*quest->Data));
    ShowReward(quest->Data->Reward);
    // The same quest has the same missions, so its rows are refreshed in place. This keeps the
    // list as it stands and raises no second view event.
    if (_questId == questId)
        _scrollBase->Refresh(QuestViewerMissionState::Default);
    else
        ReinitializePanel(*quest);
}

void QuestViewerBetterPanel::ShowReward(const std::vector<ScriptableIntInt>& reward) {
    IconFieldPanel::Params fields;
    // Hidden first, since the last quest may have shown it and this one may have no such reward.
    _buildingRewardPanel->SetActive(false);
    for (const auto& [sid, count] : reward) {
        // Materials and profile elements go into the row of icons with their counts. Anything else
        // that has a picture uses the single building panel, where a later reward replaces an
        // earlier one, and a reward without a picture is left out.
        if (AdminDataHelper::IsMaterial(sid) || MainDashboardPanel::IsProfileElement(sid)) {
            fields.Items.push_back({sid, count});
        } else if (!IconHelper::GetSpriteName(sid).empty()) {
            _buildingRewardPanel->SetActive(true);
            ImagePointerHelper::TipInitialize(*_buildRewardBs, sid, IconHelper::LoadSprite(sid));
        }
    }
    _rewardPanel->Initialize(fields);
}

void QuestViewerBetterPanel::ReinitializePanel(const QuestStateData& quest) {
    // Set before the rows are made, because each row carries this id and the event below reports
    // it.
    _questId = quest.QuestId;
    // The list gets its new height before it is filled, so it lays out its rows for the right
    // size.
    SetPanelSize(int(quest.Missions.size()));
    _scrollBase->CleanUp();
    for (std::size_t i = 0; i < quest.Missions.size(); ++i) _missions[int(i)] = {_questId, quest.Missions[i].Id};
    _scrollBase->Initialize(QuestViewerMissionState::Default, -1, true, true);
    EventListener::OnDataUpdate(QuestEventData(EventType::QuestView, _questId, {}));
}

void QuestViewerBetterPanel::SetPanelSize(int missions) {
    const float room =
        UISystem::Canvas().RectTransform().Size().y - (_rewardRect->Size().y + _headerRect->Size().y + 100);
    RectTransform& list = *_parts.Scroll->Get<RectTransform>();
    // The list is as tall as its rows, but not taller than the room. With a room of 600, three
    // missions take 480 and five are held to 600 instead of 800. The inner maximum keeps the upper
    // bound from falling below the lower one, which `std::clamp` does not allow.
    list.SetHeight(std::clamp(float(MissionRowHeight * missions), 0.0f, std::max(room, 0.0f)));
    list.ParentRect()->Rebuild();
    // Decided by the number of missions, not by the height: three rows scroll even where their 480
    // would fit. The gradients go with scrolling.
    const bool scrolls = missions > 2;
    _topGradient->SetActive(scrolls);
    _bottomGradient->SetActive(scrolls);
    _parts.Scroll->IsVertical = scrolls;
}

// ---- guidance

void QuestViewerBetterPanel::SetHelpArrowOnMission() {
    const std::vector<QuestViewerMission*> rows = _scrollBase->GetItems();
    const auto open = std::ranges::find(rows, false, &QuestViewerMission::IsDone);
    // When all missions are done there is no row to point at, and nothing happens.
    if (open != rows.end()) (*open)->PointAtSearch();
}

void QuestViewerBetterPanel::SetTutorial(const QuestViewerTutorialParams& params) {
    const std::vector<QuestViewerMission*> rows = _scrollBase->GetItems();
    const auto row = std::ranges::find(rows, params.FocusMissionId, &QuestViewerMission::MissionId);
    // Leaves before any input is blocked, so a wrong mission id can't lock the player out of the
    // interface.
    if (row == rows.end()) return Log::Error("Not found mission id {} for {}", params.FocusMissionId, _questId);

    RectTransform& button = (*row)->SearchButton();
    UISystem::UiRaycastBlocker().UiBlockAllExcept(false, params.ClickCallback, RaycastBlocker::BlockMode::UiMode,
                                                  {&button.GetObject()});
    // Stops a finger still waiting from an earlier call, which would otherwise tap on the old
    // button.
    _fingerTapTutorialDelay.Stop();
    // During a tutorial the finger appears after the given delay. Otherwise the row points at its
    // button at once.
    if (TutorialManager::IsTutorialActive())
        _fingerTapTutorialDelay = SceneNavigator::StartCoroutine(TapOnFindLater(&button, params.TapFingerDelay));
    else
        (*row)->PointAtSearch();
}

void QuestViewerBetterPanel::ChangeTabAction(int i) {
    const auto& world = WorldManager::WorldData().Constant;
    const int currencies[] = {world.Coins, StockManager::Bucks, world.Food};
    GetObject().GetAbove<IWindow>()->CleanUp();
    // An index outside the three currencies opens the bank with 0 instead of reading past the
    // array.
    WindowManagerHelper::OpenBank(i >= 0 && i < int(std::size(currencies)) ? currencies[i] : 0);
}

void QuestViewerBetterPanel::Describe(Fields<QuestViewerBetterPanel>& f) {
    using P = QuestViewerBetterPanel;
    f("portrait", &P::_portrait);
    f("giverName", &P::_giverName);
    f("dialogText", &P::_dialogText);
    f("rewardText", &P::_rewardText);
    f("titleText", &P::_titleText);
    f("rewardPanel", &P::_rewardPanel);
    f("buildingReward", &P::_buildingRewardPanel);
    f("buildingPicture", &P::_buildRewardBs);
    f("topGradient", &P::_topGradient);
    f("bottomGradient", &P::_bottomGradient);
    f("parts", &P::_parts);
    f("list", &P::_scrollBase);
    f("rewardRect", &P::_rewardRect);
    f("headerRect", &P::_headerRect);
    f.Method("ChangeTabAction", &P::ChangeTabAction);
}
