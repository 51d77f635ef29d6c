/*
 * Fills the piggy bank from delivered orders and pays it out when bought. Feeding needs a piggy
 * bank that is Current, while a payout takes the active one in any state, as a payment can arrive
 * after the end.
 */
#include "monetisation/offers/piggy_bank_service.h"

#include <algorithm>

#include "foundation/lifecycle/play_state.h"
#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_goods.h"

void PiggyBankService::Initialize() {
    IntervalService::Initialize();
    // The states must exist before this lookup, so the base initializes first.
    if (PiggyBankState* pig = ActivePiggyBank())
        PlayState::OnWorldLoaded().Subscribe(pig, [pig] { pig->CheckAutoComplete(); });
}

PiggyBankState* PiggyBankService::ActivePiggyBank() const {
    // The last state counts as the active one, even when it is Done.
    return _states.empty() ? nullptr : &States().back();
}

PiggyBankState* PiggyBankService::CurrentPiggyBank() const {
    PiggyBankState* pig = ActivePiggyBank();
    return pig && pig->State() == IntervalState::Current ? pig : nullptr;
}

void PiggyBankService::HandleEvent(const EventData& event) {
    IntervalService::HandleEvent(event);
    HandleOrderEvent(event);
}

void PiggyBankService::HandleOrderEvent(const EventData& event) {
    if (event.Event != EventType::DeliverOrder) return;
    if (PiggyBankState* pig = CurrentPiggyBank()) pig->Feed();
}

int PiggyBankService::BucksFor(const PiggyBankState& pig) {
    // A purchase never gives fewer bucks than a piggy bank needs to be for sale: before a late payment arrives, another
    // may have emptied it.
    return std::max(pig.SaveData.BucksInPiggyBank(), pig.OriginData.PiggyBankOfferData.Bucks.Reward.First);
}

void PiggyBankService::AddReward(const std::string& iapProductId, int promisedBucks) {
    PiggyBankState* pig = ActivePiggyBank();
    if (!pig) return;
    // Holding 20, with a minimum of 50 and 80 promised, it pays 80.
    OfferGoods::AddBucks(pig->OriginData, std::max(BucksFor(*pig), promisedBucks));
    // With less inside than promised, another payment may have emptied it already, so bucks
    // collected since stay: the 20 above are kept.
    if (pig->SaveData.BucksInPiggyBank() >= promisedBucks) pig->SaveData.SetBucksInPiggyBank(0);
    pig->SetState();
    OfferManager::PublishPurchase(pig->OriginData.Id, &pig->SaveData, iapProductId);
}
