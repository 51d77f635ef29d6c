/*
 * Fills the blocks that describe a building's gains. Each block with optional params first asks
 * ShowIfAny and stops if it returns false, so the params are read only after that test. Blocks
 * with lists return their pooled items before they take new ones, and hand each item its own
 * params. Amounts before and after the upgrade go through ProgressionMaterialItem, both in the
 * income list and in the commercial part of the recipe block.
 */
#include "ui/facilities/building/widgets/gain_panels.h"

#include "engine/core/text/strings.h"
#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/economy/crafting_data_model.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/tips/tip_handler.h"
#include "world/world_manager.h"

void BoostPanel::Describe(Fields<BoostPanel>& f) {
    f("icon", &BoostPanel::_icon);
    f("title", &BoostPanel::_title);
    f("description", &BoostPanel::_description);
}

void BoostPanel::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    // A negative id leaves the tip handler's id as it was, while 0 is written like any other id.
    if (params->SId >= 0) _icon->Get<TipHandler>()->sid = params->SId;
    _title->SetText(params->Title);
    _description->SetText(params->Description);
}

// ---- before and after

void ProgressionMaterialItem::Describe(Fields<ProgressionMaterialItem>& f) {
    f("beforeAmount", &ProgressionMaterialItem::_beforeAmount);
    f("afterAmount", &ProgressionMaterialItem::_afterAmount);
    f("beforeImage", &ProgressionMaterialItem::_beforeImage);
    f("afterImage", &ProgressionMaterialItem::_afterImage);
}

ProgressionMaterialItem::Params ProgressionMaterialItem::Params::Period(int before, int after) {
    constexpr int TimeSid = 5318;
    // The values are positional and must follow the order of the fields in Params: icon, before,
    // after, id, period flag. The time id only finds the icon; the tip gets 0.
    return {IconHelper::LoadIcon(TimeSid), before, after, 0, true};
}

void ProgressionMaterialItem::Initialize(const Params& params) {
    const auto written = [&](int amount, const std::string& wording) {
        // The abbreviated amount replaces "%d" in the wording, so "0-%d" puts it after "0-".
        // Before and after have separate wordings, since only one of them may be a range.
        if (!params.IsPeriod) return Replace(wording, "%d", ObjectExtensions::Abbreviate(amount));
        // Periods ignore the wording. Only 0 becomes a dash; 3600, for example, is passed to
        // CountedWords as seconds.
        return amount != 0 ? CountedWords::Period(amount) : std::string("–");  // a building site pays nothing
    };
    _beforeAmount->SetText(written(params.Before, params.WordingBefore));
    _afterAmount->SetText(written(params.After, params.WordingAfter));
    ImagePointerHelper::TipInitialize(*_beforeImage, params.Sid, params.Icon.Get());
    ImagePointerHelper::TipInitialize(*_afterImage, params.Sid, params.Icon.Get());
}

void ProgressionIncomePanel::Describe(Fields<ProgressionIncomePanel>& f) {
    f("image", &ProgressionIncomePanel::_image);
    f("title", &ProgressionIncomePanel::_title);
    f("items", &ProgressionIncomePanel::_progressionMaterialItems);
}

void ProgressionIncomePanel::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    // Switches the image's parent, so whatever else lies under that parent disappears along with a
    // missing picture.
    _image->GetObject().Parent()->SetActive(bool(params->Image));
    ImagePointerHelper::TipInitialize(*_image, params->SId, params->Image.Get());
    _title->SetText(params->Title);
    // Without this, a second call would add its items to those of the first.
    _progressionMaterialItems.ReturnAll();
    for (const auto& item : params->Items) _progressionMaterialItems.Take(item.Sid).Initialize(item);
}

// ---- recipes

void UnlockItem::Describe(Fields<UnlockItem>& f) {
    f("icon", &UnlockItem::_iconLocked);
}

