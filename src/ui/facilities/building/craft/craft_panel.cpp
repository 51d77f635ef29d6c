/*
 * Runs the craft panel, which shows either recipe cards or a running craft. Initialize asks the
 * service for its parameters, builds one pooled card per recipe, and then selects a card or goes
 * to ShowProcess. A press or drag on a card comes back through the card's callback to
 * SelectElement, while the service reports a started craft through OnStartCraft. `_currentElement`
 * is the chosen card; ShowProcess and CleanUp clear it. The host and the unit have to be supplied
 * before Initialize.
 */
#include "ui/facilities/building/craft/craft_panel.h"

#include <algorithm>

#include "foundation/lookups/texts.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/windows/tutorial_drag_craft_window.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/ui_drag_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"

void UnitInteractionV3CraftPanel::Describe(Fields<UnitInteractionV3CraftPanel>& f) {
    using P = UnitInteractionV3CraftPanel;
    f("choosePanel", &P::_craftChoosePanel);
    f("infoPanel", &P::_craftInfoPanel);
    f("processPanel", &P::_craftProcessingPanel);
    f("cards", &P::_elements);
    f("upgradeButton", &P::_upgradeButton);
    f("upgradeButtonText", &P::_upgradeButtonText);
    f("questMarker", &P::_upgradeButtonQuestMarker);
    f("dropArea", &P::_dropArea);
    f.Event("select", &P::_selectEvent);
}

void UnitInteractionV3CraftPanel::SupplyExternalDependency(BuildingService::Host host) {
    Service.SupplyExternalDependency(std::move(host));
    // The service reports back through this callback, which is how a dropped card ends in
    // ShowProcess.
    Service.OnStartCraft = [this] { OnStartCraft(); };
}

void UnitInteractionV3CraftPanel::Initialize(const UnitInteractionParams::Search& search, bool isNeedUpgrade) {
    const std::optional<Params> params = Service.GetParams();
    if (!params) return CleanUp();
    SetActive(true);
    // Only a first setting: ShowProcess hides the button again if a craft is running.
    _upgradeButton->SetActive(isNeedUpgrade);
    _upgradeButtonQuestMarker->GetObject().SetActive(QuestMarkerService::CheckOnEvent(Service.GetQuestMarkerParams()));
    _craftProcessingPanel->IsNeedSetHelpArrow = search.IsNeedSetHelpArrow;
    InitializeCards(*params);

    const auto cards = _elements.InUse();
    // With cards 1, 2 and 3 and a search for 2, this finds the second card. A search without a
    // matching recipe yields `end()`.
    const auto wanted = std::ranges::find_if(
        cards, [&](const Ref<CraftSideBarItem>& card) { return card->FormulaId() == search.CraftFormulaId; });
    // A searched recipe wins over a running craft. It goes through SelectButtonAction, so a locked
    // card also shakes its lock. Without a match, an idle building selects its first card, which
    // needs at least one recipe, and a busy one shows its craft. `ActiveCraftRecipeIndex` is a
    // place in `Elements`, not a formula ID.
    if (wanted != cards.end())
        (*wanted)->SelectButtonAction();
    else if (params->ActiveCraftRecipeIndex == UnitInteractionV3CraftService::NoCard)
        cards.front()->SelectCraft();
    else
        ShowProcess(params->Elements[std::size_t(params->ActiveCraftRecipeIndex)]);

    // While the building is busy, hides all recipe cards but the one to which a "Find" button has led the player.
    for (const Ref<CraftSideBarItem>& card : cards) {
        // Depends on the choice made above, which sets `_currentElement`. After ShowProcess it is
        // null, so no card is spared while the building is crafting.
        auto& group = *card->Get<CanvasGroup>();
        group.BlocksPointers = !Service.IsCrafting();
        group.SetAlpha(Service.IsCrafting() && card.Get() != _currentElement.Get() ? 0 : 1);
        if (Service.IsCrafting()) card->Drag().SetActive(false);
    }
}

