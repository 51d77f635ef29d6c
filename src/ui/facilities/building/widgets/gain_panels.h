#pragma once
#include <optional>
#include <string>
#include <vector>

#include "ui/framework/lists/item_pool.h"

/// The blocks that tell what a building's next level brings. A block without params is hidden. A finger on a picture
/// shows a tip about it.

class Image;
class Label;
class Sprite;
struct CraftingDataItem;

/// Tells that the upgrade to the last level makes the building work faster.
class BoostPanel : public Component {
public:
    struct Params {
        int SId = 0;
        std::string Title, Description;
    };
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<BoostPanel>& f);

private:
    Ref<Image> _icon;
    Ref<Label> _title, _description;
};

/// Shows an amount before and after the upgrade.
class ProgressionMaterialItem : public Component {
public:
    struct Params {
        Ref<const Sprite> Icon;
        int Before = 0, After = 0, Sid = 0;
        bool IsPeriod = false;                                  // true when both amounts are seconds
        std::string WordingBefore = "%d", WordingAfter = "%d";  // "0-%d" when there may be nothing

        /// Shows how often a payment comes before and after the upgrade: a higher payment may come less often.
        static Params Period(int before, int after);
    };
    void Initialize(const Params& params);
    static void Describe(Fields<ProgressionMaterialItem>& f);

private:
    Ref<Label> _beforeAmount, _afterAmount;
    Ref<Image> _beforeImage, _afterImage;
};

class ProgressionIncomePanel : public Component {
public:
    struct Params {
        Ref<const Sprite> Image;
        int SId = 0;
        std::string Title;
        std::vector<ProgressionMaterialItem::Params> Items;
    };
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<ProgressionIncomePanel>& f);

private:
    Ref<Image> _image;
    Ref<Label> _title;
    ItemPool<ProgressionMaterialItem> _progressionMaterialItems;
};

/// The icon of a recipe that the next level brings.
class UnlockItem : public Component {
public:
    struct Params {
        Ref<const ::Sprite> Sprite;
        const CraftingDataItem* CraftingData = nullptr;
        int Sid = 0;  // the material whose tip is shown instead of the recipe's
    };
    void Initialize(const Params& params);
    static void Describe(Fields<UnlockItem>& f);

private:
    Ref<Image> _iconLocked;
};

/// Shows the new recipes, and what the first of them yields: goods, or coins before and after the upgrade.
class UnlockPanel : public Component {
public:
    struct Params {
        std::vector<UnlockItem::Params> Items;
        std::string UnlockHeader;
        bool IsNeedShowProfit = false, IsVisibleCommercialProfit = false;
        int BeforeProfitCommercial = 0, AfterProfitCommercial = 0, ProfitCraft = 0;
        int PeriodBefore = 0, PeriodAfter = 0;  // seconds for one commercial profit
        Ref<const Sprite> ProfitCraftIcon;
    };
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<UnlockPanel>& f);

private:
    ItemPool<UnlockItem> _items;
    Ref<Label> _unlockTitle, _craftProfit, _profitTitle;
    Ref<Image> _craftProfitIcon;
    Ref<ProgressionMaterialItem> _commercialProgression, _commercialPeriod;
    Ref<Object> _commercial, _craftProgression;
};

class ZoneSizePanel : public Component {
public:
    struct Params {
        int SId = 0;
        Ref<const Sprite> Image;
        std::string SizeText;
    };
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<ZoneSizePanel>& f);

private:
    Ref<Label> _sizeText;
    Ref<Image> _previewIcon;
};

/// Tells what the building is good for, when there is nothing else to say about its next level.
class ProfitPanel : public Component {
public:
    struct Params {
        Ref<const ::Sprite> Sprite;
        int Sid = 0;
        std::string Text{};
    };
    void Initialize(const std::optional<Params>& params);
    void CleanUp() { GetObject().SetActive(false); }
    static void Describe(Fields<ProfitPanel>& f);

private:
    Ref<Image> _icon;
    Ref<Label> _text;
};
