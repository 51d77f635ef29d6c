/*
 * Shows materials with amounts that follow the stock. The base class looks up the material, stores
 * the record, shows the icon, lets the derived class write its content, and then subscribes to
 * stock changes. Each change passes its sid to the derived OnCountChanged, which picks out the
 * sids that concern it and updates the look or text. Cleaning up empties the labels, ends the
 * subscription and drops the record, after which Sid() is 0.
 */
#include "ui/framework/fields/material_field.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "foundation/text/string_color_extension.h"
#include "progression/search_system.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/effects/tween_helper.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/windows/window.h"
#include "world/world_manager.h"

// ---- all fields

void MaterialFieldBase::InitialParams::Describe(Fields<InitialParams>& f) {
    f("satisfied", &InitialParams::Satisfied);
    f("unsatisfied", &InitialParams::Unsatisfied);
    f("satisfiedColor", &InitialParams::SatisfiedColor);
    f("unsatisfiedColor", &InitialParams::UnsatisfiedColor);
}

void MaterialFieldBase::Describe(Fields<MaterialFieldBase>& f) {
    f("amount", &MaterialFieldBase::_amount);
    f("icon", &MaterialFieldBase::_icon);
}

void MaterialFieldBase::Initialize(const Params& params) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(params.Sid);
    if (!material) {
        Log::Error("a field cannot show {}: there is no such material", params.Sid);
        // A refused record also clears what the field showed before and ends its subscription.
        return CleanUp();
    }
    // The record must be in place before the next steps: ShowIcon reads Sid(), and the derived
    // ContentInitialize methods read the count.
    BaseParams = params;
    if (_icon) ShowIcon(material->Preview);
    ContentInitialize();
    _subscription.Begin(*this, [this](int sid) {
        // Derived handlers read the record without checking it, so a change that arrives while the
        // field is empty stops here.
        if (BaseParams) OnCountChanged(sid);
    });
}

void MaterialFieldBase::CleanUp() {
    SetAmount("");
    if (_icon) _icon->SetSprite(nullptr);
    if (_tipHandler) _tipHandler->sid = 0;
    // The derived part is cleaned up while the record still exists; the record goes last.
    ContentCleanUp();
    _subscription.End();
    BaseParams.reset();
}

void MaterialFieldBase::ShowIcon(const std::string& preview) {
    _icon->SetSprite(PointerHelper::LoadSprite(preview, AtlasPackingTag::IC));
    _icon->TakesPointers = true;
    // GetOrAdd keeps one handler on the icon however often the field is filled. A field without an
    // icon never gets here, so its handler stays null.
    _tipHandler = &_icon->GetObject().GetOrAdd<TipHandler>();
    _tipHandler->sid = Sid();
}

// Needs a record. Its callers run from ContentInitialize, from the guarded stock handler, or after
// their own check.
bool MaterialFieldBase::IsEnough() const {
    return StockManager::Check().IsEnough(BaseParams->Sid, BaseParams->Count);
}

std::string MaterialFieldBase::WordingOf(int count) const {
    const std::string amount = ObjectExtensions::Abbreviate(count);
    // The amount is shortened first and then put in place of "%d": the wording "Lvl %d" with 3
    // gives "Lvl 3".
    return BaseParams->Wording.empty() ? amount : Replace(BaseParams->Wording, "%d", amount);
}

void MaterialFieldBase::SetAmount(std::string_view text) {
    if (_amount) _amount->SetText(text);
}

void MaterialFieldBase::SetLook(bool isEnough) {
    // Both styles must be set; with only one, the label would take a colour and could not change
    // back.
    if (!_amount || !_initialParams.Satisfied || !_initialParams.Unsatisfied) return;
    const TextStyle& look = isEnough ? *_initialParams.Satisfied : *_initialParams.Unsatisfied;
    // Starts from the label's current style, so that everything but the fill and edge stays as the
    // template has it.
    TextStyle style = _amount->Style();
    style.Fill = look.Fill;
    style.Edge = look.Edge;
    _amount->SetStyle(style);
}

void MaterialFieldBase::Find() {
    if (!BaseParams) return;
    SearchSystem::SearchByPurchasing(Sid());
    if (auto* window = GetObject().GetAbove<IWindow>()) window->CleanUp();
}

// ---- an icon with its amount

void IconField::Describe(Fields<IconField>& f) {
    f.Base<MaterialFieldBase>();
    f("isNeedCheckForEnough", &IconField::_isNeedCheckForEnough);
}

