/*
 * Checks the content that people edit and returns errors and warnings with their places. `Run`
 * looks at raw files and texts first and stops there if design files were unreadable. Then
 * `ReadNames` collects the names that exist, which `Need` looks up later, so it must run before
 * any row is visited. `Visit` walks down the design data together with the field tables of the
 * models that read it, and so knows at each value what it may name. Rules for single sections,
 * such as quests and offers, come last.
 */
#include "gamedata/import/content_check.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <functional>
#include <map>
#include <optional>
#include <regex>
#include <set>

#include "engine/assets/data_file.h"
#include "engine/core/json_parts.h"
#include "gamedata/design_models.h"
#include "gamedata/event_type.h"
#include "gamedata/import/design_export.h"
#include "gamedata/import/json_parser_helper.h"
#include "gamedata/import/section_parsers.h"
#include "gamedata/import/storage_parser.h"
#include "gamedata/names.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/texts/language.h"
#include "gamedata/type_match_service.h"
#include "gamedata/units/shop_unit_data_model.h"

namespace {

namespace fs = std::filesystem;
using JsonParserHelper::isEnabled;
using JsonParserHelper::parseString;

using Names = std::set<std::string, std::less<>>;

std::string Lower(std::string text) {
    // Takes `unsigned char`, because `tolower` is undefined for the negative values that bytes
    // beyond ASCII may have as `char`.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return text;
}

/// Finds a member whose name may be written in any letter case; null when there is none.
const Json* Member(const Json& row, std::string_view name) {
    // Just the key is lowered, so `name` must be given in lower case: "gcount" finds "GCount". If
    // two spellings stand in one row, the first that is met counts.
    if (row.is_object())
        for (const auto& [key, value] : row.items())
            if (Lower(key) == name) return &value;
    return nullptr;
}
// Makes values comparable however they are written: 5 and "5" both give "5", and true gives
// "true". A missing member and null both give an empty text.
std::string TextOf(const Json* value) {
    if (!value || value->is_null()) return {};
    return value->is_string() ? value->get<std::string>() : value->dump();
}

// Accepts digits alone, so "-1", "1.5" and an empty text are no numbers here.
bool IsNumber(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, [](unsigned char c) { return std::isdigit(c); });
}

/// Returns a row's own number or name, which may differ from its key.
std::string IdOf(const Json& row) {
    // "_id" wins over "id". An id that is itself an object or a list is passed over.
    for (const char* name : {"_id", "id"})
        if (const Json* id = Member(row, name); id && !id->is_structured()) return TextOf(id);
    return {};
}

/// True for what file managers and text editors leave beside the files that people edit.
bool IsLitter(const fs::path& file) {
    const std::string name = file.filename().string();
    return name.starts_with('.') || name.ends_with('~');
}

/// A kind of thing that fields may name, and the section of the design data whose rows are such things.
struct NamedKind {
    FieldFlags Flag;
    const char *Word, *Section;
};
// Kinds with an empty section get their names in `ReadNames` from the built content or the English
// texts. Gifts look at the same section as things, but under a flag of their own, since `Need` is
// stricter with them.
constexpr NamedKind Kinds[] = {
    {NamesThing, "thing", "storage"},
    {NamesGift, "thing", "storage"},
    {NamesPerson, "person", "personages"},
    {NamesPicture, "picture", ""},
    {NamesSound, "sound", ""},
    {NamesComposition, "composition", ""},
    {NamesText, "text", ""},
    {NamesUpdate, "update", "updates"},
    {NamesProduct, "product", ""},
    {NamesRecipe, "recipe", "crafting"},
    {NamesDialog, "dialog", "dialogs"},
    {NamesQuest, "quest", "quests"},
    {NamesWorld, "world", "lands"},
    {NamesTheme, "theme", "theme"},
};

/// How a data model reads a value: as which type, and with which flags of its field.
struct Reader {
    const ValueType* Type;
    FieldFlags Flags;
};
using Readers = std::vector<Reader>;

bool Has(FieldFlags flag, const Readers& readers) {
    return std::ranges::any_of(readers, [=](const Reader& reader) { return reader.Flags & flag; });
}
// The first reader that names something decides, so the order of readers matters: `ReadersOf` puts
// the models made for a thing's type before the others.
FieldFlags NamedBy(const Readers& readers) {
    for (const Reader& reader : readers)
        if (reader.Flags & AllNames) return reader.Flags & AllNames;
    return 0;
}

// One object serves one check: the constructor reads the design data, and `Run` moves the
// collected faults out when it returns.
class ContentCheck {
public:
    ContentCheck(const fs::path& source, const fs::path& built)
        : _source(source), _built(built), _design(DesignExport::ReadFolder(source / "design"), _unreadable) {}

