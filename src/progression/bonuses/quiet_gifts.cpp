#include "progression/bonuses/quiet_gifts.h"

#include "engine/store/store.h"
#include "save/save_system.h"

namespace {
constexpr const char *QuietGiftsKey = "QuietGifts_Device", *QuietQuestsKey = "QuietQuests_Device";

void StoreSwitch(const char* key, bool isOn) {
    isOn ? SaveSystem::WriteText(key, "true") : Store::Get().Delete(key);
}
}  // namespace

bool QuietGifts::IsOn() {
    return SaveSystem::Has(QuietGiftsKey);
}

void QuietGifts::Set(bool isOn) {
    StoreSwitch(QuietGiftsKey, isOn);
    SetQuestsQuiet(isOn);
}

bool QuietGifts::AreQuestsQuiet() {
    return SaveSystem::Has(QuietQuestsKey);
}

void QuietGifts::SetQuestsQuiet(bool isOn) {
    StoreSwitch(QuietQuestsKey, isOn);
}
