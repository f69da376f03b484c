/*
 * Moves data between loosely typed values and typed records without knowing the record's type.
 * Read walks a dictionary, finds the matching entry of a reader table and lets its two functions
 * locate and fill the member; Write walks a writer table the other way. The helpers after them
 * turn one value into a dictionary, a list, text, bytes or an enumeration number and reject a
 * misfit through Refuse. The conversions at the end use them to give vectors, rotations, colours
 * and rectangles their form in data.
 */
#include "engine/base/Describe.h"

#include "engine/base/Error.h"
#include "engine/base/Maths.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

namespace fields {

namespace {

// `expected` is a guess at the next index; one past the end or at a wrong key just leads to the
// full search. Null means that no field has the key.
const Reader* ReaderFor(std::string_view key, std::span<const Reader> readers, size_t expected, KeyMatch match) {
    // Documents mostly list their keys in the order of the record.
    if (expected < readers.size() && readers[expected].key == key) return &readers[expected];
    // The whole table is searched for the exact key before case is ignored, so with the keys "p"
    // and "P" in one record either finds its own field.
    auto exact = std::ranges::find(readers, key, &Reader::key);
    if (exact != readers.end()) return &*exact;
    if (match == KeyMatch::Exact) return nullptr;
    auto similar =
        std::ranges::find_if(readers, [&](const Reader& one) { return Strings::EqualsAnyCase(one.key, key); });
    return similar == readers.end() ? nullptr : &*similar;
}

} // namespace

// `record` must point to the very type the table was made for, as the table's functions cast it
// back unchecked.
void Read(const Dictionary& from, void* record, std::span<const Reader> readers, KeyMatch match) {
    size_t expected = 0;
    for (const auto& [key, value] : from) {
        const Reader* reader = ReaderFor(key, readers, expected, match);
        if (!reader) continue;
        // This comes before the null check, so a null field still moves the guess on; an unknown
        // key leaves it where it was.
        expected = static_cast<size_t>(reader - readers.data()) + 1;
        if (value.IsNone()) continue;
        try {
            reader->read(value, reader->place(record), match);
        } catch (const ConversionError& error) {
            // Nested reads pass through here once per level, so the message grows into a path of
            // keys with the outermost first.
            throw ConversionError(Format("{0}: {1}", reader->key, error.Message()));
        }
    }
}

Ref<Dictionary> Write(const void* record, std::span<const Writer> writers) {
    auto dictionary = New<Dictionary>();
    for (const Writer& writer : writers) dictionary->Set(writer.key, writer.write(record));
    return dictionary;
}

void Refuse(const Value& from, std::string_view wanted) {
    throw ConversionError(Format("{0} found instead of {1}", from.TypeName(), wanted));
}

const Dictionary& DictionaryOf(const Value& from) {
    const Dictionary* dictionary = from.AsDictionary();
    if (!dictionary) Refuse(from, "a dictionary");
    return *dictionary;
}

const List& ListOf(const Value& from) {
    const List* list = from.AsList();
    if (!list) Refuse(from, "a list");
    return *list;
}

std::string TextOf(const Value& from) {
    // This leans on the numeric order of ValueKind: List and whatever ranks above it is refused,
    // the kinds below it are converted.
    if (from.Kind() >= ValueKind::List) Refuse(from, "a text");
    return from.ToText();
}

Bytes BytesOf(const Value& from) {
    if (const List* list = from.AsList()) {
        Bytes bytes;
        // WholeOf refuses an item outside 0 to 255, so 256 is an error and is not cut to 0.
        for (const Value& item : *list) bytes.push_back(WholeOf<uint8_t>(item));
        return bytes;
    }
    const std::string* text = from.AsText();
    std::optional<Bytes> bytes = text ? FromBase64(*text) : std::nullopt;
    if (!bytes) Refuse(from, "bytes as base64");
    return std::move(*bytes);
}

int64_t MemberOf(const Value& from, std::span<const EnumEntry> members) {
    const std::string* name = from.AsText();
    if (!name) return from.ToLong();
    // The exact name goes first because the search that ignores case takes the first entry that
    // fits. Text that is no name falls through to the last line, where it can still count as a
    // number.
    if (const EnumEntry* entry = enums::WithName(members, *name, false)) return entry->number;
    if (const EnumEntry* entry = enums::WithName(members, *name, true)) return entry->number;
    return from.ToLong();
}

} // namespace fields

