#include "ui/framework/windows/purpose.h"

Purpose::Terms Purpose::Of(const Object& part) {
    return Of(part, part.Parent() ? Of(*part.Parent()) : Terms());
}

Purpose::Terms Purpose::Of(const Object& part, Terms parents) {
    if (const auto* own = part.Get<Purpose>()) {
        parents.What = Add(parents.What, own->_what);
        parents.Price += own->_price;
        parents.IsForRealMoney |= own->_isForRealMoney;
    }
    return parents;
}

std::size_t Purpose::WorkOf(const Object& button, const Terms& terms) {
    const auto* own = button.Get<Purpose>();
    return own && !own->_work.empty() ? Join(own->_work) : Join(&button, terms.What);
}

void Purpose::Describe(Fields<Purpose>& f) {
    f("work", &Purpose::_work);
}
