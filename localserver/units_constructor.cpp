#include "localserver/units_constructor.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/assets/data_file.h"
#include "localserver/source_rows.h"
#include "localserver/units_catalogue.h"

using namespace UnitsConstructor;

namespace {

constexpr int BusyUnit = 22;
constexpr const char* AcceptedFile = "units_constructor.json";

/// A file with a list of rows, such as the three in content/models/ that the units constructor writes: its path, the
/// list's name, and the member that names a row.
struct ModelFile {
    const char *File, *List, *Name;

    template <class Row>
    std::vector<Row> Read(const std::filesystem::path& folder) const {
        std::vector<Row> rows;
        FromJson(ParseJson(DataFile::Read(folder / File).value_or("{}")).value(List, Json::array()), rows);
        return rows;
    }
    void Write(const std::filesystem::path& sources, const SourceRows& rows) const {
        if (rows.empty()) return;
        const std::string text = DataFile::Read(sources / File).value_or(fmt::format("{{ \"{}\": [] }}\n", List));
        if (!DataFile::Replace(sources / File, WithRows(text, List, Name, rows)))
            throw RefusedRequest(Refusal::MissingFile, std::string(File) + " cannot be written");
    }
};
constexpr ModelFile OffsetsFile{"models/IsometricOffsetsDataModel.json", "_isometricOffsetsData", "SpriteName"};
constexpr ModelFile CompositionsFile{"models/CompositionDataModel.json", "_dataCollection", "Name"};
constexpr ModelFile MarksFile{"models/AnimationMandatoryDataModel.json", "_animationMandatoryDatas", "Name"};
/// Where the content build has placed the pictures of buildings. The rows of `OffsetsFile` are exceptions.
constexpr ModelFile ComputedFile{"offsets.json", "_isometricOffsetsData", "SpriteName"};

template <class Row>
Json Tree(const Row& row) {
    return ParseJson(ToJson(row));  // written as text first, which keeps floats as short as they are
}

/// Replaces the rows that have the name of a newer one, and appends the other newer rows.
template <class Row>
void Overlay(std::vector<Row>& rows, const std::vector<Row>& newer, std::string Row::*name) {
    for (const Row& row : newer) {
        const auto old = std::ranges::find(rows, row.*name, name);
        if (old == rows.end())
            rows.push_back(row);
        else
            *old = row;
    }
}

/// Rounds a place to thousandths: smaller differences cannot be seen, and short numbers keep the sources readable.
PointXY Rounded(PointXY point) {
    const auto round = [](float value) { return std::round(value * 1000) / 1000 + 0.0f; };  // + 0 turns -0 into 0
    return PointXY(round(point.x), round(point.y));
}

bool IsSamePlace(const IsometricOffsetsDataItem& a, const IsometricOffsetsDataItem& b) {
    return a.Notification == b.Notification && a.Sprite == b.Sprite;
}
/// Returns where a building's picture stands; (0, 0) when `rows` does not list the picture.
IsometricOffsetsDataItem PlaceOf(const std::vector<IsometricOffsetsDataItem>& rows, const std::string& sprite) {
    const auto found = std::ranges::find(rows, sprite, &IsometricOffsetsDataItem::SpriteName);
    return found == rows.end() ? IsometricOffsetsDataItem{sprite} : *found;
}

struct UnitWork {
    std::string New, Sprites, Old, UnitData;
    static void Describe(Fields<UnitWork>& f) {
        f("new", &UnitWork::New);
        f("sprites", &UnitWork::Sprites);
        f("old", &UnitWork::Old);
        f("unitData", &UnitWork::UnitData);
    }
};

std::string Busy(const std::string& message) {
    return ToJson(UnitWorkResponseErrorModel{BusyUnit, Json::array({message}).dump()});
}

/// Refuses a request for a section of the tool that another device holds, since several artists may work at once.
void RefuseOthers(const std::string& holder, const GameRequest& request) {
    if (!holder.empty() && holder != request.uID)
        throw RefusedRequest(Refusal::BusySection, "Another device works on it");
}

}  // namespace