    ContentFaults Run() {
        CheckFiles();
        CheckTexts();
        if (!_unreadable.empty()) return std::move(_faults);  // all that an unreadable file brings would seem missing
        ReadNames();
        for (const auto& [section, rows] : _design.Root().items()) {
            CheckIds(section, rows);
            // Entries of the storage differ in type, so each gets its own readers. The rows of any
            // other section share theirs.
            if (section == "storage")
                for (const auto& [sid, thing] : rows.items()) Visit(thing, section + "." + sid, ReadersOf(thing));
            else if (const Readers readers = ReadersOf(section); !readers.empty())
                Visit(rows, section, readers);  // the import reports sections that nobody reads
        }
        CheckFormulas();
        CheckQuests();
        CheckThings();
        CheckRecipes();
        CheckOffers();
        CheckShop();
        return std::move(_faults);
    }

private:
    // Takes a path through the design data, such as "quests.12.parent". Checks of other files
    // write their place into the message themselves.
    void Fault(const std::string& path, const std::string& what) {
        _faults.Errors.push_back(_design.Complaint(path, what));
    }
    void Warn(const std::string& path, const std::string& what) {
        _faults.Warnings.push_back(_design.Complaint(path, what));
    }

    // ---- files

    static std::optional<Json> Read(const fs::path& file) {
        // Gives nothing both for a file that cannot be read and for one that is no JSON. Callers
        // then skip the file or go on with an empty object.
        const auto text = DataFile::Read(file);
        if (!text) return std::nullopt;
        try {
            return ParseJson(*text);
        } catch (const JsonError&) {
            return std::nullopt;
        }
    }

    /// Reports JSON members that stand twice: the later one would silently replace the first.
    void CheckMembers(const fs::path& file, std::string_view text, std::size_t at) {
        std::set<std::string_view> keys;
        for (const JsonPart& part : JsonPartsOf(text, at)) {
            // Parts without a key cannot stand twice. The test is on the pointer, so a member
            // whose name is an empty text still counts.
            if (part.Key.data() && !keys.insert(part.Key).second) {
                const auto line = std::count(text.begin(), text.begin() + std::ptrdiff_t(part.Begin), '\n') + 1;
                _faults.Errors.push_back(fmt::format("{}:{}: \"{}\" stands twice, and only the last one would count",
                                                     file.generic_string(), line, part.Key));
            }
            // `Begin` is where the value starts, so its first character tells whether there are
            // members below to check in the same way.
            if (const char first = text[part.Begin]; first == '{' || first == '[') CheckMembers(file, text, part.Begin);
        }
    }

    void CheckFiles() {
        Names languages;
        for (const auto& [code, language] : Languages) languages.insert(code);
        for (const char* folder : {"design", "texts"}) {
            if (!fs::exists(_source / folder)) continue;
            for (const auto& entry : fs::recursive_directory_iterator(_source / folder)) {
                if (entry.path().extension() != ".json") continue;
                // The check needs the raw text, because parsing has already dropped the first of
                // two equal members. `Read` comes before it so that only valid JSON is searched.
                if (Read(entry.path())) CheckMembers(entry.path(), DataFile::Read(entry.path()).value(), 0);
                // The name of a text file is its language code, as in en.json. `string_view` makes
                // this compare the characters and not the pointers.
                if (folder == std::string_view("texts") && !languages.contains(entry.path().stem().string()))
                    _faults.Errors.push_back(entry.path().generic_string() + ": no language has this code");
            }
        }
        // Reports files misplaced in the content's top folder: the content build reads only two there.
        const Names read{"labels.json", "bundles.json"};
        for (const auto& entry : fs::directory_iterator(_source))
            if (entry.path().extension() == ".json" && !read.contains(entry.path().filename().string()))
                _faults.Errors.push_back(entry.path().generic_string() +
                                         ": nobody reads this file; which folder is it for?");
        if (fs::exists(_source / "models"))
            for (const auto& entry : fs::directory_iterator(_source / "models"))
                if (!IsLitter(entry.path()) && !entry.path().stem().string().ends_with("Model"))
                    _faults.Errors.push_back(entry.path().generic_string() + ": no model has this name");
        // Without pictures the method ends here, so a check of anything else belongs above this
        // line.
        if (!fs::exists(_source / "pictures")) return;
        for (const auto& entry : fs::recursive_directory_iterator(_source / "pictures")) {
            const fs::path kind = entry.path().extension();
            if (entry.is_regular_file() && !IsLitter(entry.path()) && kind != ".svg" && kind != ".json" &&
                kind != ".md")
                _faults.Errors.push_back(entry.path().generic_string() + ": pictures are SVG files or descriptions");
        }
    }

    // ---- texts

    /// Finds what the game replaces or obeys in a text: placeholders, tags, line breaks, and the marks of counted
    /// forms.
    static std::multiset<std::string> MarksOf(const std::string& text) {
        // "#name has [{0} egg|{0} eggs]" gives #name, [, {0}, |, {0} and ]. The multiset forgets
        // their order, which differs between languages, but keeps their number. The line break
        // meant here is a written backslash with an n.
        static const std::regex mark(R"(%[a-zA-Z]+|\{\d+\}|#name|#sp|<[^>]*>|\\n|\[|\||\])");
        // Every mark begins with one of these characters, so a text without them is spared the
        // slow regular expression.
        if (text.find_first_of("%{#<\\[|]") == text.npos) return {};
        return {std::sregex_token_iterator(text.begin(), text.end(), mark), std::sregex_token_iterator()};
    }

