#pragma once
#include "ui/framework/fields/field_panels.h"

/// The block that shows what a kind of building yields, and its parts. `IncomeService` works out their records; a part
/// without a record is hidden.

/// Shows one yielded material on one line: "5-9".
class SimpleIncomePanel : public Component {
public:
    struct Params {
        Ref<const Sprite> Icon;
        std::string Amount;
        int Sid = 0;
    };
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<SimpleIncomePanel>& f);

private:
    Ref<Image> _icon;
    Ref<Label> _amount;
};

/// Shows what a building yields again and again: "x12" in "5m".
class TimeIncomeItem : public Component {
public:
    struct Params {
        Ref<const Sprite> Icon;
        std::string Time;
        int Sid = 0, Amount = 0;
        bool IsNeedTime = false;  // false: the template's clock and words stay
    };
    void Initialize(const Params& params);
    static void Describe(Fields<TimeIncomeItem>& f);

private:
    Ref<Image> _icon, _timerIcon;
    Ref<Label> _amount, _timerText;
};

class TimeIncomePanel : public Component {
public:
    struct Params {
        std::vector<TimeIncomeItem::Params> Items;
    };
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<TimeIncomePanel>& f);

private:
    std::vector<Ref<TimeIncomeItem>> _timeIncomeItems;
};

class IncomePanel : public Component {
public:
    struct ParamsByDefault {
        IconFieldPanel::ParamsByDefault DefaultIncomeParams, IconsIncomeParams;
    };
    struct Params {
        std::string Title;
        std::optional<TimeIncomePanel::Params> TimeIncomeParams;
        std::optional<SimpleIncomePanel::Params> SimpleIncomeParams;
        std::optional<IconFieldPanel::Params> DefaultIncomeParams, IconsIncomeParams;
    };
    void InitialInitialize(const ParamsByDefault& params);
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<IncomePanel>& f);

private:
    Ref<Label> _title, _simpleIncomeTitle;
    Ref<TimeIncomePanel> _timeIncomePanel;
    Ref<IconFieldPanel> _defaultIncomePanel, _iconsIncomePanel;
    Ref<SimpleIncomePanel> _simpleIncomePanel;
};

/// Shows what a building at its last level makes, and by how much its work is sped up.
class MaxLevelCraftIncome : public Component {
public:
    struct ParamsByDefault {
        IconFieldPanel::ParamsByDefault IconsIncomeParams;
    };
    struct Params {
        std::string Title;
        std::optional<IconFieldPanel::Params> IconsIncomeParams;
        std::string BuildingsSpeedUp;
    };
    void InitialInitialize(const ParamsByDefault& params);
    void Initialize(const std::optional<Params>& params);
    static void Describe(Fields<MaxLevelCraftIncome>& f);

private:
    Ref<Label> _title, _buildingsSpeedUp;
    Ref<IconFieldPanel> _iconsIncomePanel;
};
