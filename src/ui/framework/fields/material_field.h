#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/framework/fields/material_subscription.h"

class TipHandler;

/// Shows one material with an amount, whose colour tells whether the stock covers it. The templates are in
/// "parts/fields/".
class MaterialFieldBase : public Component {
public:
    /// How the amount of a material looks when the player has enough of it, and when not. Of a text style, only the
    /// colours of the letters and their edge are used.
    struct InitialParams {
        std::optional<TextStyle> Unsatisfied{}, Satisfied{};
        Color SatisfiedColor{}, UnsatisfiedColor{};

        /// Lets a panel's template say how the amounts on the panel look.
        static void Describe(Fields<InitialParams>& f);
    };
    struct Params {
        int Sid = 0, Count = 0;
        std::string Wording{};             // "Lvl %d", where the amount is more than a number
        std::vector<int> Connectedness{};  // other materials whose changes concern this one
    };

    void InitialInitialize(const InitialParams& params) { _initialParams = params; }
    /// Shows a material with its amount. May be called again without `CleanUp`. A sid that is no material is logged,
    /// and leaves the field empty.
    void Initialize(const Params& params);
    void CleanUp();

    /// The shown material's sid; 0 while the field shows nothing.
    int Sid() const { return BaseParams ? BaseParams->Sid : 0; }
    Label* AmountMesh() const { return _amount.Get(); }
    Image* Icon() const { return _icon.Get(); }

    static void Describe(Fields<MaterialFieldBase>& f);

protected:
    virtual void OnCountChanged(int sid) = 0;
    virtual void ContentInitialize() = 0;
    virtual void ContentCleanUp() {}

    bool IsEnough() const;
    void SetAmount(std::string_view text);
    std::string WordingOf(int count) const;
    void SetLook(bool isEnough);
    /// Leads the player to where they get the material, and closes the field's window.
    void Find();

    InitialParams _initialParams;
    std::optional<Params> BaseParams;
    Ref<TipHandler> _tipHandler;

private:
    void ShowIcon(const std::string& preview);

    Ref<Label> _amount;  // a field may lack the amount or the icon
    Ref<Image> _icon;
    MaterialSubscription _subscription;
};

/// A field with a material's icon and amount.
class IconField : public MaterialFieldBase {
public:
    void NotEnoughAnimation();
    static void Describe(Fields<IconField>& f);

protected:
    void OnCountChanged(int sid) override;
    void ContentInitialize() override;
    void ContentCleanUp() override;
    void OnDisable() override { _sequence.Complete(); }

private:
    bool _isNeedCheckForEnough = true;
    Sequence _sequence;
};

/// A material's icon with its amount, outside of any panel: its own template says how it looks.
class IconFieldWithMaterials : public IconField {
public:
    static void Describe(Fields<IconFieldWithMaterials>& f);

protected:
    void ContentCleanUp() override {}
};

/// A field that shows a material's amount without an icon. The amount takes its colour only when the stock first
/// changes.
class CanvasField : public MaterialFieldBase {
protected:
    void OnCountChanged(int sid) override;
    void ContentInitialize() override;
};

namespace CanvasFieldHelper {
/// Makes the data with which fields show these amounts of materials, by sid. The workers' field is also refreshed when
/// the number of temporary workers changes.
std::vector<MaterialFieldBase::Params> GetParams(const OrderedMap<int, int>& amounts);
}  // namespace CanvasFieldHelper

/// A field that shows how much the player has of what something costs: "39 / 40".
class CostField : public MaterialFieldBase {
public:
    void UpdateCost();
    void UpdateTextValue(std::string_view text) { SetAmount(text); }
    void OnFindButtonClick() { Find(); }
    static void Describe(Fields<CostField>& f);

protected:
    void OnCountChanged(int sid) override;
    void ContentInitialize() override { UpdateCost(); }
};

/// A field that shows how much the player has of what an order asks for: "3/5".
class RequireIconField : public MaterialFieldBase {
public:
    struct RequireParams : Params {
        int Require = 0;
    };
    void Initialize(const RequireParams& params);
    void OnFindButtonClick() { Find(); }
    static void Describe(Fields<RequireIconField>& f);

protected:
    void OnCountChanged(int sid) override;
    void ContentInitialize() override;
    void ContentCleanUp() override { _require->SetText(""); }

private:
    Ref<Label> _require;
    int _required = 0;
};
