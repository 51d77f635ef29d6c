/*
 * Checks the journal of stock changes that the server has yet to confirm. An amount enters it with
 * a transaction, is registered when a request goes out and is dropped when the answer comes; Send
 * and DropAllTransactions play the two ends of that exchange. Common amounts and those of each
 * world are kept apart.
 */
#include "economy/fixture.h"

namespace {

TransactionVerificationService& Service() {
    return TransactionVerificationManager::Service();
}
void Send() {
    // Fixes what the request covers; later changes are not part of it and survive the answer.
    Service().RegisterAllCurrentTransactionForDrop();
    TransactionVerificationManager::SetRequestSent(true);
}

}  // namespace

TEST_F(EconomyTest, TheJournalKeepsWhatTheServerHasNotConfirmed) {
    Add(Wood, 10);
    ASSERT_TRUE(Remove(Wood, 10));
    EXPECT_EQ(Journal(), "") << "even";
    Frame();
    // An even amount is removed altogether, not kept as a zero.
    EXPECT_EQ(SaveSystem::ReadText("TransactionVerificationManager_User"),
              R"({"MainTransaction":{},"MainTransactionByWorld":{}})");

    Add(Wood, 10);
    Send();
    Add(Wood, 3);
    Add(Bucks, 1);
    // The journal holds 13 wood, of which 10 were sent, so 3 remain along with the later buck.
    Service().DropAllTransactions();
    EXPECT_EQ(Journal(), "101:3 5:1");
    EXPECT_FALSE(TransactionVerificationManager::IsRequestSent());
    Service().DropAllTransactions();
    EXPECT_EQ(Journal(), "101:3 5:1") << "a late answer confirms nothing more";

    Send();
    Load(GameState::ReloadWithNewSave);
    // Were the sent 3 still remembered, taking them from the new, empty journal would leave -3.
    Service().DropAllTransactions();
    EXPECT_EQ(Journal(), "") << "what was sent of the old save is no debt of the new one";
    StockManager::Transaction().Add({.Materials = {{Wood, 1}}, .IsNeedVerificate = false});
    EXPECT_EQ(Journal(), "");
}

TEST_F(EconomyTest, EachWorldsJournalWaitsForASyncThere) {
    ASSERT_TRUE(Remove(Wood, 30));
    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    Load(GameState::TransitToNewWorld);
    Add(Bucks, 2);
    StockManager::Transaction().Add({.Materials = {{Stone, 4}}, .IsUnlimited = true});
    // The 30 wood taken in Brannock are absent, since the request covers the current world and the
    // common stock. The 12 bucks are the starting 10 plus 2.
    EXPECT_EQ(
        ToJson(Service().GetTransactions()),
        R"({"MainTransaction":{"5":2},"MainTransactionByWorld":{"ReraDed":{"102":4}},"StockMaterials":{"102":4,"5":12}})");
    Send();
    WorldManager::SetCurrentWorldName(WorldName::Brannock);
    // The answer settles ReraDed's amounts although the current world has changed meanwhile, and
    // Brannock's -30 goes on waiting.
    Service().DropAllTransactions();
    EXPECT_EQ(Journal(), "101:-30");
    Frame();
    EXPECT_NE(SaveSystem::ReadText("TransactionVerificationManager_User").find("StockManager_Brannock"),
              std::string::npos);
}

TEST_F(EconomyTest, NothingIsGivenBeforeTheServerCanHearOfIt) {
    TransactionVerificationManager::SetRequestSent(true);
    Frame();
    Create();
    EXPECT_TRUE(TransactionVerificationManager::IsRequestSent()) << "the device remembers";
    // Loading just these two leaves the game midway. A verified gift is turned away then, and the
    // bucks stay at 10.
    for (const ManagerType* type : PartialGame::TypesOf<TransactionVerificationManager, StockManager>())
        game->Load(*type, GameState::LoadingFromStart);
    Add(Bucks, 5);
    EXPECT_EQ(Has(Bucks), 10);
    StockManager::Transaction().Add({.Materials = {{Workers, 5}}, .IsNeedVerificate = false});
    EXPECT_EQ(Has(Workers), 5) << "buildings are counted while the game loads";
}
