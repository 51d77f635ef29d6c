#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What the game server knows of its players, in a file: who they are, their devices and accounts, and their records by
/// the keys under which the game stores them.
class Players {
public:
    /// Opens the file of players. A damaged file, or one from another version, is moved aside, and the server begins
    /// without players: each device brings its city again.
    explicit Players(const std::filesystem::path& file);
    ~Players();

    /// The id of the mayor, every player's first friend, who is always on the server.
    static constexpr const char* MayorId = "1";

    /// Returns the new player's id.
    std::string Create(std::int64_t now = 0);
    bool Exists(const std::string& player) const;
    void Remove(const std::string& player);

    /// Makes an identity lead to a player. A device leads to the player whose save it has written last, and an account
    /// such as "Fb 1234" to one player.
    void Link(const std::string& identity, const std::string& player);
    void Unlink(const std::string& identity, const std::string& player);
    std::optional<std::string> FindByIdentity(const std::string& identity) const;
    std::vector<std::string> IdentitiesOf(const std::string& player) const;

    struct Record {
        std::string Key, Json;
    };
    void Write(const std::string& player, std::string_view key, std::string_view json);
    void Delete(const std::string& player, std::string_view key);
    /// Returns the player's records in the order of their keys.
    std::vector<Record> Records(const std::string& player) const;
    /// Returns the player's record as JSON; empty when there is none.
    std::string Read(const std::string& player, std::string_view key) const;
    /// Returns the ids of all players who have a save, the newest first.
    std::vector<std::string> WithRecords() const;

    /// What one player tells another, such as a request to be friends.
    struct Message {
        std::string Sender, Action, Data, Id{};
    };
    /// Keeps a message for the receiver, in place of one from the same sender with the same action.
    void AddMessage(const std::string& receiver, const Message& message, std::int64_t now);
    void DropMessages(const std::string& receiver, const std::string& sender);
    void DropMessage(const std::string& id);
    /// Returns the messages that wait for a player, the oldest first.
    std::vector<Message> Messages(const std::string& receiver) const;

    /// Keeps whether the player has asked somebody to be a friend, for as long as the request may be accepted.
    void SetAsked(const std::string& player, const std::string& friendId, bool isAsked);
    bool HasAsked(const std::string& player, const std::string& friendId) const;

    /// A gift that the server has for a player, kept until the player's save names it as received.
    struct Gift {
        std::string RecordKey;  // the player's record into which the gift belongs
        int Sid = 0, Count = 0;
        std::string Id{};
    };
    /// Returns the new gift's id.
    std::string AddGift(const std::string& player, const Gift& gift, std::int64_t now);
    /// Returns the gifts that wait for the player, the oldest first.
    std::vector<Gift> Gifts(const std::string& player) const;
    bool HasGift(const std::string& id) const;
    void DropGift(const std::string& id);

    /// Whether the player used a promo code in earlier versions, when the server itself kept the list of used codes.
    bool HasUsedCode(const std::string& player, int codeId) const;

    /// A device with an up-to-date copy of the player's save, and the mark that came with the copy.
    struct Copy {
        std::string Mark, Device;
    };
    /// Notes that a device gets a copy of the player's save. Returns the copy's mark, which no other has or had.
    std::string AddCopy(const std::string& player, const std::string& device);
    /// Accepts a device's copy of the save if its mark is higher than any that this server remembers: the server was
    /// then put back to a backup, and the device's copy is newer. Does nothing for other marks.
    void RestoreCopy(const std::string& player, const Copy& copy);
    std::vector<Copy> Copies(const std::string& player) const;
    std::optional<std::string> FindByCopy(const Copy& copy) const;
    void RemoveOtherCopies(const std::string& player, const std::string& mark);

    /// A transaction: what is written during its life is stored together by `Keep`, or not at all.
    class Change {
    public:
        explicit Change(Players& players);
        ~Change();
        void Keep();

    private:
        Players& _players;
        bool _isKept = false;
    };

private:
    /// Returns the number for a new row in a table. Devices remember these numbers even when the server's file was
    /// lost: so that none is given twice, a new number is never below the current time.
    std::string NextNumber(const char* table, std::int64_t now) const;

    class Database;
    std::unique_ptr<Database> _database;
};
