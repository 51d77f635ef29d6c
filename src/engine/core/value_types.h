#pragma once
// The types that fields can have; included by fields.h.
#include <array>
#include <charconv>
#include <map>

/// Enums get their texts from a function beside them:
///     inline auto Names(Side) { return EnumNames<Side>{{"None", Side::None}, {"Up", Side::Up}}; }
template <class E>
using EnumNames = std::vector<std::pair<const char*, E>>;
template <class E>
concept Named = std::is_enum_v<E> && requires(E e) { Names(e); };

template <Named E>
const EnumNames<E>& NamesOf() {
    static const EnumNames<E> names = Names(E{});
    return names;
}
template <Named E>
std::string_view NameOf(E value) {
    for (const auto& [name, v] : NamesOf<E>())
        if (v == value) return name;
    return {};
}
template <Named E>
std::optional<E> FromName(std::string_view name) {
    for (const auto& [n, value] : NamesOf<E>())
        if (name == n) return value;
    return std::nullopt;
}

template <class T>
struct ValueTypeFor;

template <class T>
const ValueType& TypeOf() {
    static const ValueTypeFor<T> type;
    return type;
}

/// Casts done once: the rest of a type's code sees its own `T`.
template <class T>
struct TypedValue : ValueType {
    static T& As(const Slot& slot) { return *static_cast<T*>(slot.target); }
    static const T& As(const void* value) { return *static_cast<const T*>(value); }
    bool IsDefault(const void* value) const override {
        if constexpr (requires(const T& list) { list.begin() == list.end(); })
            return As(value).begin() == As(value).end();  // their items need not be comparable
        else if constexpr (std::equality_comparable<T>)
            return As(value) == T{};
        else
            return false;
    }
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
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override { As(slot) = value != 0; }
    void Text(Slot slot, std::string_view value, const ReadContext&) const override {
        if (value != "true" && value != "false" && value != "0" && value != "1") Refuse("another text");
        As(slot) = value == "true" || value == "1";
    }
};

/// Numbers also come as texts: servers and tables write them so.
template <class T>
    requires std::is_arithmetic_v<T>
struct ValueTypeFor<T> final : TypedValue<T> {
    using TypedValue<T>::As;
    const char* Expected() const override { return std::is_integral_v<T> ? "a whole number" : "a number"; }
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
        if constexpr (std::is_integral_v<T>)
            if (!std::in_range<T>(value)) this->Refuse("one that is too large");
        As(slot) = T(value);
    }
    void Float(Slot slot, double value, const ReadContext&) const override {
        if constexpr (std::is_integral_v<T>)
            if (!(value >= -9.2e18 && value <= 9.2e18)) this->Refuse("one that is too large");
        if constexpr (std::is_integral_v<T>)
            Int(slot, std::int64_t(value), {});
        else
            As(slot) = T(value);
    }
    void Text(Slot slot, std::string_view text, const ReadContext& context) const override {
        double value = 0;
        std::int64_t whole = 0;
        const char* end = text.data() + text.size();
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
    void Bool(Slot slot, bool value, const ReadContext&) const override { As(slot) = value ? "true" : "false"; }
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override { As(slot) = std::to_string(value); }
    void Float(Slot slot, double value, const ReadContext&) const override {
        JsonWriter text;
        text.Float(value);
        As(slot) = text.Take();
    }
};

template <class E>
    requires std::is_enum_v<E>
struct ValueTypeFor<E> final : TypedValue<E> {
    using TypedValue<E>::As;
    const char* Expected() const override { return "one of the known names, or its number"; }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override {
        if constexpr (Named<E>)
            if (flags & ByName)
                if (const auto name = NameOf(As(value)); !name.empty()) return out.Text(name);
        out.Int(std::int64_t(As(value)));
    }
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override { As(slot) = E(value); }
    void Text(Slot slot, std::string_view text, const ReadContext&) const override {
        if constexpr (Named<E>)
            if (const auto value = FromName<E>(text)) {
                As(slot) = *value;
                return;
            }
        std::int64_t number = 0;
        const char* end = text.data() + text.size();
        if (text.empty() || std::from_chars(text.data(), end, number).ptr != end) this->Refuse(text);
        As(slot) = E(number);
    }
};

