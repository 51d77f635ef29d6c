/*
 * Fills and runs one card of the shop. InitialInitialize stores the params, then Initialize draws
 * the whole card from them and leaves it hidden until it is activated. ShowPrice picks the green
 * or yellow button, and ShowAmounts, which also runs from the subscription, writes the amounts on
 * it. A tap goes through the availability check to the double click handler, and the confirmed
 * purchase through BuyButtonAction, which may fill the card again. The other actions lead the
 * player out of the card, to a unit or to another tab.
 */
#include "ui/build/shop/cards/shop_item.h"

#include <algorithm>
#include <tuple>

#include "content/containers/atlas_list.h"
#include "content/content_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/motion/animator.h"
#include "engine/motion/motion.h"
#include "engine/render/gl/material.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "foundation/text/string_color_extension.h"
#include "progression/search_action_helper.h"
#include "shop/shop_manager.h"
#include "ui/build/shop/shop_window.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "units/unit_base.h"

namespace {
constexpr const char* GlowIntensity = "_Intensity";

/// The amount of a price as text, in red when the player has less.
std::string AmountOf(const ScriptableIntInt& cost) {
    const std::string amount = ObjectExtensions::ToStringWithThousandSeparator(cost.Value);
    return StockManager::Check().IsEnough(cost) ? amount : StringColorExtension::ToRedPrice(amount);
}
// Joins the costs with two spaces between them and none before the first; each amount turns red on
// its own. An empty list gives an empty text.
std::string TextOf(const std::vector<ScriptableIntInt>& costs) {
    std::string text;
    for (const ScriptableIntInt& cost : costs)
        text += fmt::format("{}{} <sprite={}>", text.empty() ? "" : "  ", AmountOf(cost),
                            IconHelper::GetSpriteName(cost.Key));
    return text;
}
}  // namespace

void ShopItem::Style::Describe(Fields<Style>& f) {
    f("viewType", &Style::ViewType);
    f("back", &Style::Back);
    f("title", &Style::Title);
    f("countColor", &Style::InstancesCountColor);
}

void ShopItem::Describe(Fields<ShopItem>& f) {
    using I = ShopItem;
    f("picture", &I::_picture);
    f("back", &I::_back);
    f("glow", &I::_glow);
    f("title", &I::_title);
    f("contents", &I::_contents);
    f("count", &I::_countBack);
    f("countText", &I::_countText);
    f("lock", &I::_lock);
    f("instancesLock", &I::_instancesLock);
    f("completeText", &I::_completeText);
    f("completeTick", &I::_completeTick);
    f("lockDescription", &I::_lockDescription);
    f("lockText", &I::_lockText);
    f("ribbon", &I::_ribbon);
    f("abandoned", &I::_isAbandoned);
    f("questMark", &I::_questMark);
    f("help", &I::_helpButton);
    f("yellowButton", &I::_yellowButton);
    f("greenButton", &I::_greenButton);
    f("doubleClick", &I::_doubleClick);
    f("styles", &I::_styles);
    f.Method("BuyUnlockButtonCheckAvailability", &I::BuyUnlockButtonCheckAvailability);
    f.Method("BuyButtonAction", &I::BuyButtonAction);
    f.Method("ShowMoreInfo", &I::ShowMoreInfo);
    f.Method("HideMoreInfo", &I::HideMoreInfo);
    f.Method("HelpButtonAction", &I::HelpButtonAction);
    f.Method("FindButtonAction", &I::FindButtonAction);
}

// ---- what the card shows

void ShopItem::Initialize() {
    GetObject().SetActive(false);  // until the list has scrolled the card into sight
    GetObject().Name = fmt::format("item{}", _data.Sid);
    _title->SetText(_data.Title);
    _countBack->GetObject().SetActive(!_data.CurrentInstanceState.empty());
    _countText->SetText(_data.CurrentInstanceState);
    ApplyStyle();
    ShowPicture();
    ShowLocks();
    ShowPrice();
    // Comes after ShowPrice, because ShowAmounts writes to the button that ShowPrice picks.
    _subscription.Begin(*this, [this](int) { ShowAmounts(); });

    _ribbon->SetActive(false);
    // Only noted here: the ribbon appears in OnEnable, so an item counts as viewed once its card
    // is really activated, not when it is merely filled.
    _isNeedShowNew = ShopManager::NewUnitsService().IsUnitNewInShop(_data.Sid);
    _isAbandoned->SetActive(_data.IsAbandoned && DebugOptions::Current().EnableAdminShopTab);
    _questMark->SetActive(_data.IsQuestTarget && !_data.IsLocked);
    _glowMaterial.GiveShader(*_glow, "VFX/Glow").Set(GlowIntensity, 0.0f);
}

