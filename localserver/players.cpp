/*
 * Keeps the players in one SQLite file. The methods of Players pass their SQL to Database::Run,
 * which binds the values as text, returns rows as text and turns errors into exceptions. Opening
 * checks the file and its tables; a file that fails the check is renamed, and a new one takes its
 * place. All commands share one connection, so whatever is called during the life of a Change
 * belongs to its transaction. Numbers for players, messages, gifts and copies build on SQLite's
 * own record of the highest number used, which deleting rows does not lower.
 */
#include "localserver/players.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "engine/core/clock.h"

namespace {

// Tells a file that has to be replaced from trouble that may pass, such as a lock or a full disk.
// The constructor of Players answers it by setting the file aside.
class DamagedFile : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

// Takes the first free name, so that files kept earlier are not overwritten: after "damaged-1"
// comes "damaged-2". Throws if the file itself cannot be renamed.
void MoveAside(const std::filesystem::path& file, const char* reason) {
    int number = 1;
    const auto aside = [&] { return file.string() + ".damaged-" + std::to_string(number); };
    while (std::filesystem::exists(aside())) ++number;
    std::filesystem::rename(file, aside());
    // SQLite's companion files must go along, or they would lie beside the new file under its
    // name. They may well not exist, so errors are ignored here.
    std::error_code none;
    for (const char* companion : {"-wal", "-shm"})
        std::filesystem::rename(file.string() + companion, aside() + companion, none);
    std::fprintf(stderr, "%s is damaged (%s) and was kept as %s\n", file.c_str(), reason, aside().c_str());
}

}  // namespace

/// The open SQLite file. Values are only ever bound to the commands, never written into them.
class Players::Database {
public:
    explicit Database(const std::filesystem::path& file) {
        sqlite3* handle = nullptr;
        const int code = sqlite3_open(file.c_str(), &handle);
        // Owned before the check, because SQLite usually gives a handle even when opening fails,
        // and it has to be closed. The exception below is not a DamagedFile, so a file that cannot
        // be opened stays where it is.
        _handle.reset(handle);
        if (code != SQLITE_OK) throw std::runtime_error(file.string() + ": " + sqlite3_errmsg(handle));
        sqlite3_busy_timeout(_handle.get(), 5000);  // another game on this machine may use the same file
        // Comes before the other commands because opening alone does not read the file: one that
        // is no database at all is noticed here. When this throws, the handle is closed before the
        // file gets renamed.
        Mend();
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = OFF");  // a developer's server may lose a moment in a power cut
        for (const auto& [table, columns, definition] : Tables) {
            // Adds tables that an older file lacks and leaves existing ones as they are, even if
            // their definition differs.
            Run(fmt::format("CREATE TABLE IF NOT EXISTS {} ({})", table, definition).c_str());
            // Preparing the command is enough to check the column names, and no row is read. An
            // unknown column gives SQLITE_ERROR, which `Fail` turns into DamagedFile.
            Run(fmt::format("SELECT {} FROM {} LIMIT 0", columns, table).c_str());  // fails in another version's file
        }
    }

    using Row = std::vector<std::string>;
    // Runs a single command to its end, with the values in the order of its question marks.
    // Commands that return nothing give no rows. Since values are bound as text, SQL that computes
    // with one has to cast it, while a comparison with an INTEGER column converts it.
    std::vector<Row> Run(const char* sql, std::initializer_list<std::string_view> values = {}) {
        sqlite3_stmt* statement = nullptr;
        if (sqlite3_prepare_v2(_handle.get(), sql, -1, &statement, nullptr) != SQLITE_OK) Fail();
        int place = 0;
        for (const std::string_view value : values)
            sqlite3_bind_text(statement, ++place, value.data(), int(value.size()), SQLITE_STATIC);
        std::vector<Row> rows;
        int code;
        while ((code = sqlite3_step(statement)) == SQLITE_ROW) {
            Row& row = rows.emplace_back();
            for (int i = 0; i < sqlite3_column_count(statement); ++i) {
                // The text is fetched before its length, as the fetch may convert the value and so
                // change the length. NULL becomes an empty string.
                const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, i));
                row.emplace_back(text ? text : "", std::size_t(sqlite3_column_bytes(statement, i)));
            }
        }
        // Finalized before the check, so that a failed command does not stay open and keep the
        // connection from closing. The connection still holds the error for `Fail`.
        sqlite3_finalize(statement);
        if (code != SQLITE_DONE) Fail();
        return rows;
    }
    // Right only directly after an insert that added a row: one that was ignored leaves the
    // earlier id. Inserts by other connections do not matter.
    std::string LastId() const { return std::to_string(sqlite3_last_insert_rowid(_handle.get())); }

