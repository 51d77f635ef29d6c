/*
 * Keeps the tab bar in one of two states, unfolded with its row of buttons or folded with the
 * current tab's icon and the level bars, and animates between them. `Initialize` sets the mark and
 * title, then the buttons and levels, and unfolds last. One index into `ShopTabs` serves for
 * buttons, icon names and titles alike, so `_buttons` must keep that order. Both directions of
 * folding share `_folding`, which lets only one move run at a time.
 */
#include "ui/build/shop/tabs/shop_tab_dashboard.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/world/world_characteristic_model.h"
#include "shop/shop_manager.h"
#include "tutorial/tutorial_manager.h"
#include "world/world_manager.h"

namespace {
constexpr float FoldingStep = 0.2f;  // seconds

// Below the top level the bar runs between the two required amounts: with 100 and 300, a stock of
// 150 stands a quarter of the way. At the top level the value is set to the upper bound, whatever
// the stock is.
void ShowLevel(ProgressBar& bar, Label& text, const LevelContainerBase& level, int pointsSid) {
    text.SetText(CountedWords::Level(level.CurrentLevel()));
    bar.SetRange(float(level.RequiredAmountCurrent()), float(level.RequiredAmountNext()));
    bar.SetValue(float(level.IsTopLevel() ? level.RequiredAmountNext() : StockManager::Data().Count(pointsSid)));
}
}  // namespace

void ShopTabDashboard::Describe(Fields<ShopTabDashboard>& f) {
    using D = ShopTabDashboard;
    f("buttons", &D::_buttons);
    f("row", &D::_row);
    f("title", &D::_title);
    f("showTabButtonBack", &D::_showTabButtonBack);
    f("showTabButtonVisualRoot", &D::_showTabButtonVisualRoot);
    f("currentIcon", &D::_currentIcon);
    f("experience", &D::_experience);
    f("experienceText", &D::_experienceText);
    f("happiness", &D::_happiness);
    f("happinessText", &D::_happinessText);
    f("happinessIcon", &D::_happinessIcon);
    f("icons", &D::_iconsReference);
    f.Method("ShowChooseTabViewer", &D::ShowChooseTabViewer);
    f.Method("HideChooseTabViewer", &D::HideChooseTabViewer);
}

int ShopTabDashboard::GetButtonByShopTab(ShopTab tab) {
    const auto row = std::ranges::find(ShopTabs, tab, &ShopTabRow::Tab);
    return row == ShopTabs.end() ? -1 : int(row - ShopTabs.begin());
}

// `assetKey` is taken by value because the coroutine may resume after the caller's string is gone.
// Until the atlas is there, `SetIcon` sets null sprites, so this should finish before
// `Initialize`.
Routine ShopTabDashboard::LoadDependency(std::string assetKey) {
    _iconsAtlas = co_await AddressableManager::LoadAtlas(&_iconsReference, assetKey);
}

// `index` must be a valid place in `ShopTabs`, as it is not checked here. A row named "Living"
// gives "Shop_Living", or "Shop_Living_Hl" when highlighted.
void ShopTabDashboard::SetIcon(Image& icon, int index, bool isHighlighted) const {
    const std::string name = fmt::format("Shop_{}{}", ShopTabs[std::size_t(index)].Name, isHighlighted ? "_Hl" : "");
    icon.SetSprite(_iconsAtlas ? _iconsAtlas->Find(name) : nullptr);
}

// ---- the current tab

void ShopTabDashboard::Initialize(ShopTab tab) {
    _shopTab = tab;
    // `UpdateContent` keeps the previous mark and title. The index has to be set before
    // `ShowButtons`, which reads it.
    if (tab != ShopTab::UpdateContent) SetActiveButtonAtIndex(GetButtonByShopTab(tab));
    ShowButtons();
    SetLevels();
    ShowChooseTabViewer();
}

void ShopTabDashboard::Clear() {
    _isHidden = false;
    _titleChange.Complete();
}

