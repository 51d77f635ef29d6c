#include "ui/framework/windows/purpose.h"

#include "engine/ui/controls/button.h"

Purpose::Terms Purpose::Of(const Object& part) {
    Terms terms;
    for (const Object* object = &part; object; object = object->Parent()) {
        const auto* said = object->Get<Purpose>();
        if (!said) continue;
        terms.What = Add(terms.What, said->_what);
        terms.Price += said->_price;
        terms.IsForRealMoney |= said->_isForRealMoney;
    }
    return terms;
}

std::size_t Purpose::WorkOf(const Object& button, const Terms& terms) {
    const auto* own = button.Get<Button>();
    return own && !own->Work.empty() ? Join(own->Work) : Join(&button, terms.What);
}
