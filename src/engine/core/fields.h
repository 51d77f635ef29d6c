#pragma once
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/core/json.h"
#include "engine/core/ordered_map.h"

/// Field tables: each record says once what its fields are called, and saves, design data, server answers, templates
/// and the debug console all read that one table.
///
///     static void Describe(Fields<CraftSave>& f) {
///         f.Base<SaveObject>();                                  // one field, one statement
///         f("Recipe", &CraftSave::Recipe);
///         f("EndTime", &CraftSave::_endTime, OmitDefault);
///     }
///
/// `ToJson(record)` writes the fields in the order of the table; `FromJson(text, record)` reads into what the record
/// holds, ignores unknown members, and names the field in every error. Two keys may lead to one member: the later one
/// in the text wins.

using FieldFlags = unsigned;
enum : FieldFlags {
    OmitDefault = 1,  // not written while it holds its type's default (0, "", empty)
    // `RowsOrObject`: in JSON, a list may stand as an array or as an object. An object's members are appended in their
    // order, an array replaces the list, an empty array keeps what is there, and a text and null empty the list. For
    // maps and records it means that an empty array keeps what is there.
    RowsOrObject = 2,
    RowsWithId = 4,   // with RowsOrObject: the member's key becomes each item's Id, and a text is refused
    ByName = 8,       // enums are written by name; they are always read by name or number
    IgnoreNull = 16,  // null keeps what is there
    ReadOnly = 32,    // read, never written: older names of a field
    // `RowsAsPairs`: a list of {Key, Value}, read from {"3": "x"} or from ["x"], which counts its keys from 0, and
    // written as an object.
    RowsAsPairs = 64,
    // `ByHand`: the record's table only lists the field, which other code reads and writes. Further flags, from 256 on,
    // belong to the classes that describe their records.
    ByHand = 128
};

class Object;

/// How JSON is read into records: what names of objects stand for, and whether the letter case of members counts.
struct ReadContext {
    ReadContext() = default;
    virtual ~ReadContext() = default;
    /// Finds the object of the scene that "#name" stands for in a template, or null.
    virtual Object* Resolve(std::string_view) const { return nullptr; }
    bool IgnoreCase = false;  // of member names
};

class ValueType;
struct Slot {
    const ValueType* type = nullptr;
    void* target = nullptr;
    FieldFlags flags = 0;
    const struct Field* setter = nullptr;  // of a field that is set by a function, with its record as `target`
};

/// How one C++ type is written to JSON and read from it, piece by piece; an unexpected piece ends in a `JsonError`.
class ValueType {
public:
    virtual ~ValueType() = default;
    virtual const char* Expected() const = 0;  // for errors: "expected a whole number"
    /// The field table of a record, or of the records in a list; null for other types.
    virtual const class FieldTable* Table() const { return nullptr; }

    virtual void Write(JsonWriter& out, const void* value, FieldFlags flags) const = 0;
    virtual bool IsDefault(const void* value) const = 0;

    virtual void Null(Slot, const ReadContext&) const { Refuse("null"); }
    virtual void Bool(Slot, bool, const ReadContext&) const { Refuse("a truth value"); }
    virtual void Int(Slot, std::int64_t, const ReadContext&) const { Refuse("a number"); }
    virtual void Float(Slot, double, const ReadContext&) const { Refuse("a number"); }
    virtual void Text(Slot, std::string_view, const ReadContext&) const { Refuse("a text"); }
    virtual void BeginObject(Slot, const ReadContext&) const { Refuse("an object"); }
    /// Returns where to store the value of a JSON object's member; a slot without a type skips the value.
    virtual Slot Member(Slot, std::string_view, const ReadContext&) const { return {}; }
    /// Called when a JSON object's member has been read that is itself an object or an array.
    virtual void EndMember(Slot, std::string_view, const ReadContext&) const {}
    virtual void BeginArray(Slot, const ReadContext&) const { Refuse("an array"); }
    virtual Slot Element(Slot, int, const ReadContext&) const { return {}; }
    /// Called when a JSON array or object is complete, with the number of its elements or members.
    virtual void End(Slot, int, const ReadContext&) const {}

protected:
    [[noreturn]] void Refuse(std::string_view got) const;
};

template <class T>
const ValueType& TypeOf();  // the one `ValueType` of T

template <class T>
std::string ToJson(const T& value) {
    JsonWriter out;
    TypeOf<T>().Write(out, &value, 0);
    return out.Take();
}
/// Reads JSON into a value without building a tree. Throws a `JsonError` that names the place of the mistake; what was
/// read until then stays.
void ReadJson(std::string_view text, Slot into, const ReadContext& context = {});
void ReadJson(const Json& tree, Slot into, const ReadContext& context = {});
template <class T>
void FromJson(std::string_view text, T& into, const ReadContext& context = {}) {
    ReadJson(text, Slot{&TypeOf<T>(), &into, 0}, context);
}
template <std::same_as<Json> J, class T>  // takes only trees: a text would be converted to one
void FromJson(const J& tree, T& into, const ReadContext& context = {}) {
    ReadJson(tree, Slot{&TypeOf<T>(), &into, 0}, context);
}

// ---- the table of one class

/// Any C++ pointer to a member, kept as plain bytes. A function kept beside them knows the pointer's type.
struct MemberBytes {
    alignas(std::max_align_t) unsigned char bytes[16] = {};
    template <class P>
    static MemberBytes Of(P pointer) {
        static_assert(sizeof(P) <= sizeof(bytes));
        MemberBytes m;
        std::memcpy(m.bytes, &pointer, sizeof pointer);
        return m;
    }
    template <class P>
    P As() const {
        P pointer;
        std::memcpy(&pointer, bytes, sizeof pointer);
        return pointer;
    }
};