void UnitsConstructorServer::Accepted::Describe(Fields<Accepted>& f) {
    f("Offsets", &Accepted::Offsets);
    f("Compositions", &Accepted::Compositions);
    f("Marks", &Accepted::Marks);
    f("Units", &Accepted::Units);
    f("CompositionsHolder", &Accepted::CompositionsHolder);
    f("MarksHolder", &Accepted::MarksHolder);
}

UnitsConstructorServer::UnitsConstructorServer(Options options) : _options(std::move(options)) {
    using Server = UnitsConstructorServer;
    On("storage/read", &Server::ReadStorage);
    On("composition/read", &Server::ReadCompositions);
    On("composition/write", &Server::WriteComposition);
    On("unit/work", &Server::WorkOnUnit);
    On("markedAnimations/read", &Server::ReadMarks);
    On("markedAnimations/open", &Server::OpenMarks);
    On("markedAnimations/write", &Server::WriteMarks);
    On("admin/getBusy", &Server::GetBusy);
    On("admin/liberate", &Server::Liberate);
    On("saveData/saveJson", &Server::SaveJson);
    const auto file = _options.Data / AcceptedFile;
    try {
        FromJson(DataFile::Read(file).value_or("{}"), _accepted);
    } catch (const JsonError&) {
        std::error_code stays;
        std::filesystem::rename(file, file.string() + ".damaged", stays);  // kept for whoever can mend it
        _accepted = {};
    }
}

void UnitsConstructorServer::On(const std::string& name,
                                std::string (UnitsConstructorServer::*answer)(const GameRequest&)) {
    _handlers[name] = [this, answer](GameServer&, const GameRequest& request) {
        if (_options.Sources.empty())
            throw RefusedRequest(Refusal::MissingFile, "the server was not told where the sources lie");
        return (this->*answer)(request);
    };
}

/// Stores what artists have changed in a file. No change counts as accepted before it is stored.
void UnitsConstructorServer::Keep(Accepted changed) {
    if (!DataFile::Replace(_options.Data / AcceptedFile, ToJson(changed)))
        throw RefusedRequest(Refusal::MissingFile, "the server cannot keep it");
    _accepted = std::move(changed);
}

void UnitsConstructorServer::Hold(const std::string& what, const std::string& device) {
    Accepted changed = _accepted;
    if (what == Compositions)
        changed.CompositionsHolder = device;
    else if (what == Marks)
        changed.MarksHolder = device;
    else
        changed.Units[what] = {device, true};
    Keep(std::move(changed));
}

// ---- compositions

std::vector<CompositionData> UnitsConstructorServer::AllCompositions() const {
    auto all = CompositionsFile.Read<CompositionData>(_options.Sources);
    Overlay(all, _accepted.Compositions, &CompositionData::Name);
    return all;
}

std::string UnitsConstructorServer::ReadStorage(const GameRequest&) {
    return ToJson(ReadUnitsCatalogue(_options.Sources, AllCompositions()));
}

std::string UnitsConstructorServer::ReadCompositions(const GameRequest&) {
    return ToJson(AllCompositions());
}

std::string UnitsConstructorServer::WriteComposition(const GameRequest& request) {
    RefuseOthers(_accepted.CompositionsHolder, request);
    CompositionData composition;
    FromJson(request.data, composition);
    if (composition.Name.empty()) throw RefusedRequest(Refusal::UnreadableJson, "a composition needs a name");
    for (ElementData& element : composition.Elements) element.Coords = Rounded(element.Coords);
    Accepted changed = _accepted;
    changed.CompositionsHolder = request.uID;
    Overlay(changed.Compositions, {composition}, &CompositionData::Name);
    Keep(std::move(changed));
    return "null";
}

// ---- units and where their pictures stand

std::vector<IsometricOffsetsDataItem> UnitsConstructorServer::ComputedOffsets() const {
    return ComputedFile.Read<IsometricOffsetsDataItem>(_options.Built);
}

