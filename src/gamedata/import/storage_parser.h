#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "gamedata/scriptable_object_base.h"

/// Picks what belongs to one data model out of the master storage, the designers' table of all buildings, materials and
/// so on. Gets its entries one by one.
class IParser {
public:
    virtual ~IParser() = default;
    /// Takes an entry when it belongs to the parser's model. Throws `JsonError` for an entry that cannot be read.
    virtual void TryAdd(const Json& entry) = 0;
    /// Called when the parser has been offered all entries of the master storage.
    virtual void Completed() = 0;
};

/// Goes once through the master storage for the parsers of all data models.
class CentralizedStorageIterationService {
public:
    std::vector<std::unique_ptr<IParser>> Parsers;

    /// Offers all entries of the master storage to all parsers. Calls `onError` for each entry that a parser could not
    /// read, and goes on.
    void Iterate(const Json& storage,
                 const std::function<void(const std::string& sid, const JsonError&)>& onError) const;
};

/// A rule for the entries of the master storage that go into a list of a data model nearly as they are.
struct StorageRule {
    const char* Model;
    const char* List;
    std::vector<std::string_view> RawTypes;  // the types of the entries; empty: all types
    std::function<void(Json& row)> Adjust = {};
    bool IsSorted = true;  // sorted by sid
    bool IsOnlyEnabled = false;
};
const std::vector<StorageRule>& StorageRules();

class StorageParser final : public IParser {
public:
    /// `model` gets the finished list. `scratch`, another model of the same class, only shows whether a row can be
    /// read.
    StorageParser(const StorageRule& rule, DesignModel& model, std::unique_ptr<DesignModel> scratch);
    ~StorageParser() override;

    void TryAdd(const Json& entry) override;
    void Completed() override;

private:
    static void Fill(DesignModel& model, const char* list, const Json& rows);

    const StorageRule& _rule;
    DesignModel& _model;
    std::unique_ptr<DesignModel> _scratch;
    std::vector<Json> _rows;
};