    /// Checks that every language has the same texts and placeholders as English, which stands in for missing texts.
    void CheckTexts() {
        const Json english = Read(_source / "texts/en.json").value_or(Json::object());
        for (const auto& [code, unused] : Languages) {
            const fs::path file = _source / "texts" / (std::string(code) + ".json");
            const auto texts = Read(file);
            // Leaves out languages without a readable file, and also English, which equals itself.
            if (!texts || texts == english) continue;
            const std::string source = DataFile::Read(file).value();
            const auto place = [&](const std::string& key) {
                const auto at = source.find('"' + key + '"');
                const auto line =
                    at == source.npos ? 1 : 1 + std::count(source.begin(), source.begin() + long(at), '\n');
                return fmt::format("{}:{}: {}: ", file.generic_string(), line, key);
            };
            for (const auto& [key, text] : english.items()) {
                const auto own = texts->find(key);
                // Compares whether the texts are empty, not just whether the key exists: a text
                // that is empty in both languages is no gap, but one that is empty in a single
                // language is.
                if (own == texts->end() || TextOf(&*own).empty() != TextOf(&text).empty())
                    _faults.Warnings.push_back(place(key) + "this language lacks it, and shows the English text");
                else if (MarksOf(TextOf(&*own)) != MarksOf(TextOf(&text)))
                    _faults.Errors.push_back(place(key) + "its placeholders, tags or forms are not those of en.json");
            }
            for (const auto& [key, text] : texts->items())
                if (!english.contains(key)) _faults.Warnings.push_back(place(key) + "en.json has no such text");
        }
    }

    // ---- what there is

    void ReadNames() {
        // A missing folder adds no names. Its kind then stays out of `_known`, and `Need` keeps
        // silent about it.
        const auto forEach = [&](const char* folder, auto action) {
            if (fs::exists(_built / folder))
                for (const auto& file : fs::directory_iterator(_built / folder)) action(file.path());
        };
        forEach("pictures", [&](const fs::path& file) {
            if (file.extension() != ".json") return;
            for (const Json& sprite : Read(file).value_or(Json::object()).value("sprites", Json::array()))
                _known[NamesPicture].insert(sprite.at("name"));
        });
        // Sounds are named without their extension: click.ogg is known as "click".
        forEach("sounds", [&](const fs::path& file) { _known[NamesSound].insert(file.stem().string()); });
        for (const Json& row : Read(_built / "models/CompositionDataModel.json")
                                   .value_or(Json::object())
                                   .value("_dataCollection", Json::array()))
            _known[NamesComposition].insert(row.at("Name"));
        // Fields write -1 for no product, and as a text it goes through `Need` like any name, so
        // it must be known.
        _known[NamesProduct].insert("-1");
        for (const Json& product : Read(_built / "RuntimeModels/StoreCatalogue.json").value_or(Json::array()))
            _known[NamesProduct].insert(product.at("Id"));
        const Json english = Read(_source / "texts/en.json").value_or(Json::object());
        for (const auto& [key, text] : english.items()) _known[NamesText].insert(key);
        // A row is known by its own number, not by its key. Recipes count only when enabled, which
        // is why the message in `Need` mentions that.
        for (const NamedKind& kind : Kinds)
            if (const Json* rows = *kind.Section ? _design.Section(kind.Section) : nullptr)
                for (const Json& row : *rows)
                    if (kind.Flag != NamesRecipe || isEnabled(row)) _known[kind.Flag].insert(IdOf(row));
        // Fields may hold 0 or -1 without meaning a row of "personages", so both pass as known.
        _known[NamesPerson].insert({"0", "-1"});
        // A pose belongs to one person, so both go into one text, such as "happy of person 7".
        // `Visit` builds the same text to look it up, and the two must stay alike.
        if (const Json* people = _design.Section("personages"))
            for (const Json& person : *people)
                if (const Json* poses = Member(person, "poses"); poses && poses->is_object())
                    for (const auto& [pose, sprite] : poses->items())
                        _poses.insert(pose + " of person " + IdOf(person));
    }

    /// Reports a name that nothing in the content has, such as that of a missing sound. Leaves out kinds of which
    /// nothing is known, so that a small test needs no built content.
    void Need(FieldFlags kind, const std::string& name, const std::string& path) {
        const auto known = _known.find(kind);
        // An empty name names nothing, so it is no fault.
        if (name.empty() || known == _known.end()) return;
        // Each kind entered into `_known` needs a row in `Kinds`, from which the message takes its
        // word. The test for gifts follows only for names that exist, so a missing gift brings one
        // complaint.
        if (!known->second.contains(name))
            Fault(path, fmt::format("there is no {} {}{}", std::ranges::find(Kinds, kind, &NamedKind::Flag)->Word, name,
                                    kind == NamesRecipe ? ", or it is not enabled" : ""));
        else if (kind == NamesGift && IsCounted(name))
            Fault(path, "only buildings give " + name + ": it would not stay");
    }
    /// True for happiness, workers and room in the stock: these are counted anew from the buildings at every load, so a
    /// gift of them would be lost.
    bool IsCounted(const std::string& sid) const {
        constexpr std::string_view Workers = "32", Volume = "708";
        const Json* thing = Thing(sid);
        return sid == Workers || sid == Volume || (thing && parseString(*thing, "type") == "Happiness");
    }