// Compares tuples of references, so nothing is copied. The callbacks can't take part, since two
// std::function objects can't be compared. A new param that changes the card's look has to be
// added to the tuple.
bool ShopItem::Shows(const Params& other) const {
    const auto look = [](const Params& p) {
        return std::tie(p.Sid, p.ViewType, p.CurrentInstanceState, p.Title, p.Contents, p.PassingCost,
                        p.LockDescriptionText, p.UnusableKey, p.LockOnlyRequiresHappiness, p.ActualCost.Key,
                        p.ActualCost.Value, p.IsLocked, p.IsQuestTarget, p.IsInstanceReachedLimit);
    };
    return look(_data) == look(other);
}

// Without a style for the view type, a reused card keeps the look it had.
void ShopItem::ApplyStyle() {
    const auto style = std::ranges::find(_styles, _data.ViewType, &Style::ViewType);
    if (style == _styles.end()) return;
    _back->SetSprite(style->Back);
    _countBack->SetColor(style->InstancesCountColor);
    style->Title.ApplyTo(*_title);
}

void ShopItem::ShowPicture() {
    AtlasList& pictures = ContentManager::LoadedBundles<AtlasList>();
    const Sprite* sprite = pictures.GetSprite(AtlasPackingTag::BS, _data.Preview);
    // Only items of the developers' tab may fall back on the second atlas. If the picture is
    // missing there too, the warning is logged and the image gets a null sprite.
    if (!sprite && _data.IsNeedAdmin) sprite = pictures.GetSprite(AtlasPackingTag::IM, _data.Preview);
    if (!sprite) Log::Warning("Sprite |{}| for {} is not in build.", _data.Preview, _data.Sid);
    _picture->SetSprite(sprite);
}

void ShopItem::ShowLocks() {
    _instancesLock->SetActive(_data.IsInstanceReachedLimit);
    // With no key the text is that of a completed item and the tick is shown; with a key the text
    // gives the reason instead, and the tick goes.
    _completeText->SetText(PointerHelper::LoadLocale(_data.UnusableKey.empty() ? "shop:complete" : _data.UnusableKey));
    _completeTick->SetActive(_data.UnusableKey.empty());
    // The limit wins over the lock: a card that is both locked and at its limit shows neither the
    // lock, nor its description, nor the help button.
    _lock->SetActive(_data.IsLocked && !_data.IsInstanceReachedLimit);
    _lockDescription->SetActive(_data.IsLocked && !_data.IsInstanceReachedLimit);
    _lockText->SetText(_data.LockDescriptionText);
    _helpButton->SetActive(_data.IsLocked && _data.LockOnlyRequiresHappiness && !_data.IsInstanceReachedLimit);
}

void ShopItem::ShowPrice() {
    // An open Blue card gets the yellow button with the icon of its own price; a locked Blue one
    // gets the green button with the icon of bucks. A Brown card gets the green button either way,
    // and keeps the icon of its own price.
    const bool isForBucks = _data.ViewType == ShopViewType::Brown, isPassing = _data.IsLocked && !isForBucks;
    _yellowButton->GetObject().SetActive(false);
    _greenButton->GetObject().SetActive(false);
    _buttonActive = isForBucks || _data.IsLocked ? _greenButton : _yellowButton;

    Object& button = _buttonActive->GetObject();
    button.Find("icon")->Get<Image>()->SetSprite(
        IconHelper::LoadIcon(isPassing ? StockManager::Bucks : _data.ActualCost.Key));
    if (auto* animator = button.Get<Animator>()) animator->SetEnabled(!_data.IsTutorialTweenAnimatedLoop);
    // The picked button stays hidden on a locked card or one at its limit, but _buttonActive still
    // refers to it, so PriceButton and ShowAmounts can use it.
    button.SetActive(_data.IsVisibilityInteraction && IsForSale());
    ShowAmounts();
}