std::vector<IsometricOffsetsDataItem> UnitsConstructorServer::OffsetsInForce() const {
    auto all = ComputedOffsets();
    Overlay(all, OffsetsFile.Read<IsometricOffsetsDataItem>(_options.Sources), &IsometricOffsetsDataItem::SpriteName);
    Overlay(all, _accepted.Offsets, &IsometricOffsetsDataItem::SpriteName);
    return all;
}

/// Accepts a device's changes to a unit, and frees the unit for other devices.
void UnitsConstructorServer::Leave(Accepted& accepted, const std::string& unit, const std::string& changes,
                                   const std::string& device) const {
    UnitServerData left;
    if (!changes.empty()) FromJson(changes, left);
    const auto inForce = OffsetsInForce();
    for (IsometricOffsetsDataItem& row : left.SpritesOffset) {
        row.Notification = Rounded(row.Notification);
        row.Sprite = Rounded(row.Sprite);
        if (!IsSamePlace(row, PlaceOf(inForce, row.SpriteName)))
            Overlay(accepted.Offsets, {row}, &IsometricOffsetsDataItem::SpriteName);
    }
    accepted.Units[unit] = {device, false};
}

/// Answers "unit/work", with which a device stops editing one unit and takes another.
std::string UnitsConstructorServer::WorkOnUnit(const GameRequest& request) {
    UnitWork work;
    FromJson(request.data, work);
    const std::string& device = request.uID;
    Accepted changed = _accepted;
    const auto holderOf = [&](const std::string& unit) {
        const Holder* holder = changed.Units.Find(unit);
        return holder ? *holder : Holder{device, false};
    };
    const auto answerBusy = [&](const std::string& message) {
        Keep(std::move(changed));
        return Busy(message);
    };
    if (changed.CompositionsHolder == device) changed.CompositionsHolder.clear();

    if (!work.Old.empty()) {
        const Holder taken = holderOf(work.New);
        if (holderOf(work.Old).Device == device)
            Leave(changed, work.Old, work.UnitData, device);
        else if (!taken.IsHeld || taken.Device != device)  // otherwise the request is repeated: its answer was lost
            return answerBusy(
                fmt::format("Another device has taken unit {}: what was changed there is not kept", work.Old));
    }
    if (work.New.empty()) {
        Keep(std::move(changed));
        return "null";
    }
    if (const Holder holder = holderOf(work.New); holder.IsHeld && holder.Device != device)
        return answerBusy(fmt::format("Another device holds unit {}", work.New));
    // A device holds one unit at a time. What it held before the tool was killed is free again.
    for (auto& [unit, holder] : changed.Units)
        if (holder.Device == device) holder.IsHeld = false;
    changed.Units[work.New] = {device, true};
    Keep(std::move(changed));

    std::vector<std::string> sprites;
    FromJson(work.Sprites.empty() ? "[]" : work.Sprites, sprites);
    UnitServerData answer;
    for (const IsometricOffsetsDataItem& row : OffsetsInForce())
        if (std::ranges::count(sprites, row.SpriteName)) answer.SpritesOffset.push_back(row);
    return ToJson(answer);
}

// ---- marks

std::string UnitsConstructorServer::ReadMarks(const GameRequest&) {
    auto all = MarksFile.Read<UConstructorAnimationData>(_options.Sources);
    Overlay(all, _accepted.Marks, &UConstructorAnimationData::Name);
    return ToJson(all);
}

std::string UnitsConstructorServer::OpenMarks(const GameRequest& request) {
    RefuseOthers(_accepted.MarksHolder, request);
    Accepted changed = _accepted;
    changed.MarksHolder = request.uID;
    Keep(std::move(changed));
    return "null";
}

std::string UnitsConstructorServer::WriteMarks(const GameRequest& request) {
    RefuseOthers(_accepted.MarksHolder, request);
    std::vector<UConstructorAnimationData> marks;
    if (!request.data.empty()) FromJson(request.data, marks);
    Accepted changed = _accepted;
    changed.MarksHolder.clear();
    Overlay(changed.Marks, marks, &UConstructorAnimationData::Name);
    Keep(std::move(changed));
    return "null";
}

