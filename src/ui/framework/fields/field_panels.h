#pragma once
#include "ui/framework/fields/material_field.h"

class UiRewardFxSystem;

/// A panel with material fields under a title: rewards, costs, what an order asks for. The fields are the template's
/// fixed "fields"; with "more", the name of a template, as many as needed.
///
///     _costs->InitialInitialize({});                          // once
///     _costs->Initialize({{.Items = {{101, 40}, {3, 250}}}});  // at each showing; no record hides the panel
class FieldPanel : public Component {
public:
    struct ParamsByDefault {
        std::string Title{};
        /// How the panel's amounts look; without a value, as the panel's template says.
        std::optional<MaterialFieldBase::InitialParams> InitialParams{};
    };
    struct Params {
        std::vector<MaterialFieldBase::Params> Items;
    };

    void InitialInitialize(const ParamsByDefault& params);
    void CleanUp();
    /// Shakes the field of this material, when there is one.
    void NotEnoughAnimation(int iconSid);
    void SetTextColor(Color color);

    /// The panel's layout and canvas group, with which a window folds and fades the panel.
    VerticalGroup* VerticalLayoutGroup() const { return Get<VerticalGroup>(); }
    ::CanvasGroup* CanvasGroup() const { return Get<::CanvasGroup>(); }

    static void Describe(Fields<FieldPanel>& f);

protected:
    void OnDisable() override { _notEnoughWorker.Complete(); }
    std::vector<MaterialFieldBase*> ShownFields() const;
    void Fill(const std::vector<MaterialFieldBase::Params>& items);

    std::vector<Ref<MaterialFieldBase>> _iconFields;

private:
    Ref<Label> _title;
    std::string _more;
    MaterialFieldBase::InitialParams _look;
    Sequence _notEnoughWorker;
};

class IconFieldPanel : public FieldPanel {
public:
    void Initialize(const std::optional<Params>& params);
    /// Lets a copy of each reward's icon fly to its counter.
    void PlayFxReward();
};

class CostFieldPanel : public FieldPanel {
public:
    void Initialize(std::optional<Params> params);
    /// Lets a copy of each material's icon fly to its counter, one after the other.
    void PlayFxReward(UiRewardFxSystem& system);
    static void Describe(Fields<CostFieldPanel>& f);

private:
    bool _isNeedRemoveTechno = true;  // true when workers get no slot
};

class RequirePanel : public Component {
public:
    struct Params {
        std::vector<RequireIconField::RequireParams> IconsPrams;
    };
    void InitialInitialize();
    void Initialize(const Params& params);
    static void Describe(Fields<RequirePanel>& f);

private:
    MaterialFieldBase::InitialParams _look;
    std::vector<Ref<RequireIconField>> _iconsField;
};
