/*
 * Encodes values as MessagePack and appends them to one growing buffer, _data. Most methods fill
 * in a libmpack token and let Head() write it, followed by the payload if there is one; negative
 * integers and the inside of timestamps are written byte by byte. Any() picks the method by the
 * kind of the Value and calls itself for lists and dictionaries. Nothing is taken back on an
 * error, so what was appended before it stays in the buffer.
 */
#include "engine/outside/MessageWriter.h"

#include "engine/base/DateTime.h"
#include "engine/base/Value.h"
#include "engine/outside/MessageReader.h"
#include "engine/outside/MessageToken.h"

namespace orvanta {

// Takes a void pointer so that the class's header can do without libmpack's.
void MessageWriter::Head(const void* token) {
    char head[MPACK_MAX_TOKEN_LEN];
    char* at = head;
    size_t left = sizeof(head);
    mpack_tokbuf_t buffer;
    mpack_tokbuf_init(&buffer);
    mpack_write(&buffer, &at, &left, static_cast<const mpack_token_t*>(token));
    // The local array has room for the longest token, so one call writes it whole; at then points
    // behind its last byte.
    _data.insert(_data.end(), head, at);
}

void MessageWriter::Nil() {
    const mpack_token_t token = mpack_pack_nil();
    Head(&token);
}

void MessageWriter::Bool(bool value) {
    const mpack_token_t token = mpack_pack_boolean(value);
    Head(&token);
}

void MessageWriter::Signed(int64_t value) {
    // Both signs of zero or more share the unsigned forms, so 5 is encoded alike from Signed() and
    // Unsigned().
    if (value >= 0) return Unsigned(static_cast<uint64_t>(value));
    // From -32 to -1 the low byte is the whole encoding: -1 gives 0xff, -32 gives 0xe0.
    if (value >= -32) return _data.push_back(static_cast<uint8_t>(value));
    // By hand: libmpack cuts -32769 to 16 bits.
    const int32_t size = std::in_range<int8_t>(value)    ? 0
                         : std::in_range<int16_t>(value) ? 1
                         : std::in_range<int32_t>(value) ? 2
                                                         : 3;
    // The four signed forms have consecutive type bytes, and their width doubles each time. For
    // -200 the size is 1: 0xd1 follows, then the two bytes 0xff 0x38.
    _data.push_back(static_cast<uint8_t>(0xd0 + size));
    Number(static_cast<uint64_t>(value), 1 << size);
}

void MessageWriter::Unsigned(uint64_t value) {
    const mpack_token_t token = mpack_pack_uint(value);
    Head(&token);
}

void MessageWriter::Float(float value) {
    // The length of 4 selects the short form, whose bits belong in the low word.
    mpack_token_t token{MPACK_TOKEN_FLOAT, 4, {}};
    token.data.value.lo = std::bit_cast<uint32_t>(value);
    Head(&token);
}

void MessageWriter::Double(double value) { // never the short form: the reader's type decides about it
    const uint64_t bits = std::bit_cast<uint64_t>(value);
    mpack_token_t token{MPACK_TOKEN_FLOAT, 8, {}};
    token.data.value.lo = static_cast<uint32_t>(bits);
    token.data.value.hi = static_cast<uint32_t>(bits >> 32);
    Head(&token);
}

void MessageWriter::Text(std::string_view text) {
    // MessageLength() raises for a text beyond 32 bits before anything of it is appended.
    const mpack_token_t token = mpack_pack_str(MessageLength(text.size()));
    Head(&token);
    _data.insert(_data.end(), text.begin(), text.end());
}

void MessageWriter::Binary(BytesView data) {
    const mpack_token_t token = mpack_pack_bin(MessageLength(data.size()));
    Head(&token);
    Raw(data);
}

void MessageWriter::Array(size_t count) {
    const mpack_token_t token = mpack_pack_array(MessageLength(count));
    Head(&token);
}

void MessageWriter::Map(size_t count) {
    const mpack_token_t token = mpack_pack_map(MessageLength(count));
    Head(&token);
}

// The counter is lowered before the shift uses it, so the highest of the wanted bytes goes first:
// 0x1234 in 2 bytes shifts by 8, then by 0, and gives 0x12 0x34.
void MessageWriter::Number(uint64_t number, int32_t bytes) {
    while (bytes-- > 0) _data.push_back(static_cast<uint8_t>(number >> bytes * 8));
}

void MessageWriter::Raw(BytesView encoded) {
    _data.insert(_data.end(), encoded.begin(), encoded.end());
}

void MessageWriter::Timestamp(const DateTime& moment) {
    // Local times are converted to UTC; the ticks of any other kind are taken as they are.
    const int64_t ticks =
        (moment.GetKind() == DateTime::Kind::Local ? moment.ToUtc() : moment).Ticks() - UnixEpochTicks;
    // Rounds down, where the division alone rounds towards zero, so that the nanoseconds never
    // become negative. One tick before 1970 gives 0 - 1 = -1 seconds and 9'999'999 * 100 =
    // 999'999'900 nanoseconds.
    const int64_t seconds = ticks / TicksPerSecond - (ticks % TicksPerSecond < 0);
    const auto nanoseconds = static_cast<uint64_t>(ticks - seconds * TicksPerSecond) * 100;
    const bool fits34 = seconds >= 0 && seconds >> 34 == 0;
    // Four bytes have no place for a fraction: a time 1.5 s after 1970 takes the 8-byte form
    // although its seconds are small.
    const bool fits32 = fits34 && seconds >> 32 == 0 && nanoseconds == 0;

    const mpack_token_t token = mpack_pack_ext(TimestampType, fits32 ? 4 : fits34 ? 8 : 12);
    Head(&token);
    // The length in the header has been announced already, so each branch has to write exactly
    // that many bytes. In the 8-byte form the nanoseconds sit above the 34 bits of the seconds;
    // being below 1'000'000'000 they fit into the 30 bits left.
    if (fits32)
        Number(static_cast<uint64_t>(seconds), 4);
    else if (fits34)
        Number(nanoseconds << 34 | static_cast<uint64_t>(seconds), 8);
    else {
        // The 12-byte form serves times before 1970 and seconds beyond 34 bits; the nanoseconds
        // come first.
        Number(nanoseconds, 4);
        Number(static_cast<uint64_t>(seconds), 8);
    }
}

void MessageWriter::Any(const Value& value) {
    Any(value, 0);
}

void MessageWriter::Any(const Value& value, int32_t depth) {
    // The outermost value has depth 0, and a value at depth 64 is still written. The limit also
    // ends the recursion for a list that contains itself.
    if (depth > MessageLevels) throw MessageError("the value is nested too deeply");
    switch (value.Kind()) {
    case ValueKind::None:
        return Nil();
    case ValueKind::Bool:
        return Bool(*value.AsBool());
    case ValueKind::Int:
    case ValueKind::Long:
    case ValueKind::Enum:
        // An enum goes out as its number, not as its name.
        return Signed(value.ToLong());
    case ValueKind::Float:
        return Float(*value.AsFloat());
    case ValueKind::Double:
        return Double(*value.AsDouble());
    case ValueKind::Text:
        return Text(*value.AsText());
    case ValueKind::List:
        // The header promises the count, so exactly one value has to follow for each element.
        Array(static_cast<size_t>(value.AsList()->Count()));
        for (const Value& element : *value.AsList()) Any(element, depth + 1);
        return;
    case ValueKind::Dictionary:
        Map(static_cast<size_t>(value.AsDictionary()->Count()));
        for (const auto& [key, element] : *value.AsDictionary()) {
            Text(key);
            Any(element, depth + 1);
        }
        return;
    case ValueKind::Object:
        break;
    }
    // Of the boxed objects, bytes and times have a form here; anything else raises with its type
    // name.
    if (const Bytes* data = value.AsBoxed<Bytes>())
        Binary(*data);
    else if (const DateTime* moment = value.AsBoxed<DateTime>())
        Timestamp(*moment);
    else
        throw MessageError("a " + std::string(value.TypeName()) + " has no form in a message");
}

} // namespace orvanta
