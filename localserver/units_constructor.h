#pragma once
#include <filesystem>
#include <string>

#include "gamedata/presentation/units_constructor_records.h"
#include "localserver/game_server.h"

/// The server of the units constructor, the tool in which artists put buildings together. It answers from the project's
/// sources and the changes accepted since, which it writes into the sources when the tool asks for it. A device holds
/// the unit and the sections that it works on, so that no two artists overwrite each other.
class UnitsConstructorServer {
public:
    struct Options {
        std::filesystem::path Sources;  // content/ or a copy; without it every request is refused
        std::filesystem::path Built;    // the folder that build_content has made of the sources
        std::filesystem::path Data;     // the folder for accepted changes, and for who holds what
        std::string Password;           // for freeing what another device holds; empty: nobody may
    };
    explicit UnitsConstructorServer(Options options);

    std::string Answer(GameServer& server, const GameRequest& request) { return server.Answer(request, _handlers); }

    static constexpr const char *Compositions = "compositions", *Marks = "marks";
    /// For test scripts: lets a device hold `Compositions`, `Marks` or a unit (by its sid) against changes by others.
    void Hold(const std::string& what, const std::string& device);

private:
    struct Holder {
        std::string Device;
        /// True while the device holds the unit, which no other can change then. Otherwise the device was the last to
        /// hold it, and the only one that may send its changes again, in case they were lost.
        bool IsHeld = false;
        static void Describe(Fields<Holder>& f) {
            f("Device", &Holder::Device);
            f("IsHeld", &Holder::IsHeld);
        }
    };
    /// The changes accepted but not yet written into the sources, and which device may change what.
    struct Accepted {
        std::vector<IsometricOffsetsDataItem> Offsets;
        std::vector<CompositionData> Compositions;
        std::vector<UnitsConstructor::UConstructorAnimationData> Marks;
        OrderedMap<std::string, Holder> Units;  // by sid
        std::string CompositionsHolder, MarksHolder;
        static void Describe(Fields<Accepted>& f);
    };

    void On(const std::string& name, std::string (UnitsConstructorServer::*answer)(const GameRequest&));
    void Keep(Accepted changed);
    void Leave(Accepted& accepted, const std::string& unit, const std::string& changes,
               const std::string& device) const;

    std::string ReadStorage(const GameRequest& request);
    std::string ReadCompositions(const GameRequest& request);
    std::string WriteComposition(const GameRequest& request);
    std::string WorkOnUnit(const GameRequest& request);
    std::string ReadMarks(const GameRequest& request);
    std::string OpenMarks(const GameRequest& request);
    std::string WriteMarks(const GameRequest& request);
    std::string GetBusy(const GameRequest& request);
    std::string Liberate(const GameRequest& request);
    std::string SaveJson(const GameRequest& request);

    std::vector<CompositionData> AllCompositions() const;
    std::vector<IsometricOffsetsDataItem> ComputedOffsets() const;
    std::vector<IsometricOffsetsDataItem> OffsetsInForce() const;

    const Options _options;
    Accepted _accepted;
    GameServer::Handlers _handlers;
};
