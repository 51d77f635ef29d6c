#include "progression/bonuses/gift_payment.h"

#include "economy/events/event_listener.h"
#include "economy/stock/stock_manager.h"
#include "save/save_system.h"

void PayGift(SaveObject& record, std::vector<ScriptableIntInt> gift, const EventData& news) {
    SaveSystem::SetDirty(record);
    StockManager::Transaction().Add(
        {.Materials = std::move(gift), .IsUnlimited = true, .TransactionContext = {{.EventType = news.Event}}});
    EventListener::OnDataUpdate(news);
}
