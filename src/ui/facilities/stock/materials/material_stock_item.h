#pragma once
#include <functional>
#include <optional>
#include <string>
#include <tuple>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "gamedata/economy/material_data_model.h"
#include "ui/framework/fields/material_subscription.h"

class MaskedProgressBar;
class TipHandler;
class Toggle;

/// One material in a list of the stock or the port ("parts/stock/material"): how much of its room it fills, and a star
/// that brings it to the top. The row follows the stock from `Initialize` to `CleanUp`.
class MaterialStockItem : public Component {
public:
    enum class StyleType { Blue, Orange };
    struct Params {
        int Sid = 0, Order = 0;
        const Sprite* Icon = nullptr;
        std::string Count{};
        float CountFromCapacity = 0;
        bool IsFavorite = false, IsEmpty = false, IsFree = false;
        MaterialCategory Category = MaterialCategory::Industry;
        std::function<void(bool)> ChangeFavoriteState{};
        std::function<void()> OnClickAction{}, RefreshItemsOrder{};
        MaterialStockItem::StyleType StyleType = MaterialStockItem::StyleType::Blue;

        /// The rank by which lists of materials are sorted.
        auto Rank() const { return std::tuple(!IsFavorite, IsFree, IsEmpty, Order); }
    };

    /// How much of the room for one material this amount fills; all of it when there is no room.
    static float PartOfVolume(int amount);

    void Initialize(Params params);
    /// Shows the amount anew when the stock or its room may have changed.
    void Refresh() { OnValueChanged(Sid()); }
    void CleanUp();
    int Sid() const { return _params.Sid; }
    auto Rank() const { return _params.Rank(); }

    /// Shows the row from now on only if its material is of this category.
    void SetSelectedCategory(MaterialCategory category);
    void SetFadeActive(bool isActive) { _fade->SetActive(isActive); }
    void OverrideCount(std::string_view text) { _count->SetText(text); }
    Object& GetTutorialClickObject() const { return *_clickHandler; }

    void OnToggleChanged();
    void RemoveMaterialButtonAction();

    static void Describe(Fields<MaterialStockItem>& f);

private:
    struct Style {
        StyleType Type = StyleType::Blue;
        Color IconBack, Bar, CountEdge;
        static void Describe(Fields<Style>& f);
    };

    void ApplyStyle(StyleType type);
    void SetFulfillState();
    void OnValueChanged(int sid);

    Ref<Image> _preview, _iconBack, _barFill;
    Ref<Label> _title, _count;
    Ref<MaskedProgressBar> _bar;
    Ref<Toggle> _toggle;
    Ref<Object> _fade, _clickHandler;
    Ref<TipHandler> _tipHandlerIcon, _tipHandlerFade;
    std::vector<Style> _styles;

    Params _params;
    std::optional<MaterialCategory> _selectedCategory;
    MaterialSubscription _subscription;
    Sequence _filling;
};

inline auto Names(MaterialStockItem::StyleType) {
    using enum MaterialStockItem::StyleType;
    return EnumNames<MaterialStockItem::StyleType>{{"Blue", Blue}, {"Orange", Orange}};
}