/// Shows the buttons of the tabs that have items. Roads have no button, since they are chosen in edit mode, nor has the
/// list of updates.
void ShopTabDashboard::ShowButtons() {
    for (int i = 0; i < std::ssize(_buttons); ++i) {
        const ShopTab tab = ShopTabs[std::size_t(i)].Tab;
        Object& button = _buttons[std::size_t(i)]->GetObject();
        button.SetActive(tab != ShopTab::Road && tab != ShopTab::Update && !ShopManager::ItemsOf(tab).empty());
        button.Find("chosen")->SetActive(i == _currentActiveIndex);
        SetIcon(*button.Find("icon")->Get<Image>(), i, i == _currentActiveIndex);
    }
}

void ShopTabDashboard::SetActiveButtonAtIndex(int index) {
    if (index < 0 || index >= std::ssize(_buttons)) return;
    _currentActiveIndex = index;
    const std::string title = PointerHelper::LoadLocale(ShopTabs[std::size_t(index)].TitleKey);
    // Stops an earlier change, whose callback could otherwise put its older title over this one.
    // The text is swapped when the label is at its smallest, 0.04 seconds in.
    _titleChange.Kill();
    _titleChange = Sequence()
                       .Append(ScaleTo(_title, 0.3f, 0.04f))
                       .Call([this, title] { _title->SetText(title); })
                       .Append(ScaleTo(_title, 1.0f, 0.04f))
                       .EndWith(*this);
}

void ShopTabDashboard::SetLevels() {
    // The stock that counts as happiness comes from the world's data, so the bar and its icon both
    // use this id; experience has a fixed one.
    const int happiness = WorldManager::WorldData().Constant.Happiness;
    ShowLevel(*_happiness, *_happinessText, StockManager::Levels().Happiness(), happiness);
    ShowLevel(*_experience, *_experienceText, StockManager::Levels().Experience(), StockManager::Experience);
    _happinessIcon->SetSprite(IconHelper::LoadIcon(happiness));
}

// ---- folding

void ShopTabDashboard::ShowChooseTabViewer() {
    // A call during a move is dropped, not queued. `_isHidden` changes at the start of a move, so
    // `IsHidden` tells where the bar is heading.
    if (_folding.IsPlaying() || !_isHidden) return;
    _isHidden = false;
    _showTabButtonVisualRoot->SetScale(1);
    _folding = Sequence()
                   .Append(ScaleTo(_showTabButtonVisualRoot, 0.8f, FoldingStep))
                   .Call([this] { ShowFoldedParts(false); })
                   .Append(Slide(0, 130, 1))
                   .EndWith(*this);
}

void ShopTabDashboard::HideChooseTabViewer() {
    if (_folding.IsPlaying() || _isHidden) return;
    _isHidden = true;
    _showTabButtonVisualRoot->SetScale(0.8f);
    // Runs the steps of unfolding backwards: the row leaves first, and only then do the folded
    // parts appear and the button grow, 0.4 seconds in all.
    _folding = Sequence()
                   .Append(Slide(-500, 30, 0))
                   .Call([this] { ShowFoldedParts(true); })
                   .Append(ScaleTo(_showTabButtonVisualRoot, 1.0f, FoldingStep))
                   .EndWith(*this);
}

/// Moves the shop's row of tab buttons in or out. The row fades too, since on a screen with a cut-out the folded row is
/// not beyond the edge.
Sequence ShopTabDashboard::Slide(float x, float spacing, float alpha) const {
    return Sequence()
        .Append(MoveAnchoredTo(_row, OnlyX(x), FoldingStep))
        .Join(Change<&LineGroup::Spacing, &LineGroup::SetSpacing>(_row, spacing, FoldingStep))
        .Join(FadeTo(_row->Get<CanvasGroup>(), alpha, FoldingStep));
}

void ShopTabDashboard::ShowFoldedParts(bool isShown) {
    // The row is faded and moved but stays active, so without this it could go on catching taps
    // while folded.
    _row->Get<CanvasGroup>()->BlocksPointers = !isShown;
    _experience->GetObject().SetActive(isShown);
    _happiness->GetObject().SetActive(isShown);
    _showTabButtonBack->SetActive(isShown && !TutorialManager::IsTutorialActive());
    if (isShown) SetIcon(*_currentIcon, GetButtonByShopTab(_shopTab), false);
}
