/*
 * Runs the inside of the shop window: a list of items, a list of updates, the row of tabs and the
 * information panels. InitializeByDefault has to come first, since it creates the two services
 * that the lists read their data from. TabChange then empties both lists and fills the one that
 * the tab needs, while Refresh updates the shown list in place. The cards call back through the
 * item service to open or close the information panel, and _activeSid remembers whose panel is
 * open. Arrows, the tutorial's finger and pointers all aim at a card's price button, so they need
 * a filled list.
 */
#include "ui/build/shop/shop_content_viewer_panel.h"

#include <utility>

#include "economy/audio/audio_manager.h"
#include "economy/locale/locale_manager.h"
#include "foundation/debug/debug_options.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/shop/tabs/shop_tab_dashboard.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_dashboard_panel.h"

namespace {
/// Scrolling by this much closes the information panel.
constexpr float OffsetSensitive = 8;

/// Prepares one of the shop's two lists for its cards. Each list lies on its scroll view, with its idle cards.
void SetUpCards(ScrollSettings& settings, const Component& list, const char* card, Int2 slotSize) {
    settings.ItemOriginal = card;
    settings.CarcassOriginal = "parts/shop/slot";
    settings.CarcassSize = slotSize;
    settings.ScrollRect = list.Get<ScrollView>();
    settings.Repository = list.Get<RectTransform>();
}
}  // namespace

void ShopContentViewerPanel::Describe(Fields<ShopContentViewerPanel>& f) {
    using P = ShopContentViewerPanel;
    f("items", &P::_items);
    f("updates", &P::_updates);
    f("tabs", &P::_tabs);
    f("infoPanel", &P::_infoPanel);
    f("updateInfoPanel", &P::_updateInfoPanel);
    f.Method("HideMoreInfoPanel", &P::HideMoreInfoPanel);
}

// ---- setting up

Routine ShopContentViewerPanel::LoadDependency(std::string assetKey) {
    return _tabs->LoadDependency(std::move(assetKey));
}

void ShopContentViewerPanel::InitializeByDefault() {
    SetUpItemList();
    SetUpUpdateList();
    // Kept as a function because the same texts are needed now and again after each change of
    // language.
    const auto setTitles = [this] { _infoPanel->InitialInitialize(ShopServiceV2::GetMoreInfoPanelParamsByDefault()); };
    setTitles();
    LocaleManager::OnChangedLanguage().Subscribe(this, setTitles);
}

void ShopContentViewerPanel::SetUpItemList() {
    // The service must exist before the list is initialized, as the list's data function
    // dereferences it.
    _service.emplace(std::bind_front(&ShopContentViewerPanel::ShowShopItemMoreInfoPanel, this),
                     [this] { HideMoreInfoPanel(); });
    auto& list = _items->ScrollParams;
    SetUpCards(list, *_items, "parts/shop/item", {420, 680});
    // Returns a reference to the service's own collection, not a copy. The arguments are ignored:
    // the service decides which items are current.
    list.DataCollectionByType = [this](ShopTab, int) -> auto& {
        return _service->GetShopItemDatas();
    };
    list.AdditionalAnchorPos = [] { return 320; };
    list.OnScrollValueChanged = [this](Vec2 position) { OnItemsScrolled(position); };
    _items->InitializeByDefault();
}

void ShopContentViewerPanel::SetUpUpdateList() {
    _shopUpdateService.emplace(
        [this] {
            ShopManager::SetCurrentShopTab(ShopTab::UpdateContent);
            // The true makes TabChange treat the tab as newly opened even if it is the one already
            // shown.
            TabChange(false, true);
        },
        [this](const UpdateMoreInfoPanelData& data) { _updateInfoPanel->Initialize(data); });
    auto& list = _updates->ScrollParams;
    SetUpCards(list, *_updates, "parts/shop/update", {500, 800});
    list.DataCollectionByType = [this](UpdateScrollTab, int) -> auto& {
        return _shopUpdateService->GetParams();
    };
    list.AdditionalAnchorPos = [this] { return _tabs->IsHidden() ? 0 : 300; };
    _updates->InitializeByDefault();
}

// ---- a tab

