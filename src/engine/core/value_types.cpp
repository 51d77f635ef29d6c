/*
 * Writes enums, lists, maps, optional values and records as JSON and stores what is read from JSON
 * in them. The code sees values through untyped pointers and leaves what depends on the C++ type
 * to the functions in `_calls`. In reading, a `Slot` carries the target with its type and flags,
 * and `Element` and `Member` answer with the slot for the value inside. `IgnoreNull` makes a null
 * leave the old value alone.
 */
#include "engine/core/fields.h"

// ---- enums

void EnumType::Write(JsonWriter& out, const void* value, FieldFlags flags) const {
    const std::int64_t number = _calls.get(value);
    // Values without a name are written as numbers even when names are asked for, so nothing is
    // lost.
    if (flags & ByName && _calls.nameOf)
        if (const auto name = _calls.nameOf(number); !name.empty()) return out.Text(name);
    out.Int(number);
}
void EnumType::Null(Slot slot, const ReadContext&) const {
    if (!(slot.flags & IgnoreNull)) _calls.set(slot.target, 0);
}
void EnumType::Text(Slot slot, std::string_view text, const ReadContext&) const {
    std::int64_t number = 0;
    // A known name goes first. Otherwise the text must be a number up to its last character: "12"
    // passes, "12x" goes to `Refuse`.
    if (!_calls.fromName || !_calls.fromName(text, number)) {
        const char* end = text.data() + text.size();
        if (text.empty() || std::from_chars(text.data(), end, number).ptr != end) Refuse(text);
    }
    _calls.set(slot.target, number);
}

// ---- lists

void ListType::Write(JsonWriter& out, const void* value, FieldFlags flags) const {
    if (flags & RowsAsPairs && _calls.writePairs) {
        out.BeginObject();
        _calls.writePairs(out, value, flags & ByName);
        return out.EndObject();
    }
    out.BeginArray();
    const ValueType& type = _calls.item();
    const auto [first, count] = _calls.items(value);
    // The items lie side by side, so the address of each follows from the item size. They inherit
    // `ByName` alone, as the other flags concern the list itself.
    for (std::size_t i = 0; i < count; ++i)
        type.Write(out, static_cast<const char*>(first) + i * _calls.itemSize, flags & ByName);
    out.EndArray();
}
void ListType::Null(Slot slot, const ReadContext&) const {
    if (!(slot.flags & IgnoreNull)) _calls.clear(slot.target);
}
void ListType::Text(Slot slot, std::string_view, const ReadContext&) const {
    // With `RowsOrObject` but without `RowsWithId`, a text in place of the rows stands for an
    // empty list, whatever it says.
    if (!(slot.flags & RowsOrObject) || slot.flags & RowsWithId) Refuse("a text");
    _calls.clear(slot.target);
}
Slot ListType::Add(Slot slot, std::string_view key, const ReadContext& context) const {
    void* item = _calls.add(slot.target);
    // In a list of pairs, `pair` chooses from the key where in the new item the value goes.
    // Otherwise the value fills the whole item.
    Slot into = slot.flags & RowsAsPairs && _calls.pair ? _calls.pair(item, key, context) : Slot{&_calls.item(), item};
    into.flags = slot.flags & ByName;
    return into;
}
void ListType::BeginArray(Slot slot, const ReadContext&) const {
    // Lists with `RowsOrObject` are not cleared until their first element arrives, so an empty
    // array leaves their old items in place.
    if (!(slot.flags & RowsOrObject)) _calls.clear(slot.target);
}
Slot ListType::Element(Slot slot, int index, const ReadContext& context) const {
    if (index == 0) _calls.clear(slot.target);
    // Pairs need a key, so in an array the index serves as one: "0", "1" and so on.
    return Add(slot, slot.flags & RowsAsPairs ? std::to_string(index) : std::string(), context);
}
// Unlike an array, an object does not clear the list: its members are added behind the items
// already there.
void ListType::BeginObject(Slot slot, const ReadContext&) const {
    if (!(slot.flags & (RowsOrObject | RowsAsPairs))) Refuse("an object");
}
Slot ListType::Member(Slot slot, std::string_view key, const ReadContext& context) const {
    return Add(slot, key, context);
}
void ListType::EndMember(Slot slot, std::string_view key, const ReadContext& context) const {
    if (!(slot.flags & RowsWithId) || !_calls.setId) return;
    const auto [first, count] = _calls.items(slot.target);
    // The id goes to the last item, the one that `Member` added for this key, so nothing else may
    // be added in between. The items are fetched anew because adding may have moved them.
    _calls.setId(static_cast<char*>(const_cast<void*>(first)) + (count - 1) * _calls.itemSize, key, context);
}

// ---- maps

void MapType::Write(JsonWriter& out, const void* value, FieldFlags flags) const {
    out.BeginObject();
    _calls.write(out, value, _calls.item(), flags & ByName);
    out.EndObject();
}
void MapType::Null(Slot slot, const ReadContext&) const {
    if (!(slot.flags & IgnoreNull)) _calls.clear(slot.target);
}
Slot MapType::Member(Slot slot, std::string_view key, const ReadContext& context) const {
    // The value is read straight into the place that `member` gives for the key, with no later
    // step to store it.
    return {&_calls.item(), _calls.member(slot.target, key, context), slot.flags & ByName, nullptr};
}
// Accepts the start of an array without touching the map's entries.
void MapType::BeginArray(Slot, const ReadContext&) const {}

// ---- optional values

void OptionalType::Write(JsonWriter& out, const void* value, FieldFlags flags) const {
    // The inner value gets all the flags, not just `ByName`, as if the field held it directly.
    if (const void* inner = _calls.get(value))
        _calls.inner().Write(out, inner, flags);
    else
        out.Null();
}
void OptionalType::Null(Slot slot, const ReadContext&) const {
    if (!(slot.flags & IgnoreNull)) _calls.clear(slot.target);
}

// ---- records

void RecordType::Write(JsonWriter& out, const void* value, FieldFlags) const {
    out.BeginObject();
    for (const Field& field : _calls.table().fields) {
        if (field.flags & (ReadOnly | ByHand)) continue;
        // The cast is needed because `At` takes a changeable pointer. The record is merely read
        // here.
        const void* member = field.At(const_cast<void*>(value));
        if (field.flags & OmitDefault && field.type->IsDefault(member)) continue;
        out.Key(field.name);
        field.type->Write(out, member, field.flags);
    }
    out.EndObject();
}
void RecordType::Null(Slot slot, const ReadContext&) const {
    if (!(slot.flags & IgnoreNull)) _calls.renew(slot.target);
}
Slot RecordType::Member(Slot slot, std::string_view key, const ReadContext& context) const {
    const Field* field = _calls.table().Find(key, context.IgnoreCase);
    // An empty slot tells the caller that there is no place for this key.
    if (!field || field->flags & ByHand) return {};
    // A field with a setter is read as `Json` first. The slot then points at the whole record
    // rather than a member, and names the field whose setter is meant.
    if (field->set) return {&TypeOf<Json>(), slot.target, 0, field};
    return {field->type, field->At(slot.target), field->flags, nullptr};
}
void RecordType::BeginArray(Slot slot, const ReadContext&) const {
    // With `RowsOrObject` an array is let through, and the record stays as it was.
    if (!(slot.flags & RowsOrObject)) Refuse("an array");
}