private:
    /// The tables of the file of players. New data gets a table of its own, not a column: an older file would lack the
    /// column, and be set aside as another version's.
    static constexpr struct {
        // Columns holds the names that the constructor checks, and Definition counts only when the
        // table is created. The primary keys matter to the commands below: REPLACE and INSERT OR
        // IGNORE rely on them to recognize a row that is already there.
        const char *Name, *Columns, *Definition;
    } Tables[] = {
        {"players", "id", "id INTEGER PRIMARY KEY AUTOINCREMENT"},
        {"identities", "identity, player", "identity TEXT PRIMARY KEY, player TEXT"},
        {"records", "player, key, json", "player TEXT, key TEXT, json TEXT, PRIMARY KEY (player, key)"},
        {"used_codes", "player, code", "player TEXT, code TEXT, PRIMARY KEY (player, code)"},
        {"copies", "mark, player, device", "mark INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT, device TEXT"},
        {"messages", "number, receiver, sender, action, data",
         "number INTEGER PRIMARY KEY AUTOINCREMENT, receiver TEXT, sender TEXT, action TEXT, data TEXT"},
        {"asked", "player, friend", "player TEXT, friend TEXT, PRIMARY KEY (player, friend)"},
        {"gifts", "number, player, record, sid, count",
         "number INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT, record TEXT, sid INTEGER, count INTEGER"},
    };

    /// Repairs damaged indexes, which can be made anew from their tables. Throws `DamagedFile` for other damage.
    void Mend() {
        // The check stops at the first problem and returns one row, which says "ok" if there is
        // none.
        const auto isWhole = [this] { return Run("PRAGMA integrity_check(1)").at(0).at(0) == "ok"; };
        if (isWhole()) return;
        // Called directly, so that an error here counts as damage whatever its code. The second
        // check finds damage that lies in the tables themselves, which new indexes cannot repair.
        if (sqlite3_exec(_handle.get(), "REINDEX", nullptr, nullptr, nullptr) != SQLITE_OK || !isWhole())
            throw DamagedFile("its pages do not fit together");
        std::fprintf(stderr, "an index of players.sqlite was damaged and has been made anew\n");
    }
    // Reads the error from the connection, so no other command may run between the failure and
    // this call. SQLITE_ERROR counts as damage because a missing column gives it. A lock that
    // outlasts the five seconds gives an ordinary error, and the file stays.
    [[noreturn]] void Fail() const {
        std::string reason = std::string("the game server's players.sqlite: ") + sqlite3_errmsg(_handle.get());
        const int code = sqlite3_errcode(_handle.get());
        if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR) throw DamagedFile(reason);
        if (code == SQLITE_FULL || code == SQLITE_IOERR) reason += ". Is the disk full?";
        throw std::runtime_error(reason);
    }
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _handle{nullptr, sqlite3_close};
};

Players::Players(const std::filesystem::path& file) {
    try {
        _database = std::make_unique<Database>(file);
    } catch (const DamagedFile& damage) {
        MoveAside(file, damage.what());
        // The name is free now, so SQLite creates an empty file. A second failure goes to the
        // caller.
        _database = std::make_unique<Database>(file);
    }
    // Ignored when the file already has the mayor.
    _database->Run("INSERT OR IGNORE INTO players (id) VALUES (?)", {MayorId});
}
Players::~Players() = default;

std::string Players::Create(std::int64_t now) {
    // No id is given twice, not even after a removal. Devices also remember ids from files that were lost or put back
    // to a backup, so the first free id grows by ten each minute. In a test script the time begins at `SteppedStart`,
    // and the ids at 1000000.
    const std::int64_t minutes = std::max<std::int64_t>(0, now - Clock::SteppedStart) / 60;
    // With one argument MAX looks through the rows, with two it takes the larger value. Ten
    // minutes after the start the lowest id is 1000100; if that was given already, the next is
    // 1000101. The cast is needed because SQLite ranks any text above any number, so an uncast
    // value would always win. The union includes the sequence, which remembers removed players.
    _database->Run(
        "INSERT INTO players (id) SELECT MAX(MAX(last) + 1, CAST(? AS INTEGER))"
        " FROM (SELECT id AS last FROM players UNION SELECT seq FROM sqlite_sequence WHERE name = 'players')",
        {std::to_string(1'000'000 + 10 * minutes)});
    return _database->LastId();
}
bool Players::Exists(const std::string& player) const {
    // The id is compared as a number, and text that is not a number matches nobody.
    return !_database->Run("SELECT id FROM players WHERE id = ?", {player}).empty();
}
// Clears every table that names the player, messages and requests in both directions. A new table
// about players needs its line here. The commands are stored together only if the caller holds a
// Change.
void Players::Remove(const std::string& player) {
    _database->Run("DELETE FROM players WHERE id = ?", {player});
    _database->Run("DELETE FROM identities WHERE player = ?", {player});
    _database->Run("DELETE FROM records WHERE player = ?", {player});
    _database->Run("DELETE FROM copies WHERE player = ?", {player});
    _database->Run("DELETE FROM used_codes WHERE player = ?", {player});
    _database->Run("DELETE FROM messages WHERE ? IN (receiver, sender)", {player});
    _database->Run("DELETE FROM asked WHERE ? IN (player, friend)", {player});
    _database->Run("DELETE FROM gifts WHERE player = ?", {player});
}