// AmountOf asks the stock at each run, so running this again brings the red of the prices up to
// date. The further costs appear only on an item for sale that has no contents text.
void ShopItem::ShowAmounts() {
    _doubleClick->SetPrice(IsForSale() ? _data.ActualCost.Value : _data.PassingCost);
    _buttonActive->GetObject().Find("amount")->Get<Label>()->SetText(IsForSale() ? AmountOf(_data.ActualCost)
                                                                                 : std::to_string(_data.PassingCost));
    _contents->SetText(IsForSale() && _data.Contents.empty() ? TextOf(_data.FurtherCost) : _data.Contents);
}

void ShopItem::SetActive(bool value) {
    GetObject().SetActive(value);
    if (value) AudioManager::SfxPlayer.Play("ShopScroll");
}

void ShopItem::OnEnable() {
    if (!_isNeedShowNew) return;
    _ribbon->SetActive(true);
    ShopManager::NewUnitsService().SetUnitAsViewed(_data.Sid);
}

// The glow brightens to 1 along with the swelling, then fades to 0, and only then is its object
// turned off.
void ShopItem::PlayAccentAnimation(float delay) {
    Sequence& accent = _motion.Accent(*this, delay, 1.2f);
    _glow->GetObject().SetActive(true);
    accent.Join(ChangeParameter(_glowMaterial.Get(), GlowIntensity, 1.0f, 2))
        .Append(ChangeParameter(_glowMaterial.Get(), GlowIntensity, 0.0f, 2))
        .Call([this] { _glow->GetObject().SetActive(false); })
        .EndWith(*this);
}

// ---- what the player does

void ShopItem::BuyUnlockButtonCheckAvailability() {
    // A locked card is checked against the price of lifting the lock, another against that of the
    // item. When the check fails, the double click handler doesn't hear of the tap.
    const auto& check =
        _data.IsLocked ? _data.BuyUnlockDoubleClickCheckAvailability : _data.DollarsDoubleClickCheckAvailability;
    if (check()) _doubleClick->OnPointerClickEvent();
}

void ShopItem::BuyButtonAction() {
    // The copy also keeps the callback alive while it runs: new params assigned to _data would
    // destroy the function in the middle of its call.
    const Params params = _data;  // buying may fill the card anew
    if (params.IsLocked)
        SetUnlockState(params.UnlockButtonAction(params));
    else
        params.BuyButtonAction();
}

// Turns the card into its unlocked self in place. Initialize hides the card, so it has to be
// activated again, directly on the object, since SetActive of the card would play the scrolling
// sound. The accent comes last, because Initialize sets the glow back to 0.
void ShopItem::SetUnlockState(const Params& params) {
    InitialInitialize(params);
    Initialize();
    GetObject().SetActive(true);
    PlayAccentAnimation(0);
}

// Stops whatever moves the button and brings its scale back to 1 within 0.4; the callback runs
// only after that, so it finds the button at its full size.
void ShopItem::ResetShopButtonSequenceState(std::function<void()> callback) {
    Motion::Kill(_buttonActive->GetObject());
    Motion::Play(ScaleTo(_buttonActive, 1.0f, 0.4f)).OnComplete(std::move(callback));
}

void ShopItem::FindButtonAction() {
    using namespace SearchActionHelper;
    const Sids kind{_data.Sid};
    auto units = UnitsOfKinds(kind, true);
    // Units of level 0 go first, and the order is otherwise kept: levels 2, 0, 1, 0 become 0, 0,
    // 2, 1.
    std::ranges::stable_partition(units, [](const UnitBase* unit) { return unit->UnitData.Level() == 0; });
    // Up to three tries, each made only when the one before returned false: the units sorted
    // above, the stock, then the units of the wider or other query. The window closes whatever the
    // outcome.
    if (!PointOnFirst(units) && !OpenStockOnAnyOf(kind)) PointOnFirst(UnitsOfKinds(kind, false));
    ShopWindow::Close();
}

// Does nothing when the card doesn't lie in a shop window.
void ShopItem::HelpButtonAction() {
    if (auto* window = GetObject().GetAbove<ShopWindow>()) window->TabChangeButtonAction(ShopTab::Decor);
}