    // ---- rows

    /// Reports rows with the same number: a copied row that kept its number would replace the first one.
    void CheckIds(const std::string& section, const Json& rows) {
        if (!rows.is_structured()) return;
        Names ids;
        std::size_t index = 0;
        for (const auto& [key, row] : rows.items()) {
            const std::string id = IdOf(row);
            // The path is made before rows without a number are passed over, because `index++`
            // must count these too. Otherwise later paths would point at the wrong row.
            const std::string path = rows.is_array() ? fmt::format("{}[{}]", section, index++) : section + "." + key;
            if (id.empty()) continue;
            // The comparison with the key is made only for a number that is still free, so a
            // copied row brings one complaint and not two.
            if (!ids.insert(id).second)
                Fault(path, fmt::format("there is another one with the number {}", id));
            else if (rows.is_object() && (section == "storage" || section == "crafting" || section == "quests") &&
                     id != key)
                Fault(path, fmt::format("its number is {}, and not that of its key", id));
        }
    }

    /// Returns which data models read the rows of a section of the design data.
    static Readers ReadersOf(const std::string& section) {
        Readers readers;
        const auto add = [&](DesignModel& model, const char* field) {
            // An empty field name means that the section holds the model's records themselves.
            // Otherwise the section is one field of the model and brings that field's flags, and
            // `RowsOrObject` lets its rows stand under keys as well as in a list.
            if (!*field)
                readers.push_back({model.Records().type, 0});
            else if (const Field* rows = model.Table().Find(field, true))
                readers.push_back({rows->type, rows->flags | RowsOrObject});
        };
        // Models with a field of the section's name come first, then those to which the import's
        // rules lead it. Each model is made for the one call: a reader keeps the type and the
        // flags, and nothing of the model itself.
        for (const DesignModelType& type : AllDesignModels()) add(*type.Make(), section.c_str());
        for (const SectionParsers::Rule& rule : SectionParsers::Rules())
            for (const auto& [name, field] : rule.Sections)
                if (name == section) add(*MakeDesignModel(rule.Model), field);
        return readers;
    }
    /// Returns which data models read an entry of the master storage (the table of all buildings, materials and so on),
    /// by its type. Models for other types come last, so that the flags of its own models take precedence.
    static Readers ReadersOf(const Json& thing) {
        // Built once, because each entry of the storage asks for it. Its order is that of
        // `StorageRules`, so that the loop below can match `byRule[i]` with rule i.
        static const Readers byRule = [] {
            Readers all;
            for (const StorageRule& rule : StorageRules())
                all.push_back({MakeDesignModel(rule.Model)->Table().Find(rule.List)->type, 0});
            return all;
        }();
        const std::string type = parseString(thing, "type");
        // The shop's type is among the readers whatever the type of the entry, so the shop's
        // members are known everywhere in the storage.
        Readers own, others{{&TypeOf<ShopUnitDataItem>(), 0}};
        for (std::size_t i = 0; i < byRule.size(); ++i)
            (std::ranges::count(StorageRules()[i].RawTypes, type) ? own : others).push_back(byRule[i]);
        own.insert(own.end(), others.begin(), others.end());
        return own;
    }
    // Goes one level down: collects the type and flags of this member from each owner that has it.
    // Owners without a field table add nothing, so an empty result means that no model reads the
    // member.
    static Readers MemberOf(const Readers& owners, const std::string& name) {
        Readers readers;
        for (const Reader& owner : owners) {
            const FieldTable* table = owner.Type->Table();
            const Field* field = table ? table->Find(name, true) : nullptr;
            if (!field) continue;
            // In a list of gifts, such as the rewards of a level, the field table of a pair only
            // says that its key is a thing. The gift is carried down here, so that `Need` applies
            // its stricter rule to the sid. `MayBeNegative` is handed down as well.
            const bool isGift = (owner.Flags & AllNames) == NamesGift && (field->flags & AllNames) == NamesThing;
            readers.push_back({field->type, (isGift ? (field->flags & ~AllNames) | NamesGift : field->flags) |
                                                (owner.Flags & MayBeNegative)});
        }
        return readers;
    }