// ---- what is held

std::string UnitsConstructorServer::GetBusy(const GameRequest&) {
    Json units = Json::array();
    for (const auto& [unit, holder] : _accepted.Units)
        if (holder.IsHeld) units.push_back(std::atoi(unit.c_str()));
    return Json{{"Unit", std::move(units)},
                {"CompositionManagement", !_accepted.CompositionsHolder.empty()},
                {"MarkedAnimations", !_accepted.MarksHolder.empty()}}
        .dump();
}

std::string UnitsConstructorServer::Liberate(const GameRequest& request) {
    const auto refuse = [](const char* why) {
        return Json{{"complete", false}, {"liberated", nullptr}, {"data", why}}.dump();
    };
    LiberationWish wish;
    FromJson(request.data, wish);
    if (_options.Password.empty()) return refuse("The server has no administrator password");
    if (wish.Password != _options.Password) return refuse("Wrong password");
    Accepted changed = _accepted;
    Json liberated = Json::array();
    if (wish.Type == "CompositionManagement") {
        changed.CompositionsHolder.clear();
    } else if (wish.Type == "MarkedAnimations") {
        changed.MarksHolder.clear();
    } else if (Holder* holder = changed.Units.Find(wish.Unit); holder && wish.Type == "Unit") {
        holder->IsHeld = false;
        liberated.push_back(std::atoi(wish.Unit.c_str()));
    } else {
        return refuse("Nobody holds that");
    }
    Keep(std::move(changed));
    return Json{{"complete", true}, {"liberated", std::move(liberated)}, {"data", nullptr}}.dump();
}

// ---- into the sources

std::string UnitsConstructorServer::SaveJson(const GameRequest& request) {
    struct Kinds {
        bool Marked = false, Offsets = false, Compositions = false;
        static void Describe(Fields<Kinds>& f) {
            f("marked", &Kinds::Marked);
            f("offsets", &Kinds::Offsets);
            f("compositions", &Kinds::Compositions);
        }
    } kinds;
    FromJson(request.data, kinds);
    // Writes accepted changes into their file. They then no longer wait on the server, even if the next file fails.
    const auto write = [&](const ModelFile& file, const SourceRows& rows, auto Accepted::*written) {
        file.Write(_options.Sources, rows);
        Accepted changed = _accepted;
        (changed.*written).clear();
        Keep(std::move(changed));
    };
    SourceRows offsets, marks, compositions;
    if (kinds.Offsets) {
        const auto computed = ComputedOffsets();
        for (const IsometricOffsetsDataItem& row : _accepted.Offsets) {
            const bool isComputed = IsSamePlace(row, PlaceOf(computed, row.SpriteName));
            offsets[row.SpriteName] = isComputed ? std::nullopt : std::optional(Tree(row));
        }
        write(OffsetsFile, offsets, &Accepted::Offsets);
    }
    if (kinds.Marked) {
        // Writes no new rows for unmarked animations, which players would load for nothing. Rows already in the file
        // are brought up to date.
        const auto old = MarksFile.Read<UConstructorAnimationData>(_options.Sources);
        for (const UConstructorAnimationData& row : _accepted.Marks)
            if (!row.State.IsUntouched() || std::ranges::count(old, row.Name, &UConstructorAnimationData::Name))
                marks[row.Name] = Tree(row);
        write(MarksFile, marks, &Accepted::Marks);
    }
    if (kinds.Compositions) {
        // Leaves out empty compositions (groups of animations) that are not in the file yet: they stand for stages that
        // a plant lacks.
        const auto old = CompositionsFile.Read<CompositionData>(_options.Sources);
        for (const CompositionData& row : _accepted.Compositions)
            if (!row.Elements.empty() || std::ranges::count(old, row.Name, &CompositionData::Name))
                compositions[row.Name] = Tree(row);
        write(CompositionsFile, compositions, &Accepted::Compositions);
    }
    return "null";
}
