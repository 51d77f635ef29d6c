/*
 * Shows the picture, name and count of one side of an exchange. SetUp stores the new goods at
 * once, but in an animated change the old ones stay visible until the side is half turned.
 * SwapImage draws from the stored goods, so Refresh can call it at any time to bring the count's
 * colour up to date.
 */
#include "ui/facilities/houses/swap_window_item.h"

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "foundation/text/string_color_extension.h"
#include "ui/framework/tips/tip_handler.h"

void SwapWindowItem::SetUp(ScriptableIntInt goods, bool instantly) {
    constexpr float HalfTurn = 0.2f;
    // Brings a running turn to its end first, so that two turns do not scale the side at once.
    _changingAnimation.Complete();
    _goods = goods;
    if (instantly) return SwapImage();
    // The width shrinks to 0 in 0.2 seconds, the content changes while it cannot be seen, and the
    // width grows back in another 0.2.
    _changingAnimation = Sequence()
                             .Append(ScaleTo(this, OnlyX(0), HalfTurn).Ease(Ease::InQuad))
                             .Call([this] { SwapImage(); })
                             .Append(ScaleTo(this, OnlyX(1), HalfTurn).Ease(Ease::OutBack))
                             .EndWith(*this);
}

void SwapWindowItem::SwapImage() {
    const std::string count = ObjectExtensions::Times(_goods.Value);
    const bool isShort = _isNeedCheckLimit && !StockManager::Check().IsEnough(_goods);
    ImagePointerHelper::TipInitialize(*_image, Sid(), IconHelper::LoadIcon(Sid()));
    _title->SetText(PointerHelper::LoadTitle(Sid()));
    _count->SetText(isShort ? StringColorExtension::ToRedPrice(count) : count);
}

void SwapWindowItem::Describe(Fields<SwapWindowItem>& f) {
    f("image", &SwapWindowItem::_image);
    f("title", &SwapWindowItem::_title);
    f("count", &SwapWindowItem::_count);
    f("isNeedCheckLimit", &SwapWindowItem::_isNeedCheckLimit);
}
