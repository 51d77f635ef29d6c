/*
 * Fills the two floating tips from a sid or a recipe id and works out where they stand. Each
 * `Initialize` writes the texts, passes optional parts on to smaller panels, and ends with
 * `ShowAt`, while `SetPosition` supplies the placing. The panels are reused from tip to tip, so
 * whatever one tip may have switched on or changed has to be set again for the next. The pictures
 * of the profile come from atlases that are loaded separately beforehand.
 */
#include "ui/framework/tips/tip_panels.h"

#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_color_extension.h"
#include "gamedata/economy/crafting_data_model.h"
#include "server/time/unix_time.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/tips/tip_service.h"

// ---- the parts

void CountPanel::Describe(Fields<CountPanel>& f) {
    f("icon", &CountPanel::_icon);
    f("count", &CountPanel::_count);
}

void CountPanel::Initialize(const std::optional<Params>& params) {
    // `params` is dereferenced below, so this has to return before that when there is no value.
    if (!ShowIfAny(*this, params)) return;
    _icon->SetSprite(params->Sprite.Get());
    _count->SetText(params->Count);
}

void CustomProfileTipPreview::Describe(Fields<CustomProfileTipPreview>& f) {
    f("avatar", &CustomProfileTipPreview::_avatar);
    f("banner", &CustomProfileTipPreview::_banner);
    f("frame", &CustomProfileTipPreview::_frame);
    f("avatars", &CustomProfileTipPreview::_avatarsReference);
    f("banners", &CustomProfileTipPreview::_bannersReference);
    f("frames", &CustomProfileTipPreview::_framesReference);
}

// Loads the atlases one after another and stores each as soon as it has arrived. A tip may be
// shown in the meantime, which is why `Initialize` has to cope with an atlas that is still null.
Routine CustomProfileTipPreview::LoadDependency() {
    const std::string assetKey = "TipPanelV2";  // the pictures under this key are never released
    const Atlas* avatars = co_await AddressableManager::LoadAtlas(&_avatarsReference, assetKey);
    _avatars = avatars;
    const Atlas* banners = co_await AddressableManager::LoadAtlas(&_bannersReference, assetKey);
    _banners = banners;
    const Atlas* frames = co_await AddressableManager::LoadAtlas(&_framesReference, assetKey);
    _frames = frames;
}

void CustomProfileTipPreview::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    // An empty name hides its image, so a tip for a frame doesn't show the avatar or banner of an
    // earlier tip. The atlas is tested because `LoadDependency` may not have stored it yet.
    const auto show = [](Image& image, const Ref<const Atlas>& atlas, const std::string& name) {
        image.GetObject().SetActive(!name.empty());
        if (const Sprite* sprite = atlas ? atlas->Find(name) : nullptr) image.SetSprite(sprite);
    };
    show(*_avatar, _avatars, params->Avatar);
    show(*_banner, _banners, params->Banner);
    show(*_frame, _frames, params->Frame);
}

// ---- the tip of whatever has a sid

void TipPanelV2::Describe(Fields<TipPanelV2>& f) {
    f("title", &TipPanelV2::_title);
    f("description", &TipPanelV2::_description);
    f("count", &TipPanelV2::_countPanel);
    f("income", &TipPanelV2::_incomePanel);
    f("preview", &TipPanelV2::_customProfileTip);
    f("arrowTop", &TipPanelV2::_arrowTop);
    f("arrowLeft", &TipPanelV2::_arrowLeft);
    f("arrowRight", &TipPanelV2::_arrowRight);
}