void IconField::OnCountChanged(int sid) {
    if (sid == Sid() && _isNeedCheckForEnough) SetLook(IsEnough());
}

void IconField::ContentInitialize() {
    // Reports the field's own sid as if it had changed, so the look is right at once and not only
    // after the next change.
    OnCountChanged(Sid());
    SetAmount(WordingOf(BaseParams->Count));
}

void IconField::ContentCleanUp() {
    if (_tipHandler) _tipHandler->Hide();
}

void IconField::NotEnoughAnimation() {
    // Brings a shake that is still running to its end first, so that two of them do not move the
    // icon at once.
    _sequence.Complete();
    _sequence = TweenHelper::IconUnavailableSequence(this, *Icon());
}

void IconFieldWithMaterials::Describe(Fields<IconFieldWithMaterials>& f) {
    f.Base<IconField>();
    // The look is read into the same member that InitialInitialize writes, so a later call of that
    // method replaces the template's look.
    f("look", &IconFieldWithMaterials::_initialParams);
}

// ---- an amount alone

void CanvasField::OnCountChanged(int sid) {
    // Connected sids only trigger the check; IsEnough still compares the field's own material.
    if (sid == Sid() || std::ranges::count(BaseParams->Connectedness, sid) > 0) SetLook(IsEnough());
}

void CanvasField::ContentInitialize() {
    SetAmount(ObjectExtensions::Abbreviate(BaseParams->Count));
}

std::vector<MaterialFieldBase::Params> CanvasFieldHelper::GetParams(const OrderedMap<int, int>& amounts) {
    std::vector<MaterialFieldBase::Params> records;
    for (const auto& [sid, count] : amounts) {
        records.push_back({sid, count});
        // Links the workers' record to a second sid, whose changes then pass the test in
        // CanvasField::OnCountChanged.
        if (sid == StockManager::Workers) records.back().Connectedness = {WorldManager::WorldData().Constant.Techno};
    }
    return records;
}

// ---- a cost

void CostField::Describe(Fields<CostField>& f) {
    f.Base<MaterialFieldBase>();
    f.Method("OnFindButtonClick", &CostField::OnFindButtonClick);
}

void CostField::OnCountChanged(int sid) {
    if (sid == Sid()) UpdateCost();
}

void CostField::UpdateCost() {
    using namespace StringColorExtension;
    // UpdateCost is public and may be called on an empty field, which has no count to show.
    if (!BaseParams) return;
    const std::string stock = WordingOf(StockManager::Data().Count(Sid()));
    // Only the stock part tells whether it suffices: with 39 in stock and a cost of 40, a red "39"
    // stands before " / " and a white "40".
    std::string have = IsEnough() ? ToGreenPrice(stock) : ToRedPrice(stock);
    // While the tutorial stages the workers, its fixed number replaces the real stock in the text,
    // without the green or red.
    if (Sid() == StockManager::Workers && TutorialManager::AreWorkersStaged())
        have = std::to_string(TutorialManager::StagedWorkers);
    SetAmount(have + " / " + ToWhite(WordingOf(BaseParams->Count)));
}

// ---- a requirement

void RequireIconField::Describe(Fields<RequireIconField>& f) {
    f.Base<MaterialFieldBase>();
    f("require", &RequireIconField::_require);
    f.Method("OnFindButtonClick", &RequireIconField::OnFindButtonClick);
}

void RequireIconField::Initialize(const RequireParams& params) {
    // Must come before the base call, which runs ContentInitialize and so OnCountChanged, where
    // the required number is read. The base keeps only its own part of the record, without
    // Require.
    _required = params.Require;
    MaterialFieldBase::Initialize(params);
}

void RequireIconField::OnCountChanged(int sid) {
    if (sid != Sid()) return;
    const bool isEnough = StockManager::Check().IsEnough(sid, _required);
    // Here the stock is capped at the need: for a need of 5, a stock of 8 gives "5" and a stock of
    // 3 gives "3".
    SetAmount(std::to_string(isEnough ? _required : StockManager::Data().Count(sid)));
    SetLook(isEnough);
    // Unlike SetLook, this works without text styles, but it needs the amount label to exist.
    AmountMesh()->SetColor(isEnough ? _initialParams.SatisfiedColor : _initialParams.UnsatisfiedColor);
    _require->SetText("/" + std::to_string(_required));
}

void RequireIconField::ContentInitialize() {
    OnCountChanged(Sid());
    SetAmount(ObjectExtensions::Abbreviate(StockManager::Data().Count(Sid())));
}
