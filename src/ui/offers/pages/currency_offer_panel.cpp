#include "ui/offers/pages/currency_offer_panel.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/ui/label.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "world/world_manager.h"

namespace {

struct CurrencyWording {
    const char *BeforeAmount, *AfterDiscount;
    bool Abbreviates;
};

const CurrencyWording& WordingOf(PopUpPrefabType kind) {
    static constexpr CurrencyWording FromV1[] = {
        {"", "", true}, {"x", "%", true}, {"x", "%", false}, {"x", "%", false}};
    return FromV1[std::clamp(int(kind), 1, 4) - 1];
}

}  // namespace

void CurrencyOfferPanel::Fill() {
    if (_food) _food->SetSprite(IconHelper::LoadIcon(WorldManager::WorldData().Constant.Food));
    ShowAmount(_coinsCount, AdminDataHelper::IsCoin);
    ShowAmount(_foodCount, AdminDataHelper::IsFood);
    ShowAmount(_bucksCount, AdminDataHelper::isBuck);
    Write(_discount, "-" + Offer().Discount + WordingOf(PrefabType).AfterDiscount);
}

/// Writes how much of a currency is for sale, or hides the currency's row when none is.
void CurrencyOfferPanel::ShowAmount(const Ref<Label>& label, bool (*isCurrency)(int)) const {
    if (!label) return;
    const auto reward = std::ranges::find_if(Offer().Rewards, isCurrency, &ScriptableIntInt::Key);
    const bool isForSale = reward != Offer().Rewards.end();
    label->GetObject().Parent()->SetActive(isForSale);
    if (!isForSale) return;
    const CurrencyWording& wording = WordingOf(PrefabType);
    label->SetText(wording.BeforeAmount +
                   (wording.Abbreviates ? ObjectExtensions::Abbreviate(reward->Value) : std::to_string(reward->Value)));
}

std::vector<RewardFX::Params> CurrencyOfferPanel::Goods() {
    std::vector<RewardFX::Params> icons;
    const auto add = [&](int sid, const Ref<Image>& from) {
        if (from && from->GetObject().IsActive())
            icons.push_back(UiRewardV2FxSystem::GetParamsFromIcon(sid, *from, true));
    };
    add(WorldManager::WorldData().Constant.Coins, _coin);
    add(WorldManager::WorldData().Constant.Food, _food);
    add(StockManager::Bucks, _bucks);
    return icons;
}

void CurrencyOfferPanel::Describe(Fields<CurrencyOfferPanel>& f) {
    using P = CurrencyOfferPanel;
    f.Base<PopUpPanelBase>();
    f("coin", &P::_coin);
    f("food", &P::_food);
    f("bucks", &P::_bucks);
    f("coinsCount", &P::_coinsCount);
    f("foodCount", &P::_foodCount);
    f("bucksCount", &P::_bucksCount);
    f("discount", &P::_discount);
}
