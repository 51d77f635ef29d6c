/*
 * Fills panels of fields with items such as costs and requirements, and plays effects on them.
 * `InitialInitialize` gives the fields their common look and belongs before `Fill`, which passes
 * that look on to the fields it adds. The effects and the text colour go through `ShownFields`, so
 * they reach just the fields in use. `RequirePanel` keeps its own list of fields and adds none.
 */
#include "ui/framework/fields/field_panels.h"

#include "economy/stock/stock_manager.h"
#include "engine/scene/template.h"
#include "ui/framework/effects/tween_helper.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"

void FieldPanel::Describe(Fields<FieldPanel>& f) {
    f("title", &FieldPanel::_title);
    f("fields", &FieldPanel::_iconFields);
    f("more", &FieldPanel::_more);
    f("look", &FieldPanel::_look);
}

void FieldPanel::InitialInitialize(const ParamsByDefault& params) {
    if (_title) _title->SetText(params.Title);
    // Kept in `_look`, since fields that `Fill` creates later need it too.
    if (params.InitialParams) _look = *params.InitialParams;
    for (const auto& field : _iconFields) field->InitialInitialize(_look);
}

void FieldPanel::Fill(const std::vector<MaterialFieldBase::Params>& items) {
    // With 3 fields and 5 items, two fields are created from `_more`; without a template, or if
    // creating fails, the existing fields have to do. None is removed when fewer items come.
    while (!_more.empty() && _iconFields.size() < items.size()) {
        auto* field = Templates::Get().Create<MaterialFieldBase>(_more, &GetObject());
        if (!field) break;
        _iconFields.emplace_back(field)->InitialInitialize(_look);
    }
    FillSlots(_iconFields, items, &MaterialFieldBase::Params::Sid);
}

void FieldPanel::CleanUp() {
    for (const auto& field : _iconFields) field->CleanUp();
}

std::vector<MaterialFieldBase*> FieldPanel::ShownFields() const {
    std::vector<MaterialFieldBase*> shown;
    // A field counts as shown if it is itself active and has a `Sid` other than 0.
    for (const auto& field : _iconFields)
        if (field->GetObject().IsActiveSelf() && field->Sid() != 0) shown.push_back(field.Get());
    return shown;
}

void FieldPanel::NotEnoughAnimation(int iconSid) {
    for (MaterialFieldBase* field : ShownFields()) {
        // The first match alone shakes; for an item that is not shown nothing happens.
        if (field->Sid() != iconSid) continue;
        _notEnoughWorker.Complete();  // else the next shake would take the red icon for its usual look
        _notEnoughWorker = TweenHelper::IconUnavailableSequence(field, *field->Icon());
        return;
    }
}

void FieldPanel::SetTextColor(Color color) {
    for (MaterialFieldBase* field : ShownFields())
        if (Label* amount = field->AmountMesh()) amount->SetColor(color);
}

void IconFieldPanel::Initialize(const std::optional<Params>& params) {
    if (ShowIfAny(*this, params)) Fill(params->Items);
}

void IconFieldPanel::PlayFxReward() {
    for (MaterialFieldBase* field : ShownFields()) UiRewardV2FxSystem::Play(field->Sid(), *field->Icon(), true);
}

void CostFieldPanel::Describe(Fields<CostFieldPanel>& f) {
    f.Base<FieldPanel>();
    f("isNeedRemoveTechno", &CostFieldPanel::_isNeedRemoveTechno);
}

void CostFieldPanel::Initialize(std::optional<Params> params) {
    if (!ShowIfAny(*this, params)) return;
    // Taking `params` by value lets the workers be erased here before the fields are filled.
    if (_isNeedRemoveTechno)
        std::erase_if(params->Items, [](const auto& item) { return item.Sid == StockManager::Workers; });
    Fill(params->Items);
}

void CostFieldPanel::PlayFxReward(UiRewardFxSystem& system) {
    // Collects the icons for a single call, whereas `IconFieldPanel` plays them one by one.
    std::vector<RewardFX::Params> icons;
    for (MaterialFieldBase* field : ShownFields()) icons.push_back({.sid = field->Sid(), .targetIcon = field->Icon()});
    system.Play(std::move(icons));
}

void RequirePanel::Describe(Fields<RequirePanel>& f) {
    f("look", &RequirePanel::_look);
    f("fields", &RequirePanel::_iconsField);
}

void RequirePanel::InitialInitialize() {
    for (const auto& field : _iconsField) field->InitialInitialize(_look);
}

void RequirePanel::Initialize(const Params& params) {
    FillSlots(_iconsField, params.IconsPrams, &MaterialFieldBase::Params::Sid);
}