void UnitInteractionV3CraftPanel::InitializeCards(const Params& params) {
    _craftChoosePanel->GetObject().SetActive(true);
    // Returns the cards of the last building first; CleanUp empties cards but leaves them in use.
    _elements.ReturnAll();
    for (const RecipeCardParams& recipe : params.Elements) {
        CraftSideBarItem& card = _elements.Take(recipe.FormulaId);
        card.GetObject().Name = fmt::format("recipe{}", recipe.FormulaId);
        // The callback is set before the recipe, and it names this very card, so a press needs no
        // lookup by ID.
        card.InitializeByDefault([this, &card] { SelectElement(card); });
        card.Drag().SetupTargetArea(*_dropArea, Service.Unit());
        card.Initialize(recipe);
    }
    _craftChoosePanel->PlaceElementsByArc(_elements.InUse());
}

void UnitInteractionV3CraftPanel::SelectElement(CraftSideBarItem& card) {
    // One drag asks for the selection at the press, at its start and at the drop. The repeats end
    // here, without another punch or event.
    if (_currentElement.Get() == &card) return;
    if (_currentElement) _currentElement->SetSelected(false);
    _currentElement = &card;
    card.SetSelected(true);
    card.PunchScale();
    _selectEvent.Raise();
    _craftChoosePanel->SetTarget(card);
    _craftInfoPanel->Initialize(card.RecipeParams());
    _craftInfoPanel->GetObject().SetActive(true);
    _upgradeButtonText->SetText(
        PointerHelper::LoadLocale(card.IsLocked() ? "flash:1614609911" : "flash:1495555231739"));
}

void UnitInteractionV3CraftPanel::ShowProcess(const RecipeCardParams& card) {
    // Lets the next SelectElement run in full, even for the card that was chosen before the craft.
    _currentElement = nullptr;
    _craftChoosePanel->GetObject().SetActive(false);
    _craftInfoPanel->GetObject().SetActive(false);
    _upgradeButton->SetActive(false);
    _craftProcessingPanel->Initialize(Service.GetCraftProcessParams(card));
    _craftProcessingPanel->GetObject().SetActive(true);
}

void UnitInteractionV3CraftPanel::OnStartCraft() {
    const std::optional<Params> params = Service.GetParams();
    // Asks for fresh parameters, since the index has changed since Initialize. With no active
    // recipe there is no process to show, so the service is told that the craft is complete.
    if (!params || params->ActiveCraftRecipeIndex == UnitInteractionV3CraftService::NoCard) return Service.OnComplete();
    ShowProcess(params->Elements[std::size_t(params->ActiveCraftRecipeIndex)]);
}

void UnitInteractionV3CraftPanel::LetRecipesThrough() const {
    for (const Ref<CraftSideBarItem>& card : _elements.InUse())
        UISystem::UiRaycastBlocker().LetThrough(card->GetObject());
}

void UnitInteractionV3CraftPanel::SetBuildingThere(bool isThere) const {
    _craftChoosePanel->ShowArrow(isThere);
    // While the area is off, a dragged card tests the building itself instead; see
    // `DragCraftSideBarItem::IsInDropArea`.
    _dropArea->GetObject().SetActive(isThere);
}

void UnitInteractionV3CraftPanel::Refresh() {
    const std::optional<Params> params = Service.GetParams();
    if (!params) return;
    _dragMessageCoroutine.Stop();
    // An index below 0 becomes 0, so an idle building uses its first recipe, while index 2 stays
    // 2. There has to be at least one recipe.
    const RecipeCardParams& card = params->Elements[std::size_t(std::max(0, params->ActiveCraftRecipeIndex))];
    // The chosen card comes first, so a refresh does not throw the player back to another recipe.
    _craftInfoPanel->Initialize(_currentElement ? _currentElement->RecipeParams() : card.Recipe);
    _craftProcessingPanel->Initialize(Service.GetCraftProcessParams(card));
}

