/*
 * Slides a panel with the missing materials in and out, and keeps it in step with the stock.
 * `Reinitialize` stores the request, wraps its callbacks, subscribes to stock changes and shows
 * the panel. `ContentInitialize` builds the rows from the service's answer, and does so again
 * after a single purchase or a change in the stock. Closing goes through `Hide`, which acts only
 * while `_isShown` is set, and whose slide ends in `PutAway`.
 */
#include "ui/facilities/purchase/unit_interaction_v3_purchasing_panel.h"

#include <algorithm>

#include "content/addressables/addressable_manager.h"
#include "economy/audio/audio_manager.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "ui/facilities/purchase/purchasing_elements.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/effects/background_blur_renderer.h"
#include "ui/framework/tips/currency_confirmation_tip.h"
#include "ui/framework/ui_system.h"

namespace {
constexpr const char* BuyPanelAssetKey = "";
constexpr float BuyPanelShownX = 700, BuyPanelHiddenX = -1000, BuyPanelFadeTime = 0.3f;
}  // namespace

Routine UnitInteractionV3PurchasingPanel::LoadDependency() {
    const std::string name = PersonageSeasonService::GetPersonageByTheme("Ziziz_Full");
    AddressableManager::Share(BuyPanelAssetKey, this);
    const Sprite* character = co_await AddressableManager::LoadSprite(name, BuyPanelAssetKey);
    _character->SetSprite(character);
}
void UnitInteractionV3PurchasingPanel::ReleaseDependency() {
    AddressableManager::Release(BuyPanelAssetKey, this);
}

void UnitInteractionV3PurchasingPanel::InitialInitialize() {
    Service = PurchasingService([this] {
        // Closing the window may already hide the panel; the `Hide` that follows then does
        // nothing.
        _windowCleanUp.Raise();
        Hide();
    });
}

void UnitInteractionV3PurchasingPanel::Initialize(const ExternalParams& request) {
    Service.Initialize(request.OnSearch);
    // A panel that is still on its way out is left alone, since `PutAway` would cut its slide
    // short.
    if (!_isShown && !_hideSequence.IsPlaying()) PutAway();
}

void UnitInteractionV3PurchasingPanel::CleanUp() {
    IsHaveWindow = false;
    _externalParams = {};
    Service.Clear();
    Hide();
}

// ---- the request

bool UnitInteractionV3PurchasingPanel::Reinitialize(ExternalParams request) {
    // Tested before the new request is stored, so that none of its callbacks can run. `CleanUp`
    // still ends an earlier request.
    if (!PurchasingService::CheckDollarInRequirements(request.Requirements)) {
        CleanUp();
        return false;
    }
    // A slide-out that is still running has to end before the new request begins: its last step,
    // `PutAway`, would otherwise end the new subscription, return the new rows and switch the
    // panel off.
    _hideSequence.Complete();
    _externalParams = std::move(request);
    _externalParams.OnCompleted = [this, callers = std::move(_externalParams.OnCompleted)] {
        _subscription.End();  // what the caller now spends must not be offered again
        _externalParams = {};
        if (callers) callers();
        // The caller may hand in its next request from within its callback. `Reinitialize` then
        // turns the subscription on again, and the panel stays open for it.
        const bool hasNewRequest = _subscription.IsOn();
        if (!hasNewRequest) Hide();
    };
    _externalParams.OnPurchaseSingle = [this, callers = std::move(_externalParams.OnPurchaseSingle)] {
        ContentInitialize();
        if (callers) callers();
    };
    _subscription.Begin(*this, [this](int sid) { OnStockMaterialUpdate(sid); });
    if (!_isShown) Show();
    ContentInitialize();
    return true;
}

void UnitInteractionV3PurchasingPanel::ContentInitialize() {
    ReturnRows();
    PurchasingService::Params params = Service.GetParams(_externalParams);
    _titleTextMesh->SetText(PurchasingService::GetParamsByDefault().TitleText);
    for (PurchasingService::PurchaseItemParam& row : params.ItemParams)
        if (row.IsNotEnough) _items.Take(row.Sid).Initialize(std::move(row));
    _buyEverythingElement->GetObject().SetActive(params.IsNeedShowPurchaseAllButton);
    if (params.IsNeedShowPurchaseAllButton) _buyEverythingElement->Initialize(params.PurchaseEverythingParams);

    // The builder's speech bubble grows with its rows, which only scroll when they would not fit on the screen.
    constexpr float HighestList = 600;
    // Rows 450 high give a list of 450 that is frozen; rows 900 high give a list of 600 that
    // scrolls.
    const float rowsHeight = _items.Parent().Get<VerticalGroup>()->PreferredSize(0).y;
    _list->SetHeight(std::min(rowsHeight, HighestList));
    _list->Get<ScrollView>()->IsFrozen = rowsHeight <= HighestList;
    _list->Get<ScrollView>()->Content()->SetAnchoredPosition({0, 0});
}