void UnlockItem::Initialize(const Params& params) {
    // CraftingData must not be null, although the field defaults to it: the output material is
    // read here for every item.
    const bool paysCoins = params.CraftingData->OutMaterialId == WorldManager::WorldData().Constant.Coins;
    // The recipe's tip needs both an id of 0 and an output other than coins. An item with id 0
    // that yields goods uses formulaId; one with id 7 uses 7; one with id 0 that yields coins
    // keeps 0 and is not marked as a recipe.
    const bool hasRecipeTip = params.Sid == 0 && !paysCoins;
    ImagePointerHelper::TipInitialize(*_iconLocked, hasRecipeTip ? params.CraftingData->formulaId : params.Sid,
                                      params.Sprite.Get());
    // Written for false as well as true, because a pooled icon may still carry the flag of the
    // item it showed before. The flag must match the kind of id passed above.
    _iconLocked->Get<TipHandler>()->isReceipeTip = hasRecipeTip;
}

void UnlockPanel::Describe(Fields<UnlockPanel>& f) {
    f("items", &UnlockPanel::_items);
    f("unlockTitle", &UnlockPanel::_unlockTitle);
    f("commercial", &UnlockPanel::_commercial);
    f("commercialProgression", &UnlockPanel::_commercialProgression);
    f("commercialPeriod", &UnlockPanel::_commercialPeriod);
    f("craftProgression", &UnlockPanel::_craftProgression);
    f("profitTitle", &UnlockPanel::_profitTitle);
    f("craftProfit", &UnlockPanel::_craftProfit);
    f("craftProfitIcon", &UnlockPanel::_craftProfitIcon);
}

void UnlockPanel::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    _items.ReturnAll();
    for (const auto& item : params->Items) _items.Take(item.Sid).Initialize(item);
    _unlockTitle->GetObject().SetActive(!params->UnlockHeader.empty());
    _unlockTitle->SetText(params->UnlockHeader);

    // At most one of the two blocks is active. Without IsNeedShowProfit both are off; with it,
    // IsVisibleCommercialProfit chooses between them.
    _commercial->SetActive(params->IsNeedShowProfit && params->IsVisibleCommercialProfit);
    _craftProgression->SetActive(params->IsNeedShowProfit && !params->IsVisibleCommercialProfit);
    // This tests only the commercial flag, so the amounts are filled even when IsNeedShowProfit
    // keeps their block hidden.
    if (params->IsVisibleCommercialProfit) {
        const int coins = WorldManager::WorldData().Constant.Coins;
        // The id of coins serves twice, first for the icon and last for the tip.
        _commercialProgression->Initialize(
            {IconHelper::LoadIcon(coins), params->BeforeProfitCommercial, params->AfterProfitCommercial, coins});
        // Initialize returns nothing, so this return only ends the function after the call and
        // skips the craft fields below.
        return _commercialPeriod->Initialize(
            ProgressionMaterialItem::Params::Period(params->PeriodBefore, params->PeriodAfter));
    }
    _profitTitle->SetText(PointerHelper::LoadLocale("flash:1493974923932"));
    // Written in full, unlike the amounts in ProgressionMaterialItem, which are abbreviated.
    _craftProfit->SetText(std::to_string(params->ProfitCraft));
    _craftProfitIcon->SetSprite(params->ProfitCraftIcon.Get());
}

// ---- a picture

void ZoneSizePanel::Describe(Fields<ZoneSizePanel>& f) {
    f("sizeText", &ZoneSizePanel::_sizeText);
    f("previewIcon", &ZoneSizePanel::_previewIcon);
}

void ZoneSizePanel::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    ImagePointerHelper::TipInitialize(*_previewIcon, params->SId, params->Image.Get());
    _sizeText->SetText(params->SizeText);
}

void ProfitPanel::Describe(Fields<ProfitPanel>& f) {
    f("icon", &ProfitPanel::_icon);
    f("text", &ProfitPanel::_text);
}

void ProfitPanel::Initialize(const std::optional<Params>& params) {
    // Params bring the block back after its CleanUp, which hides it directly.
    if (!ShowIfAny(*this, params)) return;
    ImagePointerHelper::TipInitialize(*_icon, params->Sid, params->Sprite.Get());
    _text->SetText(params->Text);
}
