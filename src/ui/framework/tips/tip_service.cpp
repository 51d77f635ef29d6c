/*
 * Gathers what is known about a sid into the params from which `TipPanelV2` fills itself. Parts of
 * the profile take a path of their own. Other sids start with the title and description from
 * `GetInterfaceParams`, to which `GetParams` adds a count and an income where there are any.
 * Nothing is kept here between calls, so the stock is read anew for each tip.
 */
#include "ui/framework/tips/tip_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/raw_type_constants.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/presentation/custom_profile_data_model.h"
#include "ui/framework/fields/income_service.h"

TipPanelV2::Params TipService::GetParams(int sid) {
    using namespace RawTypeConstants;
    // Has to come first: these sids get a shared title and a preview in place of a count and an
    // income.
    if (isAvatar(sid) || isBanner(sid) || isFrame(sid)) return GetParamsByCustomProfile(sid);
    TipPanelV2::Params params = GetInterfaceParams(sid);
    params.CountPanelParams = GetCountPanelParams(sid);
    if (const IncomeService income(sid); !income.IsEmpty()) params.IncomePanelParams = income.GetParams(true);
    return params;
}

TipPanelV2::Params TipService::GetInterfaceParams(int sid) {
    TipPanelV2::Params params;
    params.Title = PointerHelper::LoadTitle(sid);
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    // Without material data or a description the text stays empty, and the panel then hides its
    // label.
    if (material && !material->Description.empty())
        params.Description = PointerHelper::LoadLocale(material->Description);
    return params;
}

std::optional<CountPanel::Params> TipService::GetCountPanelParams(int sid) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    if (!material) return std::nullopt;
    std::string count = ObjectExtensions::Times(StockManager::Data().Count(sid));
    // With 15 in stock and a volume of 200, a limited material reads "x15/200", and one without a
    // limit just "x15".
    if (material->IsLimitedByStock) count += fmt::format("/{}", StockManager::Data().Volume());
    return CountPanel::Params{count, IconHelper::LoadIcon(sid)};
}

TipPanelV2::Params TipService::GetParamsByCustomProfile(int sid) {
    // Gives an empty name when the list lacks the sid. A sid found only among the frames therefore
    // yields a name for the frame and two empty ones, and the preview hides those two images.
    const auto viewIn = [sid](const std::vector<CustomProfileDataItem>& items) {
        const auto item = std::ranges::find(items, sid, &CustomProfileDataItem::Sid);
        return item == items.end() ? std::string() : item->View;
    };
    TipPanelV2::Params params;
    params.Title = PointerHelper::LoadLocale("flash:1593080294");
    // The values below must follow the field order of `Params`, which is avatar, frame, banner.
    // All three are strings, so the compiler would not notice a swap.
    if (const CustomProfileData* data = PointerHelper::LoadData<CustomProfileDataModel>({}))
        params.CustomProfileTipPreviewParams =
            CustomProfileTipPreview::Params{viewIn(data->avatars), viewIn(data->frames), viewIn(data->banners)};
    return params;
}