void TipPanelV2::Initialize(int sid, bool isInterface, RectTransform& source) {
    // `GetInterfaceParams` leaves the three optional parts without a value, so for an icon of the
    // main screen the count, income and preview panels below all receive nothing.
    const Params params = isInterface ? TipService::GetInterfaceParams(sid) : TipService::GetParams(sid);
    _isInterface = isInterface;
    _title->SetText(params.Title);
    _description->SetText(params.Description);
    _description->GetObject().SetActive(!params.Description.empty());
    _countPanel->Initialize(params.CountPanelParams);
    _incomePanel->Initialize(params.IncomePanelParams);
    _customProfileTip->Initialize(params.CustomProfileTipPreviewParams);

    VerticalGroup& group = *Get<VerticalGroup>();
    glm::vec4 padding = group.Padding();
    // Written for both kinds of tip, since they share this panel: otherwise the 15 of a main
    // screen tip would remain for the next ordinary one.
    padding[3] = isInterface ? 15 : 0;
    group.SetPadding(padding);
    // Has to come last: `SetPosition` reads `_isInterface` and the size of the tip, so the flag
    // and the contents must be in place by then.
    ShowAt(source);
}

void TipPanelV2::SetPosition(const Rect& target) {
    _arrowTop->GetObject().SetActive(_isInterface);
    // `PlaceBeside` gets the two side arrows to deal with. In the other case both are switched off
    // here, as an earlier tip may have left one on.
    if (!_isInterface) return PlaceBeside(target, -80, *_arrowLeft, *_arrowRight);
    _arrowLeft->GetObject().SetActive(false);
    _arrowRight->GetObject().SetActive(false);
    const bool isRight = IsRightOfCenter(target);
    // Moves the tip towards the middle of the screen. A target right of the centre with x from 800
    // to 900 gives x = 800 - 185 = 615, and one on the left with x from 100 to 200 gives 200 + 110
    // = 310. With the target's centre at y = 950 and a tip 200 high, y = 950 - 65 - 200 = 685.
    PlaceAt({isRight ? target.Min.x - 185 : target.Max.x + 110, target.Center().y - 65 - Area().Size().y});
    // The arrow goes to the side of the tip that is nearer the target: to the right when the tip
    // was moved left, and the reverse.
    _arrowTop->SetAnchoredPosition({isRight ? 180 : -180, 16});
}

// ---- the tip of a recipe

void TipPanelRecipeV1::Describe(Fields<TipPanelRecipeV1>& f) {
    f("title", &TipPanelRecipeV1::_title);
    f("techno", &TipPanelRecipeV1::_techno);
    f("technoLine", &TipPanelRecipeV1::_technoLine);
    f("time", &TipPanelRecipeV1::_time);
    f("costs", &TipPanelRecipeV1::_costFieldPanel);
    f("arrowLeft", &TipPanelRecipeV1::_leftArrow);
    f("arrowRight", &TipPanelRecipeV1::_rightArrow);
}

void TipPanelRecipeV1::Initialize(int recipeId, RectTransform& source) {
    using namespace StringColorExtension;
    const CraftingDataItem* recipe = PointerHelper::LoadData<CraftingDataModel>(recipeId);
    // `TipHandler` doesn't check recipe ids, so an unknown one is caught here, before a text is
    // changed or the tip is shown.
    if (!recipe) return Log::Error("no tip: there is no recipe {}", recipeId);
    _title->SetText(PointerHelper::LoadLocale(recipe->Title));
    // A crafting time of 0 gets a fixed text instead of a formatted duration.
    _time->SetText(recipe->CraftingTime != 0 ? UnixTime::SecondsToShortDate(recipe->CraftingTime)
                                             : PointerHelper::LoadLocale("flash:1503302761287"));
    CostFieldPanel::Params costs;
    // Hidden first and shown again only if the formula asks for workers, so the line of an earlier
    // recipe doesn't linger.
    _technoLine->GetObject().SetActive(false);
    for (const auto& [sid, count] : recipe->Formula) {
        // Workers are split from the other ingredients. A formula of 5 workers and 3 of some
        // material puts only the material into `costs`, while the separate line reads "5", green
        // if the stock has enough workers and red if not.
        if (sid != StockManager::Workers) {
            costs.Items.push_back({sid, count});
            continue;
        }
        const std::string workers = std::to_string(count);
        _techno->SetText(StockManager::Check().IsEnough(sid, count) ? ToGreenPrice(workers) : ToRedPrice(workers));
        _technoLine->GetObject().SetActive(true);
    }
    _costFieldPanel->Initialize(costs);
    ShowAt(source);
}
