/*
 * Before their load, the clock answers 0, while the stock throws a logic_error that names the
 * manager.
 */
#include <gtest/gtest.h>

#include "economy/stock/stock_manager.h"
#include "server/time/unix_time.h"

TEST(Representative, BeforeItsLoadAManagerAnswersADefaultOrNamesItself) {
    EXPECT_EQ(UnixTime::NowTime(), 0);
    try {
        StockManager::Data();
        FAIL() << "there is no stock";
    } catch (const std::logic_error& e) {
        EXPECT_STREQ(e.what(), "StockManager is used while it is not loaded");
    }
}