std::string Players::NextNumber(const char* table, std::int64_t now) const {
    // The sequence has no row before the table's first insert, and COALESCE then supplies 0, since
    // MAX with a NULL would be NULL. At time 1000 the first row gets 1000 and another in the same
    // second 1001. The number is not reserved: it counts as used once the caller has inserted a
    // row with it.
    return _database
        ->Run("SELECT MAX(CAST(? AS INTEGER), 1 + COALESCE((SELECT seq FROM sqlite_sequence WHERE name = ?), 0))",
              {std::to_string(now), table})
        .at(0)
        .at(0);
}

void Players::Link(const std::string& identity, const std::string& player) {
    // The identity is the primary key, so an earlier link to another player is replaced. One
    // player may have several identities.
    _database->Run("REPLACE INTO identities (identity, player) VALUES (?, ?)", {identity, player});
}
void Players::Unlink(const std::string& identity, const std::string& player) {
    // Both must match, so an identity that leads to another player by now keeps its link.
    _database->Run("DELETE FROM identities WHERE identity = ? AND player = ?", {identity, player});
}
std::optional<std::string> Players::FindByIdentity(const std::string& identity) const {
    const auto rows = _database->Run("SELECT player FROM identities WHERE identity = ?", {identity});
    return rows.empty() ? std::nullopt : std::optional(rows[0][0]);
}
std::vector<std::string> Players::IdentitiesOf(const std::string& player) const {
    std::vector<std::string> identities;
    for (auto& row : _database->Run("SELECT identity FROM identities WHERE player = ?", {player}))
        identities.push_back(std::move(row[0]));
    return identities;
}

void Players::Write(const std::string& player, std::string_view key, std::string_view json) {
    _database->Run("REPLACE INTO records (player, key, json) VALUES (?, ?, ?)", {player, key, json});
}
void Players::Delete(const std::string& player, std::string_view key) {
    _database->Run("DELETE FROM records WHERE player = ? AND key = ?", {player, key});
}
std::vector<Players::Record> Players::Records(const std::string& player) const {
    std::vector<Record> records;
    // Keys sort as text, so one that ends in 10 comes before one that ends in 2.
    for (auto& row : _database->Run("SELECT key, json FROM records WHERE player = ? ORDER BY key", {player}))
        records.push_back({std::move(row[0]), std::move(row[1])});
    return records;
}
std::string Players::Read(const std::string& player, std::string_view key) const {
    const auto rows = _database->Run("SELECT json FROM records WHERE player = ? AND key = ?", {player, key});
    return rows.empty() ? "" : rows[0][0];
}
std::vector<std::string> Players::WithRecords() const {
    std::vector<std::string> players;
    // The cast makes the id text like the column `player`, so that the index of the records'
    // primary key can serve the search.
    for (auto& row : _database->Run("SELECT id FROM players WHERE EXISTS"
                                    " (SELECT 1 FROM records WHERE player = CAST(id AS TEXT)) ORDER BY id DESC"))
        players.push_back(std::move(row[0]));
    return players;
}

void Players::AddMessage(const std::string& receiver, const Message& message, std::int64_t now) {
    // Deleted and inserted anew, not updated, so the message gets a new number and moves to the
    // end of the receiver's queue. The Id in `message` is not used.
    _database->Run("DELETE FROM messages WHERE receiver = ? AND sender = ? AND action = ?",
                   {receiver, message.Sender, message.Action});
    _database->Run("INSERT INTO messages (number, receiver, sender, action, data) VALUES (?, ?, ?, ?, ?)",
                   {NextNumber("messages", now), receiver, message.Sender, message.Action, message.Data});
}
void Players::DropMessages(const std::string& receiver, const std::string& sender) {
    _database->Run("DELETE FROM messages WHERE receiver = ? AND sender = ?", {receiver, sender});
}
void Players::DropMessage(const std::string& id) {
    _database->Run("DELETE FROM messages WHERE number = ?", {id});
}
std::vector<Players::Message> Players::Messages(const std::string& receiver) const {
    std::vector<Message> messages;
    // The columns stand in the order of the fields of Message, which are filled by position.
    for (auto& row : _database->Run(
             "SELECT sender, action, data, number FROM messages WHERE receiver = ? ORDER BY number", {receiver}))
        messages.push_back({std::move(row[0]), std::move(row[1]), std::move(row[2]), std::move(row[3])});
    return messages;
}

