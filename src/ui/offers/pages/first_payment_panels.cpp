#include "ui/offers/pages/first_payment_panels.h"

#include <stdexcept>

#include "foundation/lookups/design_data.h"
#include "gamedata/life/personage_data_model.h"
#include "ui/framework/fields/slots.h"
#include "ui/offers/pages/first_payment_items.h"
#include "ui/offers/sale_informer.h"

void FirstPaymentPanelBase::Fill() {
    for (std::size_t i = 0; i < _items.size(); ++i)
        if (ShowIfAny(*_items[i], i < Payment().FirstPaymentItem.size())) _items[i]->Initialize(*OfferState, i);
}

void FirstPaymentPanelBase::Describe(Fields<FirstPaymentPanelBase>& f) {
    f.Base<PopUpPanelBase>();
    f("back", &FirstPaymentPanelBase::_back);
    f("items", &FirstPaymentPanelBase::_items);
}

// ---- blue or gold

Routine PopUpOfferFirstPayment::LoadDependency() {
    _back->SetColor(_colors.at(std::size_t(Payment().ViewType)));
    const auto* personage = PointerHelper::LoadData<PersonageDataModel>(Payment().Personage.Personage);
    if (!personage) throw std::runtime_error(fmt::format("offer {} names no personage", OfferState->OriginData.Id));
    return LoadInto(_personage, personage->FullHeight());
}

void PopUpOfferFirstPayment::Describe(Fields<PopUpOfferFirstPayment>& f) {
    f.Base<FirstPaymentPanelBase>();
    f("colors", &PopUpOfferFirstPayment::_colors);
    f("personage", &PopUpOfferFirstPayment::_personage);
}

// ---- three heaps

void FoodCoinBucksPopupPanel::Fill() {
    const auto currency = FoodCoinBucksSubpanel::CurrencyOf(Payment().FirstPaymentItem.at(0));
    const HeaderSheet& sheet = _headerSheet.at(std::size_t(currency));
    _headImage->SetSprite(sheet.Head);
    _back->SetColor(sheet.Color);
    _saleInformer->InitializeTimer(OfferState->SecondsLeft());
    FirstPaymentPanelBase::Fill();
}

void FoodCoinBucksPopupPanel::HeaderSheet::Describe(Fields<HeaderSheet>& f) {
    f("head", &HeaderSheet::Head);
    f("color", &HeaderSheet::Color);
}

void FoodCoinBucksPopupPanel::Describe(Fields<FoodCoinBucksPopupPanel>& f) {
    f.Base<FirstPaymentPanelBase>();
    f("sheets", &FoodCoinBucksPopupPanel::_headerSheet);
    f("head", &FoodCoinBucksPopupPanel::_headImage);
}
