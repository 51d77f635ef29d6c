/*
 * Lets JSON be read into and written from C++ values through one untyped interface. `TypeOf` gives
 * the single `ValueType` object of a C++ type: simple types have a class of their own, while
 * enums, lists, maps, optionals and records fill a shared class with small functions that know the
 * type. Reading works on a `Slot`, which pairs such an object with a value's address; composite
 * types answer with the `Slot` of an element or member, so reading descends one level at a time.
 * Values change in place as their parts arrive, so a refusal halfway leaves the earlier parts
 * changed.
 */
#pragma once
// The types that fields of records can have; included by fields.h.
#include <array>
#include <charconv>
#include <map>

/// The names of an enum's values in texts. They come from a function beside the enum:
///     inline auto Names(Side) { return EnumNames<Side>{{"None", Side::None}, {"Up", Side::Up}}; }
template <class E>
using EnumNames = std::vector<std::pair<const char*, E>>;
// Holds for an enum whose `Names` function is found by argument lookup. Declare that function
// before the enum is first used as a value type, because the compiler settles once per enum
// whether the concept holds.
template <class E>
concept Named = std::is_enum_v<E> && requires(E e) {
    Names(e);
};

template <Named E>
const EnumNames<E>& NamesOf() {
    // The argument selects the overload by its type. The list is built at the first call and then
    // kept until the program ends.
    static const EnumNames<E> names = Names(E{});
    return names;
}
template <Named E>
std::string_view NameOf(E value) {
    // The first match wins: if "Up" and "Above" both stand for 1, the value 1 gives the name
    // listed first, while `FromName` accepts either text.
    for (const auto& [name, v] : NamesOf<E>())
        if (v == value) return name;
    // An empty view tells the caller that the list has no name for this value.
    return {};
}
template <Named E>
std::optional<E> FromName(std::string_view name) {
    // Compares whole texts with their case, so "up" does not find "Up".
    for (const auto& [n, value] : NamesOf<E>())
        if (name == n) return value;
    return std::nullopt;
}

template <class T>
struct ValueTypeFor;

/// The one `ValueType` of a C++ type. All records share a single class of value type, as do all lists, maps and enums:
/// its objects are made by `Make`, with a few small functions that know the C++ type. A class for each of hundreds of
/// records would take minutes to compile.
template <class T>
const ValueType& TypeOf() {
    // A specialisation with a `Make` function describes its type by filling a shared class; one
    // without it is itself the class of the value type. Either way the object is static, so a
    // `Slot` may keep a pointer to it for as long as the program runs.
    if constexpr (requires { ValueTypeFor<T>::Make(); }) {
        static const auto type = ValueTypeFor<T>::Make();
        return type;
    } else {
        static const ValueTypeFor<T> type;
        return type;
    }
}

/// Base class of value types. It alone casts the untyped pointers that come from field tables, so that the rest of a
/// type's code works with its own `T`.
template <class T>
struct TypedValue : ValueType {
    // Nothing checks the cast: the target has to be a living object of exactly this `T`, which
    // holds when the slot's type came from `TypeOf<T>()`.
    static T& As(const Slot& slot) { return *static_cast<T*>(slot.target); }
    static const T& As(const void* value) { return *static_cast<const T*>(value); }
    // Anything with `begin` and `end` is default when it is empty, so a text is default when it is
    // "". Other types are compared with a fresh `T{}`, and a type that cannot be compared is never
    // taken for default.
    bool IsDefault(const void* value) const override {
        if constexpr (requires(const T& list) { list.begin() == list.end(); })
            return As(value).begin() == As(value).end();  // the items need not be comparable
        else if constexpr (std::equality_comparable<T>)
            return As(value) == T{};
        else
            return false;
    }
    // A null resets the value, unless the field has the flag `IgnoreNull`; then the old value
    // stays. Types that cannot be made by default or assigned keep their value too.
    void Null(Slot slot, const ReadContext&) const override {
        if constexpr (std::default_initializable<T> && std::is_move_assignable_v<T>) {
            if (!(slot.flags & IgnoreNull)) As(slot) = T{};
        }
    }
};