void ShopContentViewerPanel::TabChange(bool isInit, bool isZeroAnchored) {
    EmptyLists();  // first, since a list empties the rows that it was given
    // Without data both lists stay empty, and _shownTab keeps its old value.
    const auto data = _service->GetDataForTabInit();
    if (!data) return;

    const bool isUpdates = data->ShopTab == ShopTab::Update, isTutorial = TutorialManager::IsTutorialActive();
    // The exchange stores the new tab and compares the old one in a single step. Going from one
    // tab to another gives true; opening the same tab again gives false unless the caller asks for
    // the start. The item list then begins at its start only if the data agree.
    const bool isAtStart = std::exchange(_shownTab, data->ShopTab) != data->ShopTab || isZeroAnchored;
    _updates->GetObject().SetActive(isUpdates);
    _items->GetObject().SetActive(!isUpdates);
    if (isUpdates)
        _updates->Initialize(UpdateScrollTab::Default, data->SearchedIndex, isInit, false);
    else
        _items->Initialize(data->ShopTab, data->SearchedIndex, isInit, isAtStart && data->IsZeroAnchored);
    _tabs->Initialize(data->ShopTab);
    // Set at each change of tab, so the list is free again at the first change after the tutorial.
    _items->ScrollParams.ScrollRect->IsFrozen = isTutorial;
    if (data->SearchedIndex >= 0 && !isTutorial) PointAtCard(data->SearchedIndex);
    AudioManager::SfxPlayer.Play(DebugOptions::Current().TabChangeFx);
}

// Unlike TabChange, this doesn't call EmptyLists, play the sound or touch the tabs.
void ShopContentViewerPanel::Refresh() {
    if (TutorialManager::IsTutorialActive()) return;  // the tutorial's one card waits for the tap
    if (_shownTab == ShopTab::Update)
        _updates->Refresh(UpdateScrollTab::Default);
    else if (_service->GetDataForTabInit())
        _items->Refresh(_shownTab);
}

/// Empties the shop's two lists. Their cards are used again for other items, so no panel or arrow may still point at
/// one.
void ShopContentViewerPanel::EmptyLists() {
    HideMoreInfoPanel();
    _updateInfoPanel->Clear();
    // The arrow is shared by the whole interface, so it is reset only while it still points at the
    // button chosen here; an arrow that has since been aimed elsewhere is left alone.
    if (_arrowTarget && UiArrowService::IsTarget(*_arrowTarget)) UiArrowService::Reset();
    _arrowTarget = nullptr;
    _items->CleanUp();
    _updates->CleanUp();
}

// Stops the finger as well, which might still be waiting out its delay for a button that is now
// gone. A mere change of tab doesn't stop it.
void ShopContentViewerPanel::Clear() {
    EmptyLists();
    _finger.Stop();
}

// ---- guidance

void ShopContentViewerPanel::PointAtCard(int index) {
    // Remembered so that EmptyLists can tell this arrow from others.
    _arrowTarget = &_items->GetItems().at(std::size_t(index))->PriceButton();
    UiArrowService::SetArrowOnTarget(UiArrow::Turn::Top, *_arrowTarget);
}

// Expects the item list to be filled. If the item has no card, it logs an error and returns before
// blocking input, so the player isn't locked out of the screen.
void ShopContentViewerPanel::SetTutorial(const std::optional<ShopWindow::TutorialParams>& params) {
    if (!params) return;
    const ShopItem* card = _items->GetItem(params->LockOnBuySid);
    if (!card) return Log::Error("Not found item in shop for sid {}", params->LockOnBuySid);
    RectTransform& button = card->PriceButton();
    UISystem::UiRaycastBlocker().UiBlockAllExcept(false, params->ClickCallback, RaycastBlocker::BlockMode::UiMode,
                                                  {&button.GetObject()});
    _finger = Start(TapWithFinger(&button, params->TapFingerDelay));
}

// Takes its arguments by value, because the coroutine goes on after its caller has returned.
Routine ShopContentViewerPanel::TapWithFinger(Ref<RectTransform> button, float delay) {
    co_await Seconds(delay);
    FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *button, FingerPointer::FingerTurn::Top, true);
}