    /// Checks a value and all below it: some model must read each member, and what the members name must exist.
    void Visit(const Json& value, const std::string& path, const Readers& readers) {
        Readers ofRows = readers;
        // The leave to stand under keys holds for one level. In {"12": {"parent": 3}} the key 12
        // leads to a row, but within that row an unknown name must be reported and not taken for
        // another row.
        for (Reader& reader : ofRows) reader.Flags &= ~RowsOrObject;
        if (value.is_array()) {
            for (std::size_t i = 0; i < value.size(); ++i) Visit(value[i], fmt::format("{}[{}]", path, i), ofRows);
        } else if (value.is_object()) {
            const bool mayBeRows = Has(RowsOrObject, readers);
            for (const auto& [key, part] : value.items()) {
                const std::string place = path + "." + key;
                // A number in place of a name is mostly a sid, the first half of a pair, so its
                // kind is found under the pair's field "Key".
                const Readers members = MemberOf(readers, IsNumber(key) ? "Key" : key);
                // In {"5": 20} this looks up thing 5. Where the type has no "Key" and the object
                // cannot be rows, the flags of the object itself say what its keys name.
                if (IsNumber(key) && part.is_number() && (!members.empty() || !mayBeRows)) {  // amounts: {"5": 20}
                    Need(NamedBy(members.empty() ? readers : members), key, place);
                    // No readers go along, so of the amount just the sign is checked: 20 passes
                    // and -20 is a fault.
                    Visit(part, place, {});
                } else if (IsNumber(key) || (members.empty() && mayBeRows && part.is_structured())) {
                    // The key is that of a row and no member, so the row is read by the readers of
                    // the whole.
                    Visit(part, place, ofRows);
                } else if (!members.empty() || key == "enable" ||
                           key == "enabled") {  // `isEnabled` reads these anywhere
                    // For "enable" and "enabled" the readers may be empty; the value is then
                    // checked without knowing a kind.
                    Visit(part, place, members);
                } else {
                    Warn(place, "nobody reads a member of this name");
                }
            }
            // Poses are checked here because they need two members of one row. A person who does
            // not exist is reported at its own member, and so is left out.
            if (const Json* person = Member(value, "personage"), *pose = Member(value, "poses"); person && pose)
                if (const std::string name = TextOf(pose) + " of person " + TextOf(person);
                    *person != 0 && _known[NamesPerson].contains(TextOf(person)) && !_poses.contains(name))
                    Fault(path + ".Poses", "there is no pose " + name);
        } else {
            Check(value, path, readers);
        }
    }
    void Check(const Json& value, const std::string& path, const Readers& readers) {
        const FieldFlags kind = NamedBy(readers);
        // Reports a field that seems to name a thing whose kind its field table does not say: the name could not be
        // checked.
        if (!kind && Lower(path).ends_with(value.is_string() ? "view" : "sid"))
            Fault(path, "its field table does not say what it names");
        if (value.is_number()) {
            const auto isEvent = [](const Reader& reader) { return reader.Type == &TypeOf<EventType>(); };
            const bool hasWordForNone = kind == NamesPerson || kind == NamesProduct;  // for these, -1 means none
            // Events are numbers of an enum and no rows, so they are checked first: `NameOf` is
            // empty for a number without an enumerator.
            if (std::ranges::any_of(readers, isEvent)) {
                if (NameOf(EventType(value.get<int>())).empty())
                    Fault(path, fmt::format("there is no event {}", value.dump()));
            } else if (value < 0 && !hasWordForNone && !Has(MayBeNegative, readers)) {
                Fault(path, "it is below 0");
            } else if (value != 0) {
                // A 0 names nothing and is not looked up. Negative numbers come this far for
                // persons and products, where -1 is known, and in fields that allow them.
                Need(kind, value.dump(), path);
            }
        } else if (value.is_string()) {
            const auto text = value.get<std::string>();
            // "quest:title" counts as a text key whatever its field says. A sentence with a colon
            // has blanks, and an address has slashes, so neither is looked up as a key.
            const bool isKey = text.find(':') != text.npos && text.find_first_of(" /") == text.npos;
            Need(isKey ? NamesText : kind, text, path);
        }
    }

    // ---- rules for single sections

    /// Checks that the formulas exist for which the game asks by name.
    void CheckFormulas() {
        const Json* formulas = _design.Section("formulas");
        if (!formulas) return;
        // `FormulaModel::Evaluate` throws for a name that it does not have, so a gap here would
        // otherwise show up only when the game needs the price or time.
        for (const char* name :
             {"time_skip", "sell_price", "exp_craft", "port_cost", "port_cost_donate", "port_time"}) {
            const auto isIt = [&](const Json& formula) { return TextOf(Member(formula, "key")) == name; };
            if (std::ranges::none_of(*formulas, isIt)) Fault("formulas", fmt::format("{} is missing", name));
        }
    }