void UnitInteractionV3CraftPanel::CleanUp() {
    Service.SetUnitBase(nullptr);
    // The drag message is a window of its own and would stay open after this panel. It is closed
    // from here only during the main tutorial.
    if (!TutorialManager::IsMainTutorialComplete() && TutorialManager::IsTutorialActive() &&
        WindowManager::IsWindowOpen<TutorialDragCraftWindow>())
        WindowManager::Get<TutorialDragCraftWindow>()->CleanUp();
    // The pool may hand out the same card next time, and SelectElement would skip it if it still
    // counted as chosen.
    _currentElement = nullptr;
    for (const Ref<CraftSideBarItem>& card : _elements.InUse()) card->CleanUp();
    _craftInfoPanel->CleanUp();
    _craftProcessingPanel->CleanUp();
    _craftProcessingPanel->GetObject().SetActive(false);
    HideAnimation();
}

// ---- tutorials

void UnitInteractionV3CraftPanel::SetTutorialState(const BuildingTutorialParams& params) {
    using enum BuildingTutorialProcess;
    // The upgrade steps match none of these conditions and change nothing in this panel.
    if (params.TutorialProcess == CraftNotEnoughWorkers) _craftInfoPanel->NotEnoughTechnoAnimation();
    if (params.TutorialProcess == CraftBoost) _craftProcessingPanel->SetTutorialState(params);
    if (params.TutorialProcess == Craft) AllowOnlyDrag(params);
}

void UnitInteractionV3CraftPanel::AllowOnlyDrag(const BuildingTutorialParams& params) {
    // With five cards, 0 to 4 are valid. Leaving here, before anything is blocked, keeps the
    // player from being held to a card that does not exist.
    if (params.CraftNumber < 0 || params.CraftNumber >= std::ssize(_elements.InUse()))
        return Log::Error("the tutorial asks for recipe card {}, which there is not", params.CraftNumber);
    const Ref<CraftSideBarItem> card = _elements.InUse()[std::size_t(params.CraftNumber)];
    if (params.CraftSeconds != 0) {
        // A copy, so the shortened or lengthened time appears only in the info panel and the card
        // keeps its own. The next Refresh shows the card's time again.
        RecipeInfoParams lesson = card->RecipeParams();
        lesson.TimeParams = UnitCraftingInfoService::GetTimeParams(params.CraftSeconds);
        _craftInfoPanel->Initialize(lesson);
    }
    // Holds its own copies of the card and the step, since it runs long after this method has
    // returned.
    const auto onDrop = [this, card, params] {
        // If the step needs a real drop and no craft is running, the attempt does not count: the
        // finger's tutorial state stays and the step's callback is not called.
        if (!card || (params.IsNeedRealClick && !Service.IsCrafting())) return;
        card->Drag().CleanUpTutorialState();
        if (params.Callback) params.Callback();
    };
    if (UiDragBlocker* blocker = UISystem::UiDragBlocker())
        blocker->UiBlockAllExcept(params.IsNeedRealClick, onDrop, {&card->GetObject()});
    card->Drag().SetTutorialState(params.TapFingerDelay);
    // An earlier step's message may still be waiting and would appear during this one.
    _dragMessageCoroutine.Stop();
    if (params.CraftMessageDelay >= 0) _dragMessageCoroutine = Start(ShowDragMessage(params.CraftMessageDelay));
}

// Waits in a routine, so Refresh or a new step can still stop the message before it opens.
Routine UnitInteractionV3CraftPanel::ShowDragMessage(int delay) {
    co_await Seconds(delay);
    TutorialDragCraftWindow::Params message;
    message.Tittle = PointerHelper::LoadLocale("flash:1609775878");
    WindowManager::AddUnique<TutorialDragCraftWindow>(WindowPriority::OverOtherWindows, std::move(message));
}