namespace {

// Fills the numbers in their order; those behind `needed` may be missing.
void Numbers(const Value& from, std::initializer_list<float*> numbers, int32_t needed) {
    const List& list = fields::ListOf(from);
    // Checked before the first write, so a wrong count leaves the targets alone. A colour passes
    // needed = 3 with four targets: 3 or 4 items are accepted, 2 or 5 refused.
    if (list.Count() < needed || list.Count() > static_cast<int32_t>(numbers.size())) {
        throw ConversionError(Format("a list of {0} found instead of {1} numbers", list.Count(), numbers.size()));
    }
    const Value* item = list.begin();
    for (float* number : numbers) {
        // Targets past the end of the list keep their value; a colour of three numbers keeps the
        // alpha it had.
        if (item != list.end()) *number = item++->ToFloat();
    }
}

// Assets write a vector as a list, scripts name its parts.
void Parts(const Value& from, std::initializer_list<float*> numbers) {
    const Dictionary* named = from.AsDictionary();
    if (!named) return Numbers(from, numbers, static_cast<int32_t>(numbers.size()));
    std::string_view names = "xyzw";
    for (float* number : numbers) {
        // The names run in step with the targets, so Vector2 looks for x and y alone. A part that
        // is not named keeps its value.
        if (const Value* part = named->Find(names.substr(0, 1))) *number = part->ToFloat();
        names.remove_prefix(1);
    }
}

Value ListOfNumbers(std::initializer_list<Value> numbers) {
    return New<List>(numbers);
}

} // namespace

void FromValue(const Value& from, Vector2& v) {
    Parts(from, {&v.x, &v.y});
}
void FromValue(const Value& from, Vector3& v) {
    Parts(from, {&v.x, &v.y, &v.z});
}
void FromValue(const Value& from, Vector4& v) {
    Parts(from, {&v.x, &v.y, &v.z, &v.w});
}
void FromValue(const Value& from, Quaternion& q) {
    Parts(from, {&q.x, &q.y, &q.z, &q.w});
}
void FromValue(const Value& from, Color& c) {
    const std::string* text = from.AsText();
    if (!text) return Numbers(from, {&c.r, &c.g, &c.b, &c.a}, 3);
    // The digits read "RRGGBB" or "RRGGBBAA".
    const std::string digits = text->size() == 6 ? *text + "FF" : *text;
    const char* end = digits.data() + digits.size();
    uint32_t bits = 0;
    // Eight hex digits just fill 32 bits. from_chars stops at the first character that is no hex
    // digit, so comparing with the end refuses "12345G".
    if (digits.size() != 8 || std::from_chars(digits.data(), end, bits, 16).ptr != end)
        fields::Refuse(from, "a colour");
    // "FF8000" has become FF8000FF by now: 255/255 = 1 red, 128/255 = 0.502 green, 0 blue and 1
    // alpha.
    c = {float(bits >> 24) / 255, float(bits >> 16 & 255) / 255, float(bits >> 8 & 255) / 255, float(bits & 255) / 255};
}
void FromValue(const Value& from, Rect& r) {
    Numbers(from, {&r.x, &r.y, &r.width, &r.height}, 4);
}
void FromValue(const Value& from, Color32& c) {
    // Text is base64 here, unlike the hex digits of Color: "////" is three bytes of 255, hence
    // opaque white.
    Bytes parts = fields::BytesOf(from);
    if (parts.size() != 3 && parts.size() != 4) fields::Refuse(from, "a colour");
    c = {parts[0], parts[1], parts[2], parts.size() == 4 ? parts[3] : uint8_t(255)};
}

Value ToValue(const Vector2& v) {
    return ListOfNumbers({v.x, v.y});
}
Value ToValue(const Vector3& v) {
    return ListOfNumbers({v.x, v.y, v.z});
}
Value ToValue(const Vector4& v) {
    return ListOfNumbers({v.x, v.y, v.z, v.w});
}
Value ToValue(const Quaternion& q) {
    return ListOfNumbers({q.x, q.y, q.z, q.w});
}
Value ToValue(const Color& c) {
    return ListOfNumbers({c.r, c.g, c.b, c.a});
}
Value ToValue(const Color32& c) {
    return ListOfNumbers({c.r, c.g, c.b, c.a});
}
Value ToValue(const Rect& r) {
    return ListOfNumbers({r.x, r.y, r.width, r.height});
}

} // namespace orvanta
