/*
 * Checks that events about an unknown offer or recipe reach the listeners and the log, but not the
 * analytics.
 */
#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/assets/data_file.h"
#include "engine/core/log.h"
#include "support/game_test.h"

namespace {

class StatisticsTest : public GameTest {};

TEST_F(StatisticsTest, WhatNamesSomethingUnknownIsLoggedAndGoesNowhere) {
    // Earlier records are dropped, so the empty array below speaks for these two events alone.
    Play("do analytics Production ; do forget-analytics");
    Log::Get().IsEnabled = true;
    int heard = 0;
    const Subscription later = EventListener::DataUpdate().Subscribe([&](const EventData&) { ++heard; });
    EventListener::OnDataUpdate(OfferEventData(EventType::OfferBuy, 7777, {}, "product"));
    EventListener::OnDataUpdate(RecipeEventData(EventType::SpeedUpCrafting, 81, 392, 8888));
    EventListener::DataUpdate().Unsubscribe(later);

    EXPECT_EQ(heard, 2);
    EXPECT_EQ(Get("analytics"), Json::array());
    Quit();
    // Read after Quit, when the game has finished writing; a missing file counts as empty and
    // fails the checks.
    const std::string log = DataFile::Read(Installation() / "game.log").value_or("");
    EXPECT_NE(log.find("there is no offer 7777"), log.npos);
    EXPECT_NE(log.find("there is no recipe 8888"), log.npos);
}

}  // namespace