void Players::SetAsked(const std::string& player, const std::string& friendId, bool isAsked) {
    // Both commands take the same two values in the same order. Asking twice leaves one row, and a
    // request says nothing about the other direction.
    _database->Run(isAsked ? "INSERT OR IGNORE INTO asked (player, friend) VALUES (?, ?)"
                           : "DELETE FROM asked WHERE player = ? AND friend = ?",
                   {player, friendId});
}
bool Players::HasAsked(const std::string& player, const std::string& friendId) const {
    return !_database->Run("SELECT 1 FROM asked WHERE player = ? AND friend = ?", {player, friendId}).empty();
}

std::string Players::AddGift(const std::string& player, const Gift& gift, std::int64_t now) {
    // Fetched before the insert because the caller gets it as the gift's id; an Id already in
    // `gift` is ignored.
    const std::string id = NextNumber("gifts", now);
    _database->Run("INSERT INTO gifts (number, player, record, sid, count) VALUES (?, ?, ?, ?, ?)",
                   {id, player, gift.RecordKey, std::to_string(gift.Sid), std::to_string(gift.Count)});
    return id;
}
std::vector<Players::Gift> Players::Gifts(const std::string& player) const {
    std::vector<Gift> gifts;
    for (auto& row :
         _database->Run("SELECT record, sid, count, number FROM gifts WHERE player = ? ORDER BY number", {player}))
        gifts.push_back({std::move(row[0]), std::stoi(row[1]), std::stoi(row[2]), std::move(row[3])});
    return gifts;
}
bool Players::HasGift(const std::string& id) const {
    return !_database->Run("SELECT 1 FROM gifts WHERE number = ?", {id}).empty();
}
void Players::DropGift(const std::string& id) {
    _database->Run("DELETE FROM gifts WHERE number = ?", {id});
}

std::string Players::AddCopy(const std::string& player, const std::string& device) {
    // SQLite chooses the mark, above all that the table has held, including deleted ones.
    _database->Run("INSERT INTO copies (player, device) VALUES (?, ?)", {player, device});
    return _database->LastId();
}
void Players::RestoreCopy(const std::string& player, const Copy& copy) {
    // Marks number the copies of saves, each one above the highest so far. So a mark that a device has made up must
    // leave numbers above it.
    _database->Run(
        "INSERT OR IGNORE INTO copies (mark, player, device) SELECT CAST(? AS INTEGER), ?, ? WHERE CAST(? AS INTEGER)"
        " BETWEEN (SELECT seq + 1 FROM sqlite_sequence WHERE name = 'copies') AND 1000000000000000",
        {copy.Mark, player, copy.Device, copy.Mark});
}
std::vector<Players::Copy> Players::Copies(const std::string& player) const {
    std::vector<Copy> copies;
    for (auto& row : _database->Run("SELECT mark, device FROM copies WHERE player = ? ORDER BY mark", {player}))
        copies.push_back({std::move(row[0]), std::move(row[1])});
    return copies;
}
std::optional<std::string> Players::FindByCopy(const Copy& copy) const {
    const auto rows =
        _database->Run("SELECT player FROM copies WHERE mark = ? AND device = ?", {copy.Mark, copy.Device});
    return rows.empty() ? std::nullopt : std::optional(rows[0][0]);
}
void Players::RemoveOtherCopies(const std::string& player, const std::string& mark) {
    // If no copy of the player has this mark, all of the player's copies go.
    _database->Run("DELETE FROM copies WHERE player = ? AND mark <> ?", {player, mark});
}

bool Players::HasUsedCode(const std::string& player, int codeId) const {
    const std::string code = std::to_string(codeId);
    // The table is only read here and cleared in `Remove`; no method adds to it.
    return !_database->Run("SELECT 1 FROM used_codes WHERE player = ? AND code = ?", {player, code}).empty();
}

Players::Change::Change(Players& players) : _players(players) {
    // Takes the write lock at once, so that waiting for another program happens here and not
    // halfway through. Changes cannot be nested, since SQLite refuses a second BEGIN on the same
    // connection.
    _players._database->Run("BEGIN IMMEDIATE");
}
// Also runs when an exception leaves the scope, and then undoes what was written. Nothing may be
// thrown from here, as that would end the program.
Players::Change::~Change() {
    if (_isKept) return;
    try {
        _players._database->Run("ROLLBACK");
    } catch (const std::exception&) {  // the file is gone, and the change with it
    }
}
void Players::Change::Keep() {
    _players._database->Run("COMMIT");
    // Set only after COMMIT has worked, so that a failed one is still rolled back by the
    // destructor.
    _isKept = true;
}
