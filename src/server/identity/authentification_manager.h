#pragma once
#include <string>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

/// The ids by which the game server, the social networks and the messaging service know the player and the device. None
/// of them belongs in a log: see `Redacted`.
class PlayerInfoData : public SaveRecord<PlayerInfoData> {
public:
    /// Makes the record of a player who is new on this device.
    PlayerInfoData();

    std::string ServerId;              // empty until the server gives one
    std::string ActiveUserIdentifier;  // what identified the player before there were server ids
    std::string DeviceProfileId;       // the id of the device that has loaded this record last
    std::vector<std::string> CloudMessagingIds;
    std::string FbProfileId, GsProfileId, GameCenterProfileId;

    void SetId(std::string PlayerInfoData::*id, std::string value) { Change(this->*id, std::move(value)); }
    void AddCloudMessagingId(const std::string& id);

    std::string GetSaveKey() const override { return SaveKeys::User("AuthentificationManager"); }
    static void Describe(Fields<PlayerInfoData>& f);
};

/// The kind of account with which a player signs in.
enum class ShouldSerializeSocial { None, NewGame, Fb, Gs, GameCenter };
inline auto Names(ShouldSerializeSocial) {
    using enum ShouldSerializeSocial;
    return EnumNames<ShouldSerializeSocial>{
        {"None", None}, {"NewGame", NewGame}, {"Fb", Fb}, {"Gs", Gs}, {"GameCenter", GameCenter}};
}

/// Keeps the ids by which servers and social networks know the player.
class AuthentificationManager final : public SingleSavableRepresentative<AuthentificationManager, PlayerInfoData>,
                                      public IManager {
public:
    /// The player's id on the game server; empty until the server has given one.
    static std::string ServerId() { return Get(&PlayerInfoData::ServerId); }
    static std::string ActiveUserIdentifier();
    static const std::string& DeviceSystemId();

    static std::string FbProfileId() { return Get(&PlayerInfoData::FbProfileId); }
    static std::string GsProfileId() { return Get(&PlayerInfoData::GsProfileId); }
    static std::string GameCenterProfileId() { return Get(&PlayerInfoData::GameCenterProfileId); }
    static void SetFbProfileId(std::string id) { Set(&PlayerInfoData::FbProfileId, std::move(id)); }
    static void SetGsProfileId(std::string id) { Set(&PlayerInfoData::GsProfileId, std::move(id)); }
    static void SetGameCenterProfileId(std::string id) { Set(&PlayerInfoData::GameCenterProfileId, std::move(id)); }

    /// Adds an id under which the messaging service reaches one of the player's devices.
    static void SetCloudMessagingId(const std::string& id);

    Routine Load(GameState state) override;

private:
    static std::string Get(std::string PlayerInfoData::*id) { return Instance() ? Instance()->SaveContainer.*id : ""; }
    static void Set(std::string PlayerInfoData::*id, std::string value);
};