void UnitInteractionV3PurchasingPanel::ReturnRows() {
    for (const Ref<PurchasingItemElement>& row : _items.InUse()) row->CleanUp();
    _items.ReturnAll();
    _buyEverythingElement->Clear();
}

// Changes made by a purchase are skipped, as `OnPurchaseSingle` and `OnCompleted` deal with them.
// For other changes the rows are rebuilt first, so that `IsAnythingMissing` answers for the
// present stock.
void UnitInteractionV3PurchasingPanel::OnStockMaterialUpdate(int sid) {
    if (!_isShown || Service.IsPurchasing()) return;
    if (std::ranges::count(_externalParams.Requirements, sid, &ScriptableIntInt::Key) == 0) return;
    ContentInitialize();
    if (!Service.IsAnythingMissing()) Hide([this] { IsHaveWindow ? _windowCleanUp.Raise() : CleanUp(); });
}

// With a window around it, the panel slides out and then asks the window to close; without one,
// the request's `OnCanceled` runs after the slide.
void UnitInteractionV3PurchasingPanel::OnCancel() {
    if (IsHaveWindow) return Hide([this] { _windowCleanUp.Raise(); });
    Hide(_externalParams.OnCanceled);
}

// ---- coming and going

void UnitInteractionV3PurchasingPanel::Show() {
    constexpr float SlideTime = 0.4f, GrowTime = 0.2f, SmallCloud = 0.2f;
    _isShown = true;
    _cloud->GetObject().SetActive(false);
    _shield->SetActive(false);
    SetActive(true);
    ShowBlur();
    _showSequence.Kill();
    // The slide takes 0.4 s, then the cloud grows from 0.2 to full size in another 0.2 s. The
    // shade is inserted at 0, so it is done after 0.3 s, while the panel still moves.
    _showSequence = Sequence()
                        .Append(MoveAnchoredTo(_content, OnlyX(BuyPanelShownX), SlideTime))
                        .Call([this] { _cloud->GetObject().SetActive(true); })
                        .Append(ScaleTo(_cloud, 1, GrowTime).From(Vec2(SmallCloud)))
                        .Insert(0, FadeTo(_shade, 1, BuyPanelFadeTime))
                        .Ease(Ease::OutCubic)
                        .EndWith(*this);
    AudioManager::SfxPlayer.Play("Gathering_sound_2_01");
}

/// Blurs what lies behind the panel. The interface's camera does not see the city, so the interface holds a picture of
/// it meanwhile.
void UnitInteractionV3PurchasingPanel::ShowBlur() {
    _shade->SetAlpha(0);
    RawImage& city = *_backgroundWorldBlur->Get<RawImage>();
    city.SetAlpha(1);
    // The world's blur comes first, because the interface's blur is to take in the picture of the
    // city.
    _backgroundWorldBlur->SmoothBlurTargetRenderTexture();
    _backgroundUiBlur->SmoothBlurTargetRenderTexture();
    city.SetAlpha(0);
}

void UnitInteractionV3PurchasingPanel::Hide(std::function<void()> callback) {
    constexpr float SlideTime = 0.3f;
    // A second call, such as the one from `CleanUp` right after the window's `Hide`, leaves the
    // running slide alone and drops its own callback.
    if (!std::exchange(_isShown, false)) return;
    UISystem::CurrencyConfirmationTip()->CleanUp();
    _subscription.End();
    _showSequence.Kill();
    _shield->SetActive(true);
    _hideSequence = Sequence()
                        .Append(MoveAnchoredTo(_content, OnlyX(BuyPanelHiddenX), SlideTime))
                        .Join(FadeTo(_shade, 0, BuyPanelFadeTime).Ease(Ease::OutCubic))
                        .Call([this] { PutAway(); })
                        .EndWith(*this);
    // Added after `PutAway`, so that a callback which opens a new request does not have it put
    // away again.
    if (callback) _hideSequence.Call(std::move(callback));
}

// Also called without a slide, from `Initialize`, so it sets the hidden position itself.
void UnitInteractionV3PurchasingPanel::PutAway() {
    _subscription.End();
    ReturnRows();
    _content->SetAnchoredPosition({BuyPanelHiddenX, _content->AnchoredPosition().y});
    SetActive(false);
}

void UnitInteractionV3PurchasingPanel::Describe(Fields<UnitInteractionV3PurchasingPanel>& f) {
    using P = UnitInteractionV3PurchasingPanel;
    f("buyEverything", &P::_buyEverythingElement);
    f("title", &P::_titleTextMesh);
    f("character", &P::_character);
    f("cloud", &P::_cloud);
    f("content", &P::_content);
    f("list", &P::_list);
    f("items", &P::_items);
    f("uiBlur", &P::_backgroundUiBlur);
    f("worldBlur", &P::_backgroundWorldBlur);
    f("shade", &P::_shade);
    f("shield", &P::_shield);
    f.Event("windowCleanUp", &P::_windowCleanUp);
    f.Method("OnCancel", &P::OnCancel);
}
