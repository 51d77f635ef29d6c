#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Everything that the game server knows of its players, in a file: who they are, by which devices and accounts they
/// are known, and their records by the keys under which the game stores them.
class Players {
public:
    /// A file that is damaged, or from another version, is moved aside, and the server begins without players: each
    /// device brings its city again.
    explicit Players(const std::filesystem::path& file);
    ~Players();

    /// The mayor is the first player and always there.
    static constexpr const char* MayorId = "1";

    /// Answers the new player's id.
    std::string Create(std::int64_t now = 0);
    bool Exists(const std::string& player) const;
    /// Removes a player with all of the player's records.
    void Remove(const std::string& player);

    /// A device leads to the player whose save it has written last, and an account such as "Fb 1234" to one player.
    void Link(const std::string& identity, const std::string& player);
    void Unlink(const std::string& identity, const std::string& player);
    std::optional<std::string> FindByIdentity(const std::string& identity) const;
    std::vector<std::string> IdentitiesOf(const std::string& player) const;

    struct Record {
        std::string Key, Json;
    };
    void Write(const std::string& player, std::string_view key, std::string_view json);
    void Delete(const std::string& player, std::string_view key);
    /// In the order of their keys.
    std::vector<Record> Records(const std::string& player) const;
    /// Empty when there is none.
    std::string Read(const std::string& player, std::string_view key) const;
    /// All who have a save, the newest first.
    std::vector<std::string> WithRecords() const;

    /// From one player to another.
    struct Message {
        std::string Sender, Action, Data, Id{};
    };
    /// It takes the place of one that waits with the same sender and action.
    void AddMessage(const std::string& receiver, const Message& message, std::int64_t now);
    void DropMessages(const std::string& receiver, const std::string& sender);
    void DropMessage(const std::string& id);
    /// The oldest first.
    std::vector<Message> Messages(const std::string& receiver) const;

    /// Whom the player has asked to be his friend, for as long as that may be accepted.
    void SetAsked(const std::string& player, const std::string& friendId, bool isAsked);
    bool HasAsked(const std::string& player, const std::string& friendId) const;

    /// What a player was given and has not told to have.
    struct Gift {
        std::string RecordKey;  // into which it belongs
        int Sid = 0, Count = 0;
        std::string Id{};
    };
    /// Answers the gift's id.
    std::string AddGift(const std::string& player, const Gift& gift, std::int64_t now);
    /// The oldest first.
    std::vector<Gift> Gifts(const std::string& player) const;
    bool HasGift(const std::string& id) const;
    void DropGift(const std::string& id);

    /// In earlier days, when the server itself kept which codes were used.
    bool HasUsedCode(const std::string& player, int codeId) const;

    /// Who holds a copy of the player's save as it stands here: the device, and the mark with which it was given away.
    struct Copy {
        std::string Mark, Device;
    };
    /// Answers the mark, which no other copy has or had.
    std::string AddCopy(const std::string& player, const std::string& device);
    /// A mark that was never given out is of later than the backup to which this server has been taken back: its copy
    /// is newer than all that is here, and counts again. Nothing happens for other marks.
    void RestoreCopy(const std::string& player, const Copy& copy);
    std::vector<Copy> Copies(const std::string& player) const;
    std::optional<std::string> FindByCopy(const Copy& copy) const;
    void RemoveOtherCopies(const std::string& player, const std::string& mark);

    /// Everything until its end is written together or not at all.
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
    /// For a new row. Devices remember ids, also those of files that were lost, so the numbers go on with the time.
    std::string NextNumber(const char* table, std::int64_t now) const;

    class Database;
    std::unique_ptr<Database> _database;
};
