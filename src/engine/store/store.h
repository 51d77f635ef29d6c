#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/current.h"

/// Thrown when the store cannot be used: another running game holds it, or its folder cannot be written.
class StoreError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// What an installation of the game remembers: texts and whole numbers by key, in one file. All changes between two
/// calls of `Commit` are written together or not at all, so a killed game loses at most its last frame.
///
/// All records are also in memory. Reading costs nothing and sees what is not written yet; if the file breaks while the
/// game runs, it is written anew from memory.
class Store : public Current<Store> {
public:
    enum class Order { Alphabetical, Insertion };

    /// Opens the file, or throws `StoreError`. A damaged file is moved aside, see `DamagedFile`, and the store begins
    /// empty.
    explicit Store(std::filesystem::path file);
    /// Closes the store. Uncommitted changes are dropped, because they may be half a frame.
    ~Store();

    bool Has(std::string_view key) const { return Find(key); }
    /// The text stored under a key. A stored number is answered as a text, while `GetInt` turns no text into a number.
    std::string GetText(std::string_view key, std::string_view otherwise = {}) const;
    std::int64_t GetInt(std::string_view key, std::int64_t otherwise = 0) const;
    void SetText(std::string_view key, std::string_view value);
    void SetInt(std::string_view key, std::int64_t value);
    void Delete(std::string_view key);
    void DeleteAll();
    std::vector<std::string> Keys(Order order = Order::Alphabetical) const;

    /// Writes the frame's changes. When that fails, `Error` tells why, and the next commit tries them again.
    bool Commit();
    /// Commits, and makes sure that all records outlive a power cut, for when the game pauses or ends.
    bool Flush();

    /// Why the last commit failed; empty when it did not.
    const std::string& Error() const { return _error; }
    /// Where a damaged file has been moved to, for an error report; empty when there was none.
    const std::filesystem::path& DamagedFile() const { return _damagedFile; }

private:
    using Value = std::variant<std::string, std::int64_t>;
    struct Record {
        Value value;
        std::int64_t place;  // grows with every new key
    };
    using Records = std::map<std::string, Record, std::less<>>;
    class Database;

    const Value* Find(std::string_view key) const;
    template <class T>
    void Set(std::string_view key, T value);
    void Open();
    void MoveAside(std::string_view reason);
    void Write();
    bool Try(void (Store::*action)());
    void Checkpoint();

    std::filesystem::path _file, _damagedFile;
    std::unique_ptr<Database> _database;
    Records _records;
    std::int64_t _lastPlace = 0;
    std::map<std::int64_t, const Records::value_type*> _changes;  // by the record's place; null means deleted
    bool _isCleared = false;                                      // true when `DeleteAll` came before the changes
    std::string _error;
};