template <>
struct ValueTypeFor<Color> final : TypedValue<Color> {
    const char* Expected() const override { return "a colour like \"#ffcc00\""; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override { out.Text(As(value).ToText()); }
    void Text(Slot slot, std::string_view text, const ReadContext&) const override {
        if (!Color::Parse(text, As(slot))) Refuse(text);
    }
};

/// Short rows of numbers: [x, y].
template <class T, class Part, int Count>
struct TupleType : TypedValue<T> {
    using TypedValue<T>::As;
    const char* Expected() const override { return Count == 2 ? "two numbers" : "four numbers"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override {
        out.BeginArray();
        for (int i = 0; i < Count; ++i) TypeOf<Part>().Write(out, &As(value)[i], 0);
        out.EndArray();
    }
    void BeginArray(Slot, const ReadContext&) const override {}
    Slot Element(Slot slot, int index, const ReadContext&) const override {
        if (index >= Count) this->Refuse("more");
        return {&TypeOf<Part>(), &As(slot)[index], 0, nullptr};
    }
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

/// JSON that has been written before. Nothing is read into it: a tree does that.
template <>
struct ValueTypeFor<JsonText> final : TypedValue<JsonText> {
    const char* Expected() const override { return "nothing, since it is only written"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override { out.Part(As(value)); }
};

template <class T>
concept HasId = requires(T t) { t.Id; };
template <class T>
concept IsPair = requires(T t) { t.Key, t.Value; };

/// JSON has only texts as keys; numbers and enums turn into some.
template <class K>
void WriteKey(JsonWriter& out, const K& key) {
    if constexpr (std::is_convertible_v<K, std::string_view>)
        out.Key(key);
    else if constexpr (Named<K>)
        out.Key(NameOf(key));
    else
        out.Key(std::to_string(std::int64_t(key)));
}
template <class K>
void ReadKey(K& key, std::string_view text, const ReadContext& context) {
    TypeOf<K>().Text({nullptr, &key, 0, nullptr}, text, context);
}

template <class T>
struct ValueTypeFor<std::vector<T>> final : TypedValue<std::vector<T>> {
    using TypedValue<std::vector<T>>::As;
    const char* Expected() const override { return "a list"; }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override {
        if constexpr (IsPair<T>)
            if (flags & RowsAsPairs) {
                out.BeginObject();
                for (const T& item : As(value)) {
                    WriteKey(out, item.Key);
                    TypeOf<decltype(item.Value)>().Write(out, &item.Value, flags & ByName);
                }
                return out.EndObject();
            }
        out.BeginArray();
        for (const T& item : As(value)) TypeOf<T>().Write(out, &item, flags & ByName);
        out.EndArray();
    }
    void BeginArray(Slot slot, const ReadContext&) const override {
        if (!(slot.flags & RowsOrObject)) As(slot).clear();
    }
    Slot Element(Slot slot, int index, const ReadContext&) const override {
        auto& list = As(slot);
        if (index == 0) list.clear();
        if constexpr (IsPair<T>)
            if (slot.flags & RowsAsPairs) {
                T& item = list.emplace_back();
                item.Key = index;
                return {&TypeOf<decltype(item.Value)>(), &item.Value, slot.flags & ByName, nullptr};
            }
        if constexpr (std::is_same_v<T, bool>) {
            this->Refuse("truth values, which are kept as numbers");
        } else {
            return {&TypeOf<T>(), &list.emplace_back(), slot.flags & ByName, nullptr};
        }
    }
    void BeginObject(Slot slot, const ReadContext&) const override {
        if (!(slot.flags & (RowsOrObject | RowsAsPairs))) this->Refuse("an object");
    }
    Slot Member(Slot slot, [[maybe_unused]] std::string_view key, const ReadContext& context) const override {
        if constexpr (!std::is_same_v<T, bool>) {
            T& item = As(slot).emplace_back();
            if constexpr (IsPair<T>)
                if (slot.flags & RowsAsPairs) {
                    ReadKey(item.Key, key, context);
                    return {&TypeOf<decltype(item.Value)>(), &item.Value, slot.flags & ByName, nullptr};
                }
            return {&TypeOf<T>(), &item, slot.flags & ByName, nullptr};
        }
        return {};
    }
    /// The key goes before an Id that the item itself may hold.
    void EndMember(Slot slot, [[maybe_unused]] std::string_view key, [[maybe_unused]] const ReadContext& context) const override {
        if constexpr (HasId<T>)
            if (slot.flags & RowsWithId) ReadKey(As(slot).back().Id, key, context);
    }
    void Text(Slot slot, std::string_view, const ReadContext&) const override {
        if (!(slot.flags & RowsOrObject) || slot.flags & RowsWithId) this->Refuse("a text");
        As(slot).clear();
    }
};

/// Maps with text, number or enum keys, which JSON writes as texts.
template <class K, class V, class Map>
struct MapType : TypedValue<Map> {
    using TypedValue<Map>::As;
    const char* Expected() const override { return "an object"; }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override {
        out.BeginObject();
        for (const auto& [key, item] : As(value)) {
            WriteKey(out, key);
            TypeOf<V>().Write(out, &item, flags & ByName);
        }
        out.EndObject();
    }
    void BeginObject(Slot, const ReadContext&) const override {}
    Slot Member(Slot slot, std::string_view text, const ReadContext& context) const override {
        K key{};
        ReadKey(key, text, context);
        return {&TypeOf<V>(), &As(slot)[key], slot.flags & ByName, nullptr};
    }
    // An empty map may come as an empty array from a server that does not know the difference.
    void BeginArray(Slot slot, const ReadContext&) const override {
        if (!(slot.flags & RowsOrObject)) this->Refuse("an array");
    }
    Slot Element(Slot, int, const ReadContext&) const override {
        this->Refuse("an array");
        return {};
    }
};
template <class K, class V>
struct ValueTypeFor<OrderedMap<K, V>> final : MapType<K, V, OrderedMap<K, V>> {};
template <class K, class V>
struct ValueTypeFor<std::map<K, V>> final : MapType<K, V, std::map<K, V>> {};

template <class T>
struct ValueTypeFor<std::optional<T>> final : TypedValue<std::optional<T>> {
    using TypedValue<std::optional<T>>::As;
    const ValueType& Inner() const { return TypeOf<T>(); }
    static Slot Fill(Slot slot) {
        auto& value = As(slot);
        if (!value) value.emplace();
        return {&TypeOf<T>(), &*value, slot.flags, nullptr};
    }
    const char* Expected() const override { return Inner().Expected(); }
    void Write(JsonWriter& out, const void* value, FieldFlags flags) const override {
        if (As(value))
            Inner().Write(out, &*As(value), flags);
        else
            out.Null();
    }
    void Bool(Slot s, bool v, const ReadContext& c) const override { Inner().Bool(Fill(s), v, c); }
    void Int(Slot s, std::int64_t v, const ReadContext& c) const override { Inner().Int(Fill(s), v, c); }
    void Float(Slot s, double v, const ReadContext& c) const override { Inner().Float(Fill(s), v, c); }
    void Text(Slot s, std::string_view v, const ReadContext& c) const override { Inner().Text(Fill(s), v, c); }
    void BeginObject(Slot s, const ReadContext& c) const override { Inner().BeginObject(Fill(s), c); }
    Slot Member(Slot s, std::string_view k, const ReadContext& c) const override { return Inner().Member(Fill(s), k, c); }
    void EndMember(Slot s, std::string_view k, const ReadContext& c) const override { Inner().EndMember(Fill(s), k, c); }
    void BeginArray(Slot s, const ReadContext& c) const override { Inner().BeginArray(Fill(s), c); }
    Slot Element(Slot s, int i, const ReadContext& c) const override { return Inner().Element(Fill(s), i, c); }
    void End(Slot s, int n, const ReadContext& c) const override { Inner().End(Fill(s), n, c); }
};

/// Whatever the text holds, kept as a tree. Readers hand it over whole: see `ReadJson`.
template <>
struct ValueTypeFor<Json> final : ValueType {
    const char* Expected() const override { return "anything"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override;
    bool IsDefault(const void* value) const override;
};

template <Described T>
struct ValueTypeFor<T> final : TypedValue<T> {
    using TypedValue<T>::As;
    const char* Expected() const override { return "an object"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override {
        out.BeginObject();
        for (const Field& field : TableOf<T>().fields) {
            if (field.flags & ReadOnly) continue;
            const void* member = field.At(const_cast<void*>(value));
            if (field.flags & OmitDefault && field.type->IsDefault(member)) continue;
            out.Key(field.name);
            field.type->Write(out, member, field.flags);
        }
        out.EndObject();
    }
    void BeginObject(Slot, const ReadContext&) const override {}
    Slot Member(Slot slot, std::string_view key, const ReadContext& context) const override {
        const Field* field = TableOf<T>().Find(key, context.IgnoreCase);
        if (!field) return {};
        if (field->set) return {&TypeOf<Json>(), slot.target, 0, field};
        return {field->type, field->At(slot.target), field->flags, nullptr};
    }
    void BeginArray(Slot slot, const ReadContext&) const override {
        if (!(slot.flags & RowsOrObject)) this->Refuse("an array");
    }
    Slot Element(Slot, int, const ReadContext&) const override {
        this->Refuse("an array");
        return {};
    }
};