void ShopContentViewerPanel::PointAction(PointerParamsData pointer, int purchaseIdentifier) {
    ShopItem* card = _items->GetItem(purchaseIdentifier);
    if (!card) return Log::Error("Not found item in shop for sid {}", purchaseIdentifier);
    pointer.Parent = &card->PriceButton();
    // The pointer is copied after its parent is set. The window may close while the button is
    // still moving, hence the check when the movement ends.
    card->ResetShopButtonSequenceState([pointer] {
        if (WindowManager::IsWindowOpen<ShopWindow>()) UISystem::PointerElement()->Initialize(pointer);
    });
}

// ---- the information panel

void ShopContentViewerPanel::ShowShopItemMoreInfoPanel(const std::optional<ShopInfoPanelV2::Params>& params,
                                                       RectTransform& card) {
    if (!params) return;
    // Asking for the item whose panel is already open closes it, so the same action works as a
    // switch.
    if (params->Sid == _activeSid) return HideMoreInfoPanel();
    _activeSid = params->Sid;
    // The starting point from which OnItemsScrolled measures.
    _xOffset = _items->ScrollParams.ScrollRect->NormalizedPosition().x;
    _infoPanel->Initialize(params);
    PlaceInfoPanel(card);
}

/// Places the information panel over the card, or beside it where the screen is too low for both, or the counters would
/// hide the panel's title. As a child of the card, the panel would be covered by the next cards.
void ShopContentViewerPanel::PlaceInfoPanel(const RectTransform& card) {
    using enum ShopInfoPanelV2::ArrowAlignment;
    constexpr float Gap = 30, Margins = 120, Counters = 60, SideArrow = 110;
    RectTransform& panel = *_infoPanel->Get<RectTransform>();
    // The texts have just changed, so the layout is rebuilt before the panel's size is read below.
    panel.Rebuild();

    const RectTransform& canvas = UISystem::Canvas().RectTransform();
    const Rect place = card.WorldBounds(), screen = canvas.WorldBounds();
    const auto local = [&panel](Vec2 point) { return panel.GetObject().Parent()->World().Inverse(point); };
    const Vec2 top = local({place.Center().x, place.Max.y});
    // Height left when card and panel stand one above the other. With a canvas of 1080, a panel of
    // 300 and a card of 680, it is 1080 - (300 + 680 + 120) = -20, so the panel goes beside the
    // card.
    const float spare = canvas.Size().y - (panel.Size().y + card.Size().y + Margins);
    // Enough height in total isn't enough: a panel of 250 also needs 30 + 250 + 60 = 340 between
    // the card's top and the screen's.
    const bool isOver = spare >= 0 && local(screen.Max).y - top.y >= Gap + panel.Size().y + Counters;
    // A card right of the middle gets its panel on the left, where there is more room, and the
    // arrow on the panel's right edge.
    const float side = place.Center().x > screen.Center().x ? -1 : 1;
    // Measured from the middle of the card's top edge. A card 420 wide and a panel 500 wide give
    // 210 + 250 + 30 = 490 sideways. When height is short, the panel goes down by just what is
    // missing, otherwise by 110.
    const Vec2 beside{side * (card.Size().x / 2 + panel.Size().x / 2 + Gap), spare < 0 ? spare : -SideArrow};
    panel.GetObject().SetPosition(top + (isOver ? Vec2(0, Gap) : beside));
    _infoPanel->SetArrowAlignment(isOver ? Bottom : side < 0 ? Right : Left);
}

void ShopContentViewerPanel::HideMoreInfoPanel() {
    // Forgetting the item lets the next request for it open the panel again.
    _activeSid = ShopManager::NoSid;
    _infoPanel->Initialize(std::nullopt);
}

void ShopContentViewerPanel::OnItemsScrolled(Vec2 position) {
    const float width = _items->ScrollParams.ScrollRect->Viewport().Size().x;
    // Compared in normalized positions: with a viewport 1600 wide the limit is 8 / 1600 = 0.005.
    // Smaller steps leave _xOffset alone, so slow scrolling adds up: after three steps of 0.002
    // the panel closes.
    if (std::abs(position.x - _xOffset) < OffsetSensitive / width) return;
    _xOffset = position.x;
    HideMoreInfoPanel();
}