    // Quests form a tree through `parent`, and the first one hangs on the number in `root`. One
    // pass notes all parents and side quests, so that the second can judge a quest whose parent
    // stands further down.
    void CheckQuests() {
        constexpr std::string_view root = "999999";
        const Json* quests = _design.Section("quests");
        if (!quests || !quests->is_object()) return;
        std::map<std::string, std::string> parents;
        std::string first;
        Names told;  // quests in a circle that has been reported
        Names sides;
        for (const auto& [key, quest] : quests->items()) {
            parents[IdOf(quest)] = TextOf(Member(quest, "parent"));
            if (const std::string branch = TextOf(Member(quest, "branch")); branch == "true" || branch == "1")
                sides.insert(IdOf(quest));
            if (parents[IdOf(quest)] != root) continue;
            if (!first.empty()) Fault("quests." + key + ".parent", "quest " + first + " is the first one already");
            first = key;
        }
        for (const auto& [key, quest] : quests->items()) {
            const std::string path = "quests." + key, id = IdOf(quest);
            // Cannot fail, since the first pass entered the number of every quest.
            std::string above = parents.at(id);
            if (above != root && !parents.contains(above)) Fault(path + ".parent", "there is no quest " + above);
            if (sides.contains(above) && !sides.contains(id))
                Warn(path + ".parent", "the story would wait for a side quest: " + above);
            // Climbs until it meets the quest itself or a parent that is no quest. The limit
            // matters for a quest that hangs on a circle without being part of it: if 1 follows 2,
            // and 2 and 3 follow each other, climbing from 1 would never end.
            for (std::size_t steps = 0; steps < parents.size() && above != id && parents.contains(above); ++steps)
                above = parents.at(above);
            // Notes all quests of the circle as told, so it is reported once. If 1 and 2 are each
            // other's parents, the way reads "1 < 2 < 1". The loop tests at its end because
            // `above` already equals `id` at the start.
            if (above == id && !told.contains(id)) {
                std::string way = id;
                do {
                    told.insert(above);
                    above = parents.at(above);
                    way += " < " + above;
                } while (above != id);
                Fault(path + ".parent", "its parents lead back to itself, so it could never begin (" + way + ")");
            }
            const Json* missions = Member(quest, "missions");
            const Json* dialog = Member(quest, "dialog");
            if (missions && missions->is_structured()) CheckMissions(*missions, path + ".Missions");
            if (missions && !missions->empty() && dialog && *dialog != 0)
                Warn(path + ".dialog",
                     "a quest with missions shows no dialog; put it into a quest of its own before this one");
        }
    }

    // Null when the storage or the entry is missing. Otherwise it points into `_design`, which
    // does not change during the check.
    const Json* Thing(const std::string& sid) const {
        const Json* storage = _design.Section("storage");
        const auto found = storage ? storage->find(sid) : Json::const_iterator();
        return storage && found != storage->end() ? &*found : nullptr;
    }
    // Asks the import's own rule which types are materials, so a type added there counts here
    // without a change.
    bool IsMaterial(int sid) const {
        const Json* thing = Thing(std::to_string(sid));
        const auto& types =
            std::ranges::find(StorageRules(), std::string_view("MaterialDataModel"), &StorageRule::Model)->RawTypes;
        return thing && std::ranges::count(types, std::string_view(parseString(*thing, "type"))) > 0;
    }

    /// True for a mission about something that players can do only so often: their last time may have been before the
    /// quest.
    bool IsLimited(const MissionData& mission) const {
        using enum EventType;
        const auto isCounted = [&](int sid) {
            const Json* thing = Thing(std::to_string(sid));
            const std::string count = thing ? TextOf(Member(*thing, "gcount")) : "";
            return !count.empty() && count != "0";
        };
        if (mission.Event == BuyFromShop) return std::ranges::any_of(mission.Target, isCounted);
        // A given building reaches a given level once. Without a target or a level some other
        // upgrade would still count, so such a mission is not limited.
        if (mission.Event == StartUpgrade || mission.Event == ReadyUpgrade)
            return !mission.Target.empty() && mission.Level > 0;
        return mission.Event == LevelUp || mission.Event == UnlockLand;
    }

    /// Returns why some players could not finish a mission; empty for a sound one.
    std::string FaultOf(const MissionData& mission) const {
        using enum EventType;
        const EventType event = mission.Event;
        if (mission.Amount < 1) return "needs nothing";
        // Most missions without a target, such as a material, count every one. With these events they count none, and
        // could never be finished.
        if ((event == AddToStock || event == CollectResource) && mission.Target.empty())
            return "has no Target, so nothing would count";
        if ((event == StartCrafting || event == SpeedUpCrafting) && mission.Crafting.empty())
            return "has no Crafting, so nothing would count";
        if (event == VisitLand && mission.Land == WorldName::Undefined) return "has no Land, so nothing would count";
        if (IsLimited(mission) && !mission.IsNeedAutoCompleteOnInit) return "can be done only so often: it needs score";
        // `all_of` is true for an empty list, so a mission without a target passes here and is
        // left to `DoubtOf`.
        if ((event == ReadyHut || event == ReadyGolden) &&
            !std::ranges::all_of(mission.Target, [&](int sid) { return IsMaterial(sid); }))
            return "waits for a building, but its event carries the material";
        return {};
    }
    /// Returns what a mission probably lacks, though any player could finish it.
    static std::string DoubtOf(const MissionData& mission) {
        using enum EventType;
        const EventType event = mission.Event;
        if (mission.Target.empty() && mission.Crafting.empty()) return "has no Target, and so no icon";
        if ((event == ReadyHut || event == ReadyGolden) && mission.MapSids.empty() && mission.MapIds.empty())
            return "names no building to find";
        if (event == FinishMissionHouse && mission.MapIds.empty()) return "names no scouts in MapIds";
        // The doubts below concern missions with score alone, so one that applies to all missions
        // belongs above this line.
        if (!mission.IsNeedAutoCompleteOnInit) return {};
        if ((event == StartUpgrade || event == ReadyUpgrade) && mission.Level < 1)
            return "has no Level, so a building site would do";
        if (event == UnlockLand && mission.Land == WorldName::Undefined) return "has no Land, so any would do";
        return {};
    }