template <>
struct ValueTypeFor<bool> final : TypedValue<bool> {
    const char* Expected() const override { return "true or false"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override { out.Bool(As(value)); }
    void Bool(Slot slot, bool value, const ReadContext&) const override { As(slot) = value; }
    // Every number but 0 means true, so 2 is accepted here although the text "2" is refused below.
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override { As(slot) = value != 0; }
    void Text(Slot slot, std::string_view value, const ReadContext&) const override {
        // The assignment after this counts on `Refuse` not returning; otherwise a text such as
        // "yes" would be stored as false.
        if (value != "true" && value != "false" && value != "0" && value != "1") Refuse("another text");
        As(slot) = value == "true" || value == "1";
    }
};

/// Reads and writes numbers. Also reads them from texts, because servers and tables write them so.
template <class T>
requires std::is_arithmetic_v<T>
struct ValueTypeFor<T> final : TypedValue<T> {
    using TypedValue<T>::As;
    const char* Expected() const override { return std::is_integral_v<T> ? "a whole number" : "a number"; }
    // The branches are chosen at compile time. Unsigned types have their own call because the
    // upper half of a 64-bit unsigned range does not fit a signed number.
    void Write(JsonWriter& out, const void* value, FieldFlags) const override {
        if constexpr (std::is_floating_point_v<T>)
            out.Float(As(value));
        else if constexpr (std::is_signed_v<T>)
            out.Int(As(value));
        else
            out.Unsigned(As(value));
    }
    void Bool(Slot slot, bool value, const ReadContext&) const override { As(slot) = T(value); }
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override {
        // Checks the range before the cast, which would otherwise wrap: 300 is refused for an
        // 8-bit field instead of becoming 44. Numbers below the range, such as -1 for an unsigned
        // field, are refused with the same words.
        if constexpr (std::is_integral_v<T>)
            if (!std::in_range<T>(value)) this->Refuse("one that is too large");
        As(slot) = T(value);
    }
    void Float(Slot slot, double value, const ReadContext&) const override {
        // Casting a double outside the range of `int64_t` is undefined, so the limits lie just
        // inside ±2^63, about 9.22e18. The condition is written as a negation so that NaN, which
        // fails every comparison, is refused as well.
        if constexpr (std::is_integral_v<T>)
            if (!(value >= -9.2e18 && value <= 9.2e18)) this->Refuse("one that is too large");
        // The cast drops the fraction: 2.9 becomes 2 and -2.9 becomes -2. `Int` then checks the
        // narrower range of `T`; it ignores the context, so an empty one will do.
        if constexpr (std::is_integral_v<T>)
            Int(slot, std::int64_t(value), {});
        else
            As(slot) = T(value);
    }
    // Tries a whole number first, because a double has only 53 bits for its digits:
    // 9007199254740993 would come out as 9007199254740992. For "1.5" the first attempt stops at
    // the point, so the second one reads 1.5, and an integer field then gets 1.
    void Text(Slot slot, std::string_view text, const ReadContext& context) const override {
        double value = 0;
        std::int64_t whole = 0;
        const char* end = text.data() + text.size();
        // Both attempts must use up the whole text, so "12px" is refused. The test for an empty
        // text is needed because there the parser stops at the end at once, which would look like
        // success.
        if (std::from_chars(text.data(), end, whole).ptr == end && !text.empty()) return Int(slot, whole, context);
        if (text.empty() || std::from_chars(text.data(), end, value).ptr != end) this->Refuse("another text");
        Float(slot, value, context);
    }
};

template <>
struct ValueTypeFor<std::string> final : TypedValue<std::string> {
    const char* Expected() const override { return "a text"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override { out.Text(As(value)); }
    void Text(Slot slot, std::string_view value, const ReadContext&) const override { As(slot) = value; }
    // Other simple values are taken as their texts, so a server may send 5 or "5" for the same
    // field.
    void Bool(Slot slot, bool value, const ReadContext&) const override { As(slot) = value ? "true" : "false"; }
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override { As(slot) = std::to_string(value); }
    void Float(Slot slot, double value, const ReadContext&) const override {
        // Borrows a writer so that the number gets the same form as in written JSON.
        JsonWriter text;
        text.Float(value);
        As(slot) = text.Take();
    }
};

// Serves all enums by treating a value as a 64-bit number; only the functions in `Calls` know the
// enum's real type and size.
class EnumType final : public ValueType {
public:
    struct Calls {
        std::int64_t (*get)(const void*);
        void (*set)(void*, std::int64_t);
        std::string_view (*nameOf)(std::int64_t);  // null for enums without texts
        // Returns false for an unknown name and then leaves the number untouched. Null together
        // with `nameOf`.
        bool (*fromName)(std::string_view, std::int64_t&);
    };
    explicit EnumType(const Calls& calls) : _calls(calls) {}
    const char* Expected() const override { return "one of the known names, or its number"; }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override;
    // Default means the number 0, whether or not the enum has a name for it.
    bool IsDefault(const void* value) const override { return _calls.get(value) == 0; }
    void Null(Slot slot, const ReadContext&) const override;
    // Takes the number without looking for it among the names, so values that the list does not
    // name can be read.
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override { _calls.set(slot.target, value); }
    void Text(Slot slot, std::string_view text, const ReadContext&) const override;

private:
    Calls _calls;
};
template <class E>
requires std::is_enum_v<E>
struct ValueTypeFor<E> {
    static EnumType Make() {
        // The lambdas capture nothing, which is what lets them become plain function pointers. The
        // two for names stay null unless the enum is `Named`.
        EnumType::Calls calls{[](const void* v) { return std::int64_t(*static_cast<const E*>(v)); },
                              [](void* v, std::int64_t number) { *static_cast<E*>(v) = E(number); }, nullptr, nullptr};
        if constexpr (Named<E>) {
            calls.nameOf = [](std::int64_t number) { return NameOf(E(number)); };
            calls.fromName = [](std::string_view name, std::int64_t& number) {
                const auto value = FromName<E>(name);
                if (value) number = std::int64_t(*value);
                return value.has_value();
            };
        }
        return EnumType(calls);
    }
};

template <>
struct ValueTypeFor<Color> final : TypedValue<Color> {
    const char* Expected() const override { return "a colour like \"#ffcc00\""; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override { out.Text(As(value).ToText()); }
    void Text(Slot slot, std::string_view text, const ReadContext&) const override {
        // Parses straight into the target. A refusal passes on the text itself, so the message can
        // show what was wrong.
        if (!Color::Parse(text, As(slot))) Refuse(text);
    }
};

/// Reads and writes points and other short rows of numbers, such as [x, y].
template <class T, class Part, int Count>
struct TupleType : TypedValue<T> {
    using TypedValue<T>::As;
    // Tells only two sizes apart; a row of another length needs its own words here.
    const char* Expected() const override { return Count == 2 ? "two numbers" : "four numbers"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override {
        out.BeginArray();
        // Takes the address of each part, so `T` must have an `operator[]` that returns a
        // reference, not a copy.
        for (int i = 0; i < Count; ++i) TypeOf<Part>().Write(out, &As(value)[i], 0);
        out.EndArray();
    }
    // Nothing needs clearing, because a complete row overwrites every part.
    void BeginArray(Slot, const ReadContext&) const override {}
    Slot Element(Slot slot, int index, const ReadContext&) const override {
        // The index starts at 0, so for [1, 2, 3] in a row of two the third element arrives with
        // index 2 and is refused before an address past the end is formed.
        if (index >= Count) this->Refuse("more");
        return {&TypeOf<Part>(), &As(slot)[index], 0, nullptr};
    }
    // Rows that are too long were stopped in `Element`, so only short ones are left to catch: [1]
    // ends with a count of 1 where 2 are needed.
    void End(Slot, int count, const ReadContext&) const override {
        if (count != Count) this->Refuse("fewer");
    }
};
template <>
struct ValueTypeFor<Vec2> final : TupleType<Vec2, float, 2> {};
template <>
struct ValueTypeFor<Int2> final : TupleType<Int2, int, 2> {};
template <>
struct ValueTypeFor<glm::vec4> final : TupleType<glm::vec4, float, 4> {};

/// Writes texts that are JSON already. Nothing can be read into such a text; use a JSON tree for that.
template <>
struct ValueTypeFor<JsonText> final : TypedValue<JsonText> {
    const char* Expected() const override { return "nothing, since it is only written"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override { out.Part(As(value)); }
};

// Tells lists whose items can take the key of a JSON member as their `Id`; `IsPair` does the same
// for items made of a `Key` and a `Value`. An item type may satisfy both.
template <class T>
concept HasId = requires(T t) {
    t.Id;
};
template <class T>
concept IsPair = requires(T t) {
    t.Key, t.Value;
};

/// Writes the key of a C++ map's item: numbers and enums as texts, since JSON has no other keys.
template <class K>
void WriteKey(JsonWriter& out, const K& key) {
    // The order matters little for texts and enums, but the last branch takes all that is left:
    // the number 7 becomes the key "7", and an enum without names is written by its number.
    if constexpr (std::is_convertible_v<K, std::string_view>)
        out.Key(key);
    else if constexpr (Named<K>)
        out.Key(NameOf(key));
    else
        out.Key(std::to_string(std::int64_t(key)));
}
// Reads a key as if it were a text value of the key's type, so "7" fills a number and a name fills
// an enum, and an unsuitable key is refused like an unsuitable value. The slot has no type of its
// own because `Text` is called directly.
template <class K>
void ReadKey(K& key, std::string_view text, const ReadContext& context) {
    TypeOf<K>().Text({nullptr, &key, 0, nullptr}, text, context);
}

/// Resets a value in place to its type's default.
template <class T>
void Renew(void* value) {
    T& own = *static_cast<T*>(value);
    if constexpr (!std::is_default_constructible_v<T>) {
        (void)own;
    } else if constexpr (std::is_base_of_v<Watched, T> || !std::is_nothrow_default_constructible_v<T>) {
        // Assignment keeps the object itself alive, which watchers rely on. Types whose default
        // constructor may throw also come here: if it threw after the old object was destroyed,
        // the owner would later destroy a dead object. A type that cannot be assigned stays as it
        // is.
        if constexpr (std::is_move_assignable_v<T>) own = T{};  // others may be watching it
    } else {
        // Rebuilding in place needs no assignment operator, so it also works for types with
        // constant or reference members. It cannot stop halfway, because the constructor is known
        // not to throw.
        std::destroy_at(&own);
        std::construct_at(&own);
    }
}

// Serves all vectors without knowing their item type. What it needs is the item's size, the item's
// value type and a few functions on the untyped list.
class ListType final : public ValueType {
public:
    struct Calls {
        // The step in bytes from one item to the next. Items lie side by side, so with 4-byte
        // items the fourth starts 12 bytes after the first.
        std::size_t itemSize;
        const ValueType& (*item)();
        std::pair<const void*, std::size_t> (*items)(const void* list);  // the first item, and how many there are
        // Appends a default item and returns its address. The address holds only until the next
        // item is added, since a growing vector moves its items.
        void* (*add)(void* list);
        void (*clear)(void* list);
        // `setId`, `writePairs` and `pair` are only set for lists whose items have an Id, or consist of a Key and a
        // Value.
        void (*setId)(void* item, std::string_view key, const ReadContext&) = nullptr;
        // Writes keys and values only, so an object must already be open in the writer.
        void (*writePairs)(JsonWriter&, const void* list, FieldFlags) = nullptr;
        Slot (*pair)(void* item, std::string_view key, const ReadContext&) = nullptr;
    };
    explicit ListType(const Calls& calls) : _calls(calls) {}
    const char* Expected() const override { return "a list"; }
    // A list answers with the field table of its items, and a list of lists therefore with that of
    // the innermost items.
    const FieldTable* Table() const override { return _calls.item().Table(); }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override;
    bool IsDefault(const void* value) const override { return _calls.items(value).second == 0; }
    void Null(Slot slot, const ReadContext&) const override;
    void Text(Slot slot, std::string_view text, const ReadContext&) const override;
    void BeginArray(Slot slot, const ReadContext&) const override;
    Slot Element(Slot slot, int index, const ReadContext&) const override;
    void BeginObject(Slot slot, const ReadContext&) const override;
    Slot Member(Slot slot, std::string_view key, const ReadContext&) const override;
    /// Sets the Id of a list's item to the item's key in the JSON text, even when the item itself holds another Id.
    /// Only for fields with the flag `RowsWithId`.
    void EndMember(Slot slot, std::string_view key, const ReadContext&) const override;

private:
    Slot Add(Slot slot, std::string_view key, const ReadContext& context) const;
    Calls _calls;
};
// Leaves out `std::vector<bool>`, which packs its items into bits: they have no address that a
// slot could point to.
template <class T>
requires(!std::is_same_v<T, bool>) struct ValueTypeFor<std::vector<T>> {
    static ListType Make() {
        using List = std::vector<T>;
        // Passes `TypeOf<T>` as a function and does not call it. A record may hold a list of its
        // own kind, and calling it here would enter the initialisation of a static object that is
        // still being made.
        ListType::Calls calls{sizeof(T), &TypeOf<T>,
                              [](const void* list) {
                                  const List& own = *static_cast<const List*>(list);
                                  return std::pair<const void*, std::size_t>(own.data(), own.size());
                              },
                              [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); },
                              [](void* list) { static_cast<List*>(list)->clear(); }};
        if constexpr (HasId<T>)
            calls.setId = [](void* item, std::string_view key, const ReadContext& context) {
                // Overwrites whatever `Id` the item has: for {"7": {...}} a numeric `Id` becomes
                // 7.
                ReadKey(static_cast<T*>(item)->Id, key, context);
            };
        if constexpr (IsPair<T>) {
            calls.writePairs = [](JsonWriter& out, const void* list, FieldFlags flags) {
                // Keeps the list's order and writes repeated keys as often as they occur, unlike a
                // map, which holds each key once.
                for (const T& item : *static_cast<const List*>(list)) {
                    WriteKey(out, item.Key);
                    TypeOf<decltype(item.Value)>().Write(out, &item.Value, flags);
                }
            };
            // Stores the key at once and returns a slot for the value, which the reader fills
            // next: for {"a": 5} `Key` becomes "a" and then 5 goes into `Value`.
            calls.pair = [](void* item, std::string_view key, const ReadContext& context) {
                T& pair = *static_cast<T*>(item);
                ReadKey(pair.Key, key, context);
                return Slot{&TypeOf<decltype(pair.Value)>(), &pair.Value};
            };
        }
        return ListType(calls);
    }
};

/// Reads and writes maps with text, number or enum keys, which JSON writes as texts.
class MapType final : public ValueType {
public:
    struct Calls {
        // A function for the same reason as in lists: a map's items may contain maps of the same
        // type.
        const ValueType& (*item)();
        void (*write)(JsonWriter&, const void* map, const ValueType& item, FieldFlags);
        void* (*member)(void* map, std::string_view key, const ReadContext&);
        bool (*isEmpty)(const void* map);
        void (*clear)(void* map);
    };
    explicit MapType(const Calls& calls) : _calls(calls) {}
    const char* Expected() const override { return "an object"; }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override;
    bool IsDefault(const void* value) const override { return _calls.isEmpty(value); }
    void Null(Slot slot, const ReadContext&) const override;
    // Does not clear the map, so entries that are already there are still present when the members
    // arrive.
    void BeginObject(Slot, const ReadContext&) const override {}
    Slot Member(Slot slot, std::string_view key, const ReadContext& context) const override;
    // Accepts an empty array, which some servers write for an empty map, but no array with elements.
    void BeginArray(Slot slot, const ReadContext&) const override;
    Slot Element(Slot, int, const ReadContext&) const override { Refuse("an array"); }

private:
    Calls _calls;
};
// Works for any map that can be iterated as pairs, indexed by key and assigned from an empty one.
template <class K, class V, class Map>
struct MapTypeFor {
    static MapType Make() {
        return MapType({&TypeOf<V>,
                        [](JsonWriter& out, const void* map, const ValueType& type, FieldFlags flags) {
                            for (const auto& [key, item] : *static_cast<const Map*>(map)) {
                                WriteKey(out, key);
                                type.Write(out, &item, flags);
                            }
                        },
                        [](void* map, std::string_view text, const ReadContext& context) -> void* {
                            // The key is read before the map is touched, so a refused key adds no
                            // entry. A key that is already present gives its existing item, so a
                            // repeated member is read into the same value again.
                            K key{};
                            ReadKey(key, text, context);
                            return &(*static_cast<Map*>(map))[key];
                        },
                        [](const void* map) {
                            const Map& own = *static_cast<const Map*>(map);
                            return own.begin() == own.end();
                        },
                        [](void* map) { *static_cast<Map*>(map) = Map{}; }});
    }
};
template <class K, class V>
struct ValueTypeFor<OrderedMap<K, V>> : MapTypeFor<K, V, OrderedMap<K, V>> {};
// Matches only maps with the standard order and allocator; a map with its own comparison needs
// another specialisation.
template <class K, class V>
struct ValueTypeFor<std::map<K, V>> : MapTypeFor<K, V, std::map<K, V>> {};

// Passes whatever it receives to the inner type, after making sure that there is a value to
// receive it. An empty optional is therefore filled even if the inner type then refuses the input.
class OptionalType final : public ValueType {
public:
    struct Calls {
        const ValueType& (*inner)();
        const void* (*get)(const void* optional);  // null when it is empty
        void* (*fill)(void* optional);
        void (*clear)(void* optional);
    };
    explicit OptionalType(const Calls& calls) : _calls(calls) {}
    const char* Expected() const override { return _calls.inner().Expected(); }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override;
    // Only an empty optional is default: one that holds 0 or "" is not, which keeps "not given"
    // apart from "given as zero".
    bool IsDefault(const void* value) const override { return !_calls.get(value); }
    void Null(Slot slot, const ReadContext&) const override;
    void Bool(Slot s, bool v, const ReadContext& c) const override { _calls.inner().Bool(Fill(s), v, c); }
    void Int(Slot s, std::int64_t v, const ReadContext& c) const override { _calls.inner().Int(Fill(s), v, c); }
    void Float(Slot s, double v, const ReadContext& c) const override { _calls.inner().Float(Fill(s), v, c); }
    void Text(Slot s, std::string_view v, const ReadContext& c) const override { _calls.inner().Text(Fill(s), v, c); }
    void BeginObject(Slot s, const ReadContext& c) const override { _calls.inner().BeginObject(Fill(s), c); }
    Slot Member(Slot s, std::string_view k, const ReadContext& c) const override {
        return _calls.inner().Member(Fill(s), k, c);
    }
    void EndMember(Slot s, std::string_view k, const ReadContext& c) const override {
        _calls.inner().EndMember(Fill(s), k, c);
    }
    void BeginArray(Slot s, const ReadContext& c) const override { _calls.inner().BeginArray(Fill(s), c); }
    Slot Element(Slot s, int i, const ReadContext& c) const override { return _calls.inner().Element(Fill(s), i, c); }
    void End(Slot s, int n, const ReadContext& c) const override { _calls.inner().End(Fill(s), n, c); }

private:
    // Called anew for each step of one value. `fill` makes a value only when there is none, so
    // `BeginArray`, `Element` and `End` all reach the same one. The field's flags go along to the
    // inner type.
    Slot Fill(Slot slot) const { return {&_calls.inner(), _calls.fill(slot.target), slot.flags, nullptr}; }
    Calls _calls;
};
template <class T>
struct ValueTypeFor<std::optional<T>> {
    static OptionalType Make() {
        using Optional = std::optional<T>;
        return OptionalType({&TypeOf<T>,
                             [](const void* value) -> const void* {
                                 const Optional& own = *static_cast<const Optional*>(value);
                                 return own ? &*own : nullptr;
                             },
                             [](void* value) -> void* {
                                 Optional& own = *static_cast<Optional*>(value);
                                 // An existing value is kept, not replaced, so parts that were
                                 // read earlier survive. Making a new one needs a default
                                 // constructor.
                                 return own ? &*own : &own.emplace();
                             },
                             [](void* value) { static_cast<Optional*>(value)->reset(); }});
    }
};

/// Reads and writes any JSON value, which is kept as a tree. Readers hand the value over whole: see `ReadJson`.
template <>
struct ValueTypeFor<Json> final : ValueType {
    const char* Expected() const override { return "anything"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override;
    bool IsDefault(const void* value) const override;
};

/// Reads and writes records, that is, classes with a field table, as JSON objects.
class RecordType final : public ValueType {
public:
    struct Calls {
        const FieldTable& (*table)();
        void (*renew)(void* record);
        bool (*isDefault)(const void* record);  // null for records that cannot be compared
    };
    explicit RecordType(const Calls& calls) : _calls(calls) {}
    const char* Expected() const override { return "an object"; }
    const FieldTable* Table() const override { return &_calls.table(); }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override;
    bool IsDefault(const void* value) const override { return _calls.isDefault && _calls.isDefault(value); }
    void Null(Slot slot, const ReadContext&) const override;
    // Nothing is reset when an object begins, so fields that the JSON does not mention are not
    // touched here.
    void BeginObject(Slot, const ReadContext&) const override {}
    Slot Member(Slot slot, std::string_view key, const ReadContext& context) const override;
    void BeginArray(Slot slot, const ReadContext&) const override;
    // Refuses at the first element, so no array with content can be read into a record.
    Slot Element(Slot, int, const ReadContext&) const override { Refuse("an array"); }

private:
    Calls _calls;
};
template <Described T>
struct ValueTypeFor<T> {
    static RecordType Make() {
        RecordType::Calls calls{&TableOf<T>, &Renew<T>, nullptr};
        // Compares with a freshly made record, so the initial values of its fields count, not
        // zeros: with `int Count = 3`, a record holding 3 is default and one holding 0 is not.
        // Without `==` the function stays null and no record of the type counts as default.
        if constexpr (std::equality_comparable<T>)
            calls.isDefault = [](const void* record) { return *static_cast<const T*>(record) == T{}; };
        return RecordType(calls);
    }
};
