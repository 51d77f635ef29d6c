#include "progression/bonuses/quiet_gifts.h"

#include "engine/store/store.h"
#include "save/save_system.h"

namespace {
constexpr const char* QuietGiftsKey = "QuietGifts_Device";
}

bool QuietGifts::IsOn() {
    return SaveSystem::Has(QuietGiftsKey);
}

void QuietGifts::Set(bool isOn) {
    isOn ? SaveSystem::WriteText(QuietGiftsKey, "true") : Store::Get().Delete(QuietGiftsKey);
}