struct Field {
    std::string name;
    const ValueType* type;
    FieldFlags flags;
    std::ptrdiff_t offset;  // from the record to the member, or to the base class that `set` knows
    MemberBytes setter;
    void (*set)(void* owner, const MemberBytes&, const Json&, const ReadContext&);  // null for plain members

    void* At(void* record) const { return static_cast<char*>(record) + offset; }
    /// Sets the field of a record from a JSON tree, by the field's setter where it has one.
    void Set(void* record, const Json& value, const ReadContext& context) const;
};

/// A method of a component that buttons, pointer events and animation clips call by name, with at most one argument.
struct Method {
    std::string name;
    std::ptrdiff_t base;
    MemberBytes member;
    void (*call)(void* owner, const MemberBytes&, const Json* argument);
    void Call(void* record, const Json* argument) const { call(static_cast<char*>(record) + base, member, argument); }
};

/// An `Event<>` of a component, to which templates bind methods.
struct EventField {
    std::string name;
    std::ptrdiff_t base;
    MemberBytes member;
    Event<>& (*at)(void* owner, const MemberBytes&);
    Event<>& At(void* record) const { return at(static_cast<char*>(record) + base, member); }
};

class FieldTable {
public:
    const Field* Find(std::string_view name, bool ignoreCase = false) const;
    const Method* FindMethod(std::string_view name) const;
    const EventField* FindEvent(std::string_view name) const;

    // The functions that add fields are not inline, so that a table of thirty fields is thirty calls and not a page of
    // machine code.
    void AddField(const char* name, const ValueType& type, FieldFlags flags, std::ptrdiff_t offset);
    void AddSetter(const char* name, const ValueType& type, std::ptrdiff_t base, const MemberBytes& setter,
                   decltype(Field::set) set);
    void AddMethod(const char* name, std::ptrdiff_t base, const MemberBytes& method, decltype(::Method::call) call);
    void AddEvent(const char* name, std::ptrdiff_t base, const MemberBytes& event, decltype(EventField::at) at);

    std::vector<Field> fields;
    std::vector<Method> methods;
    std::vector<EventField> events;
};

template <class T>
class Fields {
public:
    explicit Fields(FieldTable& table, std::ptrdiff_t base = 0) : _table(table), _base(base) {}

    template <class B>
    void Base() {
        static_assert(std::is_base_of_v<B, T>);
        // Measures how far the base class lies from the start of T. Any address will do: a cast to a plain base class
        // adds a constant.
        auto* probe = reinterpret_cast<T*>(std::uintptr_t(4096));
        Fields<B> inherited(_table,
                            _base + (reinterpret_cast<char*>(static_cast<B*>(probe)) - reinterpret_cast<char*>(probe)));
        B::Describe(inherited);
    }

    template <class V, class C>
    requires(!std::is_function_v<V>) void operator()(const char* name, V C::*member, FieldFlags flags = 0) {
        // Reads the member's distance from the object's start out of the pointer to it, which is just that in the ABI
        // of every system that we build for. One function for each of thousands of fields would cost minutes of
        // compiling.
        V T::*own = member;
        std::ptrdiff_t offset = 0;
        static_assert(sizeof own == sizeof offset);
        std::memcpy(&offset, &own, sizeof offset);
        _table.AddField(name, TypeOf<std::remove_const_t<V>>(), flags, _base + offset);
    }
    /// Adds a field that is set through a function, for components that have to react; it is read from templates and
    /// never written.
    template <class V, class C>
    void operator()(const char* name, void (C::*setter)(V)) {
        using Value = std::remove_cvref_t<V>;
        using Setter = void (T::*)(V);
        _table.AddSetter(name, TypeOf<Value>(), _base, MemberBytes::Of<Setter>(setter),
                         [](void* owner, const MemberBytes& m, const Json& json, const ReadContext& context) {
                             Value value{};
                             FromJson(json, value, context);
                             (static_cast<T*>(owner)->*m.As<Setter>())(std::move(value));
                         });
    }

    template <class C>
    void Method(const char* name, void (C::*method)()) {
        using Call = void (T::*)();
        _table.AddMethod(
            name, _base, MemberBytes::Of<Call>(method),
            [](void* owner, const MemberBytes& m, const Json*) { (static_cast<T*>(owner)->*m.As<Call>())(); });
    }
    template <class C, class V>
    void Method(const char* name, void (C::*method)(V)) {
        using Call = void (T::*)(V);
        _table.AddMethod(name, _base, MemberBytes::Of<Call>(method),
                         [](void* owner, const MemberBytes& m, const Json* argument) {
                             std::remove_cvref_t<V> value{};
                             if (argument) FromJson(*argument, value);
                             (static_cast<T*>(owner)->*m.As<Call>())(std::move(value));
                         });
    }
    template <class C>
    void Event(const char* name, ::Event<> C::*event) {
        _table.AddEvent(name, _base, MemberBytes::Of<::Event<> T::*>(event),
                        [](void* owner, const MemberBytes& m) -> ::Event<>& {
                            return static_cast<T*>(owner)->*m.As<::Event<> T::*>();
                        });
    }

private:
    FieldTable& _table;
    std::ptrdiff_t _base;
};

template <class T>
concept Described = requires(Fields<T>& f) {
    T::Describe(f);
};

template <Described T>
const FieldTable& TableOf() {
    static const FieldTable table = [] {
        FieldTable t;
        Fields<T> fields(t);
        T::Describe(fields);
        return t;
    }();
    return table;
}

#include "engine/core/value_types.h"
