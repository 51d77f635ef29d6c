/*
 * Runs the migrations of one app version over stored texts and compares the results letter for
 * letter. Each test lists records as they were and as they must become, and the fixture's store
 * carries them between the two.
 */
#include "save/migrations/migrations.h"

#include "save/fixture.h"

namespace {

class MigrationsTest : public SaveTest {
protected:
    struct Record {
        const char *key, *before, *after;
    };
    // If no migration has this version, the texts stay as they were, and each record that should
    // change fails.
    static void Migrate(std::string_view since, const std::vector<Record>& records) {
        for (const Record& record : records) SaveSystem::WriteText(record.key, record.before);
        for (int times = 0; times < 2; ++times)  // a second time changes nothing
            for (const Migration& migration : Migrations())
                if (migration.AppVersion == since) migration.Convert();
        for (const Record& record : records) EXPECT_EQ(SaveSystem::ReadText(record.key), record.after) << record.key;
    }
};

TEST_F(MigrationsTest, FavouritesBecomeAListAndNewRecordsStay) {
    // This record already has the new form, so it must come out exactly as it went in.
    const char* untouched = R"({"StockMaterials":{"101":3},"FavoriteSids":[101],"NewCustomProfileElements":[700]})";
    // 101 was marked and joins 6 in the list, 5 was not and keeps only its count, and 6 was a
    // plain number already. A record that is no object is left alone.
    Migrate("3.0.0", {{"StockManager_Brannock",
                       R"({"StockMaterials":{"101":{"IsFavourite":true,"Count":3},"5":{"IsFavourite":false,"Count":7},)"
                       R"("6":2},"FavoriteSids":[6],"StockVolumeMaterials":1,"CountAvailableCells":9})",
                       R"({"StockMaterials":{"101":3,"5":7,"6":2},"FavoriteSids":[6,101],"StockVolumeMaterials":1,)"
                       R"("CountAvailableCells":9})"},
                      {"StockManager_User", untouched, untouched},
                      {"StockManager_ReraDed", "[]", "[]"}});
}

TEST_F(MigrationsTest, AvatarsMoveFromEachWorldToThePlayer) {
    // The player's 3650 becomes 1 + 1 + 2 = 4. Each world gets a cell back for each piece it gives
    // away: 4 + 2 = 6 and 5 + 2 = 7. The last record has nothing to give and keeps even its space.
    Migrate("15.0.0",
            {{"StockManager_User",
              R"({"StockMaterials":{"5":1,"3650":1},"FavoriteSids":[5],"NewCustomProfileElements":[]})",
              R"({"StockMaterials":{"5":1,"3650":4,"5695":1},"FavoriteSids":[5],"NewCustomProfileElements":[]})"},
             {"StockManager_Brannock", R"({"StockMaterials":{"3650":1,"3657":4,"5695":1},"CountAvailableCells":4})",
              R"({"StockMaterials":{"3657":4},"StockVolumeMaterials":0,"CountAvailableCells":6})"},
             {"StockManager_ReraDed", R"({"StockMaterials":{"101":3,"3650":2},"CountAvailableCells":5})",
              R"({"StockMaterials":{"101":3},"StockVolumeMaterials":0,"CountAvailableCells":7})"},
             {"StockManager_Riruriviz", R"({"StockMaterials": {"101":3}})", R"({"StockMaterials": {"101":3}})"}});
}

}  // namespace
