/*
 * Keeps all records in memory and writes only their changes to an SQLite file. Setters update the
 * map and note the touched places in `_changes`; `Commit` writes these in one transaction and
 * forgets them only once it has succeeded, so a failed write is tried again. `Try` runs the
 * writing steps, turns their failures into `_error`, and replaces a damaged file from memory.
 * `SqlError` does not leave the store: the constructor turns it into `StoreError`, and later calls
 * return false.
 */
#include "engine/store/store.h"

#include <sqlite3.h>

#include <algorithm>

#include "engine/core/log.h"

namespace {
struct SqlError : std::runtime_error {
    // Keeps the primary code, which is the low byte of an extended one: 517, a special case of
    // `SQLITE_BUSY`, becomes 5.
    SqlError(int c, const char* text) : std::runtime_error(text), code(c & 0xff) {}
    /// True when the store's file is damaged, or of another kind.
    bool IsDamage() const { return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR; }
    bool IsBusy() const { return code == SQLITE_BUSY || code == SQLITE_LOCKED; }
    int code;
};
}  // namespace

/// The store's open file and its prepared statements.
class Store::Database {
public:
    explicit Database(const std::filesystem::path& file) {
        const int code = sqlite3_open_v2(file.c_str(), &_handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
        try {
            Check(code);
            // Locks the file while it is open: a second game would overwrite what the first one remembers.
            Run("PRAGMA locking_mode = EXCLUSIVE");
            Run("PRAGMA journal_mode = WAL");
            // Does not force the write-ahead log to the disk every frame: a power cut may lose the last frames, but
            // never a part of a frame.
            Run("PRAGMA synchronous = NORMAL");
            // Takes the write lock even if the table exists and nothing is written, so a second
            // game fails while opening and not at its first commit.
            Run("BEGIN IMMEDIATE");
            // `value` has no type on purpose: SQLite then converts nothing, and the text "12" does
            // not come back as a number.
            Run("CREATE TABLE IF NOT EXISTS records (place INTEGER PRIMARY KEY, key TEXT NOT NULL, value)");
            Run("COMMIT");
            // Needs the table to exist. A `records` table with other columns fails here with
            // `SQLITE_ERROR`, which counts as damage.
            _put = Prepare("REPLACE INTO records (place, key, value) VALUES (?, ?, ?)");
            _delete = Prepare("DELETE FROM records WHERE place = ?");
        } catch (...) {
            // The destructor does not run for a constructor that throws, and SQLite usually gives
            // a handle to close even when opening failed.
            Close();
            throw;
        }
    }
    ~Database() { Close(); }

    void Run(const char* sql) { Check(sqlite3_exec(_handle, sql, nullptr, nullptr, nullptr)); }

    // Binds the texts without copying them, so `key` and `value` must stay alive until `Step` has
    // run.
    void Put(std::int64_t place, std::string_view key, const Value& value) {
        sqlite3_bind_int64(_put, 1, place);
        BindText(2, key);
        if (const auto* text = std::get_if<std::string>(&value))
            BindText(3, *text);
        else
            sqlite3_bind_int64(_put, 3, std::get<std::int64_t>(value));
        Step(_put);
    }
    void Delete(std::int64_t place) {
        sqlite3_bind_int64(_delete, 1, place);
        Step(_delete);
    }
    template <class Action>
    void ForEach(Action action) {
        sqlite3_stmt* rows = Prepare("SELECT place, key, value FROM records ORDER BY place");
        int code;
        while ((code = sqlite3_step(rows)) == SQLITE_ROW) {
            Value value = sqlite3_column_int64(rows, 2);
            if (sqlite3_column_type(rows, 2) != SQLITE_INTEGER) value = Text(rows, 2);
            action(sqlite3_column_int64(rows, 0), Text(rows, 1), std::move(value));
        }
        sqlite3_finalize(rows);
        Check(code);
    }
    void RollBack() {
        // SQLite rolls back by itself after some errors; there is then no transaction left to end.
        if (!sqlite3_get_autocommit(_handle)) sqlite3_exec(_handle, "ROLLBACK", nullptr, nullptr, nullptr);
    }

private:
    void Check(int code) const {
        if (code != SQLITE_OK && code != SQLITE_DONE) throw SqlError(code, sqlite3_errmsg(_handle));
    }
    sqlite3_stmt* Prepare(const char* sql) {
        sqlite3_stmt* statement = nullptr;
        Check(sqlite3_prepare_v2(_handle, sql, -1, &statement, nullptr));
        return statement;
    }
    void Step(sqlite3_stmt* statement) {
        const int code = sqlite3_step(statement);
        // Resets after a failure too, as a statement takes no new values before that.
        sqlite3_reset(statement);
        Check(code);
    }
    // Stores an empty text as "": an empty `string_view` may hold a null pointer, which the database would take for no
    // value.
    void BindText(int at, std::string_view text) {
        sqlite3_bind_text64(_put, at, text.empty() ? "" : text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
    }
    static std::string Text(sqlite3_stmt* row, int column) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
        // Takes the length from SQLite, so that a text with a zero byte inside is not cut short. A
        // null becomes an empty text.
        return text ? std::string(text, std::size_t(sqlite3_column_bytes(row, column))) : std::string();
    }
    void Close() {
        // Statements go first, because `sqlite3_close` refuses a handle that still has some. Null
        // pointers are ignored, so a half-built object can be closed too.
        sqlite3_finalize(_put);
        sqlite3_finalize(_delete);
        sqlite3_close(_handle);
    }

    sqlite3* _handle = nullptr;
    sqlite3_stmt *_put = nullptr, *_delete = nullptr;
};

Store::Store(std::filesystem::path file) : _file(std::move(file)) {
    try {
        std::error_code ignored;  // opening the file tells better what is wrong
        std::filesystem::create_directories(_file.parent_path(), ignored);
        try {
            Open();
        } catch (const SqlError& error) {
            // Other errors go on to the outer handler, as does a second failure after the file was
            // moved.
            if (!error.IsDamage()) throw;
            MoveAside(error.what());
            Open();
        }
    } catch (const SqlError& error) {
        throw StoreError(error.IsBusy() ? fmt::format("{} is in use by another running game", _file.string())
                                        : fmt::format("{} cannot be used: {}. Make sure that the game may write there,"
                                                      " and that there is room.",
                                                      _file.string(), error.what()));
    }
}

// Stands here because `Database` must be a complete type where its `unique_ptr` is destroyed.
Store::~Store() = default;

void Store::Open() {
    // A first attempt may have read some records before it met the damage.
    _records.clear();
    _lastPlace = 0;
    _database = std::make_unique<Database>(_file);
    _database->ForEach([this](std::int64_t place, std::string key, Value value) {
        _records.insert_or_assign(std::move(key), Record{std::move(value), place});
        // The rows come in rising order, so the last one leaves the highest place.
        _lastPlace = place;
    });
}

void Store::MoveAside(std::string_view reason) {
    // Closes the file before it is renamed.
    _database.reset();
    int number = 1;
    do {
        _damagedFile = _file;
        _damagedFile += fmt::format(".damaged-{}", number++);
    } while (std::filesystem::exists(_damagedFile));
    std::error_code error, noLog;
    std::filesystem::rename(_file, _damagedFile, error);
    if (error) throw StoreError(fmt::format("{} is damaged and cannot be moved: {}", _file.string(), error.message()));
    // Keeps the write-ahead log beside the damaged file: with it, someone may still get the last frames back.
    std::filesystem::rename(_file.string() + "-wal", _damagedFile.string() + "-wal", noLog);
    Log::Error("store: {} is damaged ({}) and was kept as {}", _file.string(), reason, _damagedFile.string());
}

// ---- records

const Store::Value* Store::Find(std::string_view key) const {
    const auto found = _records.find(key);
    return found == _records.end() ? nullptr : &found->second.value;
}

std::string Store::GetText(std::string_view key, std::string_view otherwise) const {
    const Value* value = Find(key);
    if (!value) return std::string(otherwise);
    if (const auto* text = std::get_if<std::string>(value)) return *text;
    return std::to_string(std::get<std::int64_t>(*value));
}

std::int64_t Store::GetInt(std::string_view key, std::int64_t otherwise) const {
    const Value* value = Find(key);
    const auto* number = value ? std::get_if<std::int64_t>(value) : nullptr;
    return number ? *number : otherwise;
}

template <class T>
void Store::Set(std::string_view key, T value) {
    auto record = _records.find(key);
    if (record == _records.end()) {
        // Places are not used twice, even after `DeleteAll`, so a place in `_changes` means one
        // record only. The value is filled in below.
        record = _records.emplace(key, Record{Value(), ++_lastPlace}).first;
    } else if (const auto* old = std::get_if<std::conditional_t<std::is_same_v<T, std::int64_t>, T, std::string>>(
                   &record->second.value);
               old && *old == value) {
        return;  // many records are set again for safety and have not changed
    }
    if constexpr (std::is_same_v<T, std::int64_t>)
        record->second.value = value;
    else
        record->second.value.template emplace<std::string>(value);
    // The pointer stays good because a `std::map` does not move its elements. Setting a key
    // several times in a frame leaves one entry, and the last value is written.
    _changes[record->second.place] = &*record;
}
void Store::SetText(std::string_view key, std::string_view value) {
    Set(key, value);
}
void Store::SetInt(std::string_view key, std::int64_t value) {
    Set(key, value);
}

void Store::Delete(std::string_view key) {
    const auto record = _records.find(key);
    if (record == _records.end()) return;
    // Replaces a pointer that would dangle after the erase. If the key is set again it gets a new,
    // higher place, so the old row's deletion and the new row do not collide.
    _changes[record->second.place] = nullptr;
    _records.erase(record);
}

void Store::DeleteAll() {
    _records.clear();
    // These point into the records just cleared. Changes made from now on are written after the
    // table has been emptied.
    _changes.clear();
    _isCleared = true;
}

std::vector<std::string> Store::Keys(Order order) const {
    std::vector<const Records::value_type*> records;
    for (const auto& record : _records) records.push_back(&record);
    // An overwritten key keeps its place: after setting b, a and b again, the order is b, a.
    if (order == Order::Insertion)
        std::ranges::sort(records, {}, [](const auto* record) { return record->second.place; });
    std::vector<std::string> keys;
    for (const auto* record : records) keys.push_back(record->first);
    return keys;
}

// ---- the file

void Store::Write() {
    _database->Run("BEGIN IMMEDIATE");
    if (_isCleared) _database->Run("DELETE FROM records");
    for (const auto& [place, record] : _changes) {
        if (record)
            _database->Put(place, record->first, record->second.value);
        else
            _database->Delete(place);
    }
    _database->Run("COMMIT");
    // Reached only after a successful `COMMIT`; an exception before it leaves the changes for the
    // next attempt.
    _changes.clear();
    _isCleared = false;
}

void Store::Checkpoint() {
    _database->Run("PRAGMA wal_checkpoint(TRUNCATE)");
}

bool Store::Try(void (Store::*action)()) {
    std::string error;
    try {
        try {
            // An earlier attempt may have closed the damaged file without getting a new one open.
            if (!_database) _database = std::make_unique<Database>(_file);
            (this->*action)();
        } catch (const SqlError& damage) {
            if (!damage.IsDamage()) throw;
            // Replaces the damaged file with a new one, written from the records in memory.
            MoveAside(damage.what());
            // The new file is empty, so every record counts as changed. Deletions still noted find
            // no row and do no harm.
            for (const auto& record : _records) _changes[record.second.place] = &record;
            _database = std::make_unique<Database>(_file);
            Write();
        }
    } catch (const std::runtime_error& failure) {
        error = failure.what();
        // Without this, the next `BEGIN` would fail inside the transaction left open.
        if (_database) _database->RollBack();
    }
    // Logs an error once, not every frame while it lasts.
    if (!error.empty() && error != _error) Log::Error("store: {} cannot be written: {}", _file.string(), error);
    _error = std::move(error);
    return _error.empty();
}

bool Store::Commit() {
    if (_changes.empty() && !_isCleared) return true;
    return Try(&Store::Write);
}

bool Store::Flush() {
    // The checkpoint moves the write-ahead log into the main file and syncs it, which a commit
    // alone does not do here. It is skipped when the commit fails.
    return Commit() && Try(&Store::Checkpoint);
}