    void CheckMissions(const Json& missions, const std::string& path) {
        std::set<int> ids;
        for (const auto& [key, row] : missions.items()) {
            // For a list, `items` gives the index as the key, so the path reads "Missions[0]", and
            // for an object "Missions.5".
            const std::string place = missions.is_array() ? fmt::format("{}[{}]", path, key) : path + "." + key;
            MissionData mission;
            try {
                mission = JsonParserHelper::deserelize<MissionData>(row);
            } catch (const JsonError&) {
                continue;  // the import reports this mistake
            }
            // A doubt is sought only where there is no fault, so a mission brings at most one of
            // the two. The check of its number is separate and may add another message.
            if (const std::string fault = FaultOf(mission); !fault.empty())
                Fault(place, fault);
            else if (const std::string doubt = DoubtOf(mission); !doubt.empty())
                Warn(place, doubt);
            if (!ids.insert(mission.Id).second) Fault(place, fmt::format("there is another mission {}", mission.Id));
        }
    }

    void CheckThings() {
        const Json* storage = _design.Section("storage");
        if (!storage) return;
        // A type is known if the game has an entity for it or a rule of the import takes it.
        // Either is enough.
        const auto isKnown = [](const std::string& type) {
            return TypeMatchService::GetEntityType(type) != EntityType::Undefined ||
                   std::ranges::any_of(StorageRules(), [&](const StorageRule& rule) {
                       return std::ranges::count(rule.RawTypes, std::string_view(type)) > 0;
                   });
        };
        for (const auto& [sid, thing] : storage->items()) {
            const std::string path = "storage." + sid, type = parseString(thing, "type");
            if (!isKnown(type)) Fault(path + ".type", fmt::format("there is no type \"{}\"", type));
            if (parseString(thing, "enable") == "true") Fault(path + ".enable", "only 1 means yes here");
            // Things without an area pass. Where there is one, it needs both sides, and a side of
            // 0 is reported like a missing one.
            if (const Json* area = Member(thing, "area"))
                for (const char* side : {"w", "h"})
                    if (const Json* length = Member(*area, side); !length || *length == 0)
                        Fault(path + ".Area", fmt::format("it has no {}", side));
            const Json* levels = Member(thing, "devel");
            if (!levels || !levels->is_object()) continue;
            const auto hasView = [](const Json& level) { return !TextOf(Member(level, "view")).empty(); };
            // A thing without a view on any level needs none. As soon as one level has a view, the
            // others must have theirs.
            const bool needView = std::ranges::any_of(*levels, hasView);
            // Levels must run from 1 without a gap: with the keys 1, 2 and 4 there are three, so 3
            // is looked for and reported as missing.
            for (std::size_t i = 1; i <= levels->size(); ++i) {
                const auto level = levels->find(std::to_string(i));
                if (level == levels->end())
                    Fault(path + ".devel", fmt::format("level {} is missing", i));
                else if (needView && !hasView(*level))
                    Fault(fmt::format("{}.devel.{}", path, i), "it has no View, so nothing would stand there");
            }
        }
    }

    /// Reports materials that can only be made from themselves: seed may give more seed, but something else must give
    /// the first.
    void CheckRecipes() {
        const Json* recipes = _design.Section("crafting");
        if (!recipes) return;
        std::map<std::string, std::string> closed;  // materials made from themselves, each with such a recipe
        Names open;
        for (const auto& [key, recipe] : recipes->items()) {
            const std::string out = TextOf(Member(recipe, "out"));
            const Json* items = Member(recipe, "items");
            const bool needsItself = items && std::ranges::any_of(*items, [&](const Json& item) {
                                         return TextOf(Member(item, "key")) == out;
                                     });
            // A recipe that needs its own product is noted even when disabled, but one that opens
            // the way counts only when enabled, since a disabled recipe cannot give the first
            // piece.
            if (needsItself)
                closed.emplace(out, key);
            else if (isEnabled(recipe))
                open.insert(out);
        }
        // Waits until all recipes are read, because the one that gives the first piece may stand
        // after the one that needs it.
        for (const auto& [out, key] : closed)
            if (!open.contains(out)) Fault("crafting." + key + ".items", "it needs what only it makes: " + out);
    }

    /// Collects all price keys, which name products of the app store, in a row and below it.
    static void ReadPrices(const Json& row, std::vector<std::string>& prices) {
        if (!row.is_structured()) return;
        // Takes a price key's value as it is and searches every other member further down. Empty
        // prices and -1 name no product and are left out, so they cannot count as twins.
        for (const auto& [key, value] : row.items())
            if (const std::string name = Lower(key); name == "platformpricekey" || name == "newplatformpricekey") {
                if (const std::string price = TextOf(&value); !price.empty() && price != "-1") prices.push_back(price);
            } else
                ReadPrices(value, prices);
    }

