/*
 * Fills the yield block from ready-made records, handing each part its own optional record. An
 * outer panel fills its labels and passes the nested records on, and each nested panel decides by
 * the same test whether it has something to show. Texts such as amounts on the simple line and
 * times arrive finished, while the timed items shorten their numbers here. The looks of the icon
 * panels are set apart from the records, through the InitialInitialize methods.
 */
#include "ui/framework/fields/income_panels.h"

#include "foundation/lookups/constant_lists.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/tips/tip_handler.h"

void SimpleIncomePanel::Describe(Fields<SimpleIncomePanel>& f) {
    f("icon", &SimpleIncomePanel::_icon);
    f("amount", &SimpleIncomePanel::_amount);
}

void SimpleIncomePanel::Initialize(const std::optional<Params>& params) {
    // Without a record ShowIfAny ends the method here, so the optional is not read while empty.
    if (!ShowIfAny(*this, params)) return;
    ImagePointerHelper::TipInitialize(*_icon, params->Sid, params->Icon.Get());
    _amount->SetText(params->Amount);
}

void TimeIncomeItem::Describe(Fields<TimeIncomeItem>& f) {
    f("icon", &TimeIncomeItem::_icon);
    f("amount", &TimeIncomeItem::_amount);
    f("timerIcon", &TimeIncomeItem::_timerIcon);
    f("timerText", &TimeIncomeItem::_timerText);
}

void TimeIncomeItem::Initialize(const Params& params) {
    ImagePointerHelper::TipInitialize(*_icon, params.Sid, params.Icon.Get());
    // The amount arrives as a plain number and gets its prefix here: 12 becomes "x12". The simple
    // panel, by contrast, gets a finished string, since its amount may be a range.
    _amount->SetText("x" + ObjectExtensions::Abbreviate(params.Amount));
    if (!params.IsNeedTime) return;
    _timerIcon->SetSprite(IconHelper::LoadIcon(ListConstant::Stopwatch));
    _timerText->SetText(params.Time);
}

void TimeIncomePanel::Describe(Fields<TimeIncomePanel>& f) {
    f("items", &TimeIncomePanel::_timeIncomeItems);
}

void TimeIncomePanel::Initialize(const std::optional<Params>& params) {
    if (ShowIfAny(*this, params)) FillSlots(_timeIncomeItems, params->Items, &TimeIncomeItem::Params::Sid);
}

void IncomePanel::Describe(Fields<IncomePanel>& f) {
    f("title", &IncomePanel::_title);
    f("simpleTitle", &IncomePanel::_simpleIncomeTitle);
    f("timed", &IncomePanel::_timeIncomePanel);
    f("simple", &IncomePanel::_simpleIncomePanel);
    f("amounts", &IncomePanel::_defaultIncomePanel);
    f("icons", &IncomePanel::_iconsIncomePanel);
}

void IncomePanel::InitialInitialize(const ParamsByDefault& params) {
    // Only the two panels built of material fields take a look; the timed and simple parts have
    // none to set.
    _defaultIncomePanel->InitialInitialize(params.DefaultIncomeParams);
    _iconsIncomePanel->InitialInitialize(params.IconsIncomeParams);
}

void IncomePanel::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    _title->SetText(params->Title);
    _simpleIncomeTitle->SetText(params->Title);
    // Both labels hold the same text, but this one is switched on only when there is no simple
    // record and the title is not empty. With a simple record the other label is left to carry the
    // title.
    _title->GetObject().SetActive(!params->SimpleIncomeParams && !params->Title.empty());
    _timeIncomePanel->Initialize(params->TimeIncomeParams);
    _simpleIncomePanel->Initialize(params->SimpleIncomeParams);
    _defaultIncomePanel->Initialize(params->DefaultIncomeParams);
    _iconsIncomePanel->Initialize(params->IconsIncomeParams);
}

void MaxLevelCraftIncome::Describe(Fields<MaxLevelCraftIncome>& f) {
    f("title", &MaxLevelCraftIncome::_title);
    f("icons", &MaxLevelCraftIncome::_iconsIncomePanel);
    f("buildingsSpeedUp", &MaxLevelCraftIncome::_buildingsSpeedUp);
}

void MaxLevelCraftIncome::InitialInitialize(const ParamsByDefault& params) {
    _iconsIncomePanel->InitialInitialize(params.IconsIncomeParams);
}

void MaxLevelCraftIncome::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    _title->SetText(params->Title);
    _iconsIncomePanel->Initialize(params->IconsIncomeParams);
    _buildingsSpeedUp->SetText(params->BuildingsSpeedUp);
}