    void CheckOffers() {
        // The place in this list is the number of the offer's type, so the order must not change:
        // type 0 needs "materialspack" and type 3 needs "bank".
        constexpr const char* parts[] = {"materialspack", "unit",         "themedmaterial", "bank",
                                         "popup",         "firstpayment", "piggy"};
        const Json* offers = _design.Section("offers");
        for (std::size_t i = 0; offers && i < offers->size(); ++i) {
            const Json& offer = (*offers)[i];
            const std::string path = fmt::format("offers[{}]", i);
            const Json* start = Member(offer, "startparams");
            const std::string type = TextOf(Member(offer, "offertype"));  // a number may be written as a text
            // Anything but a single digit becomes 7, the length of the list, and so fails the test
            // below together with 7, 8 and 9.
            const std::size_t number =
                type.size() == 1 && IsNumber(type) ? std::size_t(type[0] - '0') : std::size(parts);
            if (number >= std::size(parts))
                Fault(path + ".OfferType", "there is no such type");
            else if (const char* part = parts[number]; !Member(offer, part))
                Fault(path + ".OfferType", fmt::format("an offer of this type needs \"{}\"", part));
            std::vector<std::string> prices;
            ReadPrices(offer, prices);
            // Sorting puts equal prices side by side, where `adjacent_find` sees them. It stops at
            // the first pair, so an offer gets one such message at a time.
            std::ranges::sort(prices);
            if (const auto twice = std::ranges::adjacent_find(prices); twice != prices.end())
                Fault(path, fmt::format("two of its items have the price {}, and a payment could not tell them apart",
                                        *twice));
            // `empty` is true for null and for lists and objects without content; a number counts
            // as set when it is not 0.
            const auto isSet = [](const Json* value) { return value && !value->empty() && *value != 0; };
            if (isSet(Member(offer, "duration")) &&
                (!start || (!isSet(Member(*start, "starttime")) && !isSet(Member(*start, "event")))))
                Warn(path + ".Duration", "without a StartTime or an event it has passed already");
        }
    }

    /// Warns of conditions for buying that have no effect: the shop sells packs, and things on cards in the colour for
    /// bucks, at any time and in any number.
    void CheckConditions(const std::string& sid, const Json& entry) {
        constexpr std::string_view Pack = "5", Donate = "1";
        // Other cards obey their conditions, so there is nothing to warn of. `TextOf` makes 5 and
        // "5" the same here.
        if (TextOf(Member(entry, "market")) != Pack && TextOf(Member(entry, "backviewcolor")) != Donate) return;
        const std::string count = TextOf(Member(entry, "gcount"));
        if (!count.empty() && count != "0")
            Warn("storage." + sid + ".gcount", "has no effect: such cards have no limit");
        const Json* instance = Member(entry, "instance");
        for (const char* condition : {"level", "happiness", "infra"})
            if (instance && Member(*instance, condition))
                Warn("storage." + sid + ".instance." + condition, "has no effect: such cards are never locked");
    }

    /// Warns of things that have a price although the shop never offers them: what comes with the content update that
    /// opens a world stands there from the beginning.
    void CheckShop() {
        const Json *storage = _design.Section("storage"), *lands = _design.Section("lands");
        if (!storage || !lands) return;
        // The updates that open worlds, collected first, so that each thing's update can be
        // compared with them.
        Names worlds;
        for (const Json& land : *lands)
            if (const Json* update = Member(land, "update")) worlds.insert(TextOf(Member(*update, "admin")));
        for (const auto& [sid, entry] : storage->items()) {
            const Json *price = Member(entry, "price"), *instance = Member(entry, "instance");
            // For sale means enabled, visible and with a price or a condition that is not empty.
            // Whatever fails this is never offered anyway, and neither warning is made for it.
            const bool isForSale = isEnabled(entry) && TextOf(Member(entry, "visible")) == "true" &&
                                   ((price && !price->empty()) || (instance && !instance->empty()));
            if (isForSale) CheckConditions(sid, entry);
            if (const std::string update = TextOf(Member(entry, "update")); isForSale && worlds.contains(update))
                Warn("storage." + sid + ".update",
                     fmt::format("{} is a world's own, so the shop does not sell this", update));
        }
    }

    const fs::path _source, _built;
    ContentFaults _faults;
    // Must stand above `_design`: members are built in the order of their declaration, and the
    // constructor of `_design` is given this list to fill.
    std::vector<std::string> _unreadable;
    const DesignExport _design;
    std::map<FieldFlags, Names> _known;  // the names that exist, by the flags of fields that name them
    Names _poses;
};

}  // namespace

// `source` must exist, since its top folder is listed without a test. `built` may lack folders
// such as "sounds", whose names then go unchecked.
ContentFaults CheckContent(const fs::path& source, const fs::path& built) {
    return ContentCheck(source, built).Run();
}
