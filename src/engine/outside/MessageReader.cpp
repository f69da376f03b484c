/*
 * Decodes MessagePack from a view of the input that shrinks at the front as values are taken.
 * Next() reads one token through libmpack and Take() cuts off the payload bytes behind it; the
 * typed methods build on these two and raise MessageError when the kind or the length does not
 * suit. Any() builds a Value tree by recursion, while Skip() passes over a value with a counter.
 * The position moves before the kind is checked, so after an error the reader may no longer stand
 * at the value that failed.
 */
#include "engine/outside/MessageReader.h"

#include "engine/base/DateTime.h"
#include "engine/base/Describe.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/outside/MessageToken.h"

namespace orvanta {

// Adds questions to libmpack's token but no fields, so it still goes straight into the mpack_
// functions.
struct MessageReader::Token : mpack_token_t {
    bool IsInteger() const { return type == MPACK_TOKEN_UINT || type == MPACK_TOKEN_SINT; }
    // Signed tokens are judged by their value, so the callers can treat everything else as
    // unsigned.
    bool IsNegative() const { return type == MPACK_TOKEN_SINT && mpack_unpack_sint(*this) < 0; }
    uint64_t Bits() const { return static_cast<uint64_t>(data.value.hi) << 32 | data.value.lo; }
    // The length tells the float's size: 4 bytes lie in the low word alone, 8 bytes use both
    // words.
    double Number() const { return length == 4 ? std::bit_cast<float>(data.value.lo) : std::bit_cast<double>(Bits()); }
};

// The check comes before the increment: when it raises, the destructor does not run and the count
// stays right. While an error unwinds, the levels already entered are given back by their
// destructors.
MessageReader::Level::Level(MessageReader& reader) : _reader(reader) {
    if (_reader._levels >= MessageLevels) throw MessageError("the message is nested too deeply");
    ++_reader._levels;
}

// For numbers, booleans and nil the token holds the whole value. For text, bytes and extensions it
// holds the length, and for arrays and maps the count; what belongs to them is still at the front
// of _data afterwards.
MessageReader::Token MessageReader::Next() {
    const char* at = reinterpret_cast<const char*>(_data.data());
    size_t left = _data.size();
    mpack_tokbuf_t buffer;
    mpack_tokbuf_init(&buffer);
    Token token;
    const int result = left == 0 ? MPACK_EOF : mpack_read(&buffer, &at, &left, &token);
    if (result == MPACK_EOF) throw MessageError("the message ends too early");
    if (result != MPACK_OK) throw MessageError("no MessagePack value");
    // libmpack has lowered left by the bytes it used, so the last ones are the rest of the input.
    _data = _data.last(left);
    return token;
}

BytesView MessageReader::Take(size_t length) {
    if (length > _data.size()) throw MessageError("the message ends too early");
    const BytesView taken = _data.first(length);
    _data = _data.subspan(length);
    return taken;
}

// Looks at the first byte without Next(), so any other value stays in place for the next call. An
// empty input gives false and raises nothing.
bool MessageReader::Nil() {
    constexpr uint8_t nil = 0xc0;
    if (_data.empty() || _data.front() != nil) return false;
    _data = _data.subspan(1);
    return true;
}

bool MessageReader::Bool() {
    const Token token = Next();
    if (token.type != MPACK_TOKEN_BOOLEAN) throw MessageError("expected a boolean");
    return mpack_unpack_boolean(token);
}

int64_t MessageReader::Signed() {
    const Token token = Next();
    if (!token.IsInteger()) throw MessageError("expected an integer");
    if (token.IsNegative()) return mpack_unpack_sint(token);
    const uint64_t number = mpack_unpack_uint(token);
    // An unsigned number may lie above the signed range: 9'223'372'036'854'775'808 is one too
    // many.
    if (!std::in_range<int64_t>(number)) throw MessageError("the number does not fit");
    return static_cast<int64_t>(number);
}

uint64_t MessageReader::Unsigned() {
    const Token token = Next();
    if (!token.IsInteger()) throw MessageError("expected an integer");
    if (token.IsNegative()) throw MessageError("the number does not fit");
    return mpack_unpack_uint(token);
}

double MessageReader::Number() {
    const Token token = Next();
    if (token.type == MPACK_TOKEN_FLOAT) return token.Number();
    if (!token.IsInteger()) throw MessageError("expected a number");
    return token.IsNegative() ? static_cast<double>(mpack_unpack_sint(token))
                              : static_cast<double>(mpack_unpack_uint(token));
}

uint32_t MessageReader::Count(int32_t type, const char* expected, size_t bytesEach) {
    const Token token = Next();
    if (token.type != type) throw MessageError(expected);
    // Refuses a count that the rest of the input cannot hold, before a caller relies on it.
    // Dividing avoids the overflow that multiplying could bring. With 5 bytes left, a map of 3
    // pairs fails, as 5 / 2 = 2.
    if (token.length > _data.size() / bytesEach) throw MessageError("the message ends too early");
    return token.length;
}

std::string_view MessageReader::Text() {
    const BytesView text = Take(Count(MPACK_TOKEN_STR, "expected a text", 1));
    return {reinterpret_cast<const char*>(text.data()), text.size()};
}

BytesView MessageReader::Binary() {
    return Take(Count(MPACK_TOKEN_BIN, "expected bytes", 1));
}

uint32_t MessageReader::Array() {
    return Count(MPACK_TOKEN_ARRAY, "expected an array", 1);
}

uint32_t MessageReader::Map() {
    // A pair takes at least two bytes, one for the key and one for the value.
    return Count(MPACK_TOKEN_MAP, "expected a map", 2);
}

DateTime MessageReader::Timestamp() {
    const Token token = Next();
    // The cast makes a type byte of 255 equal to -1, whichever way the token holds it.
    if (token.type != MPACK_TOKEN_EXT || static_cast<int8_t>(token.data.ext_type) != TimestampType)
        throw MessageError("expected a time");
    const BytesView data = Take(token.length);
    const auto number = [&](size_t from, size_t length) {
        uint64_t result = 0;
        for (const uint8_t byte : data.subspan(from, length)) result = result << 8 | byte;
        return result;
    };
    int64_t seconds = 0;
    uint64_t nanoseconds = 0;
    if (data.size() == 4)
        seconds = static_cast<int64_t>(number(0, 4));
    else if (data.size() == 8) {
        // The 8-byte form packs both parts into one number: the seconds in the lower 34 bits, the
        // nanoseconds in the upper 30.
        seconds = static_cast<int64_t>(number(0, 8) & 0x3'ffff'ffff);
        nanoseconds = number(0, 8) >> 34;
    } else if (data.size() == 12) {
        nanoseconds = number(0, 4);
        // Seconds before 1970 arrive in two's complement, and the cast makes them negative again.
        seconds = static_cast<int64_t>(number(4, 8));
    } else
        throw MessageError("expected a time");

    // These limit the years to 1 to 9999.
    constexpr int64_t first = -UnixEpochTicks / TicksPerSecond, last = 253'402'300'799;
    // Has to precede the multiplication below, which could overflow with seconds of any size. The
    // nanoseconds need the check too: 30 bits reach up to 1'073'741'823.
    if (seconds < first || seconds > last || nanoseconds > 999'999'999) throw MessageError("the time is out of range");
    // A tick is 100 ns, so the division drops what is finer: 150 ns become 1 tick.
    return DateTime(UnixEpochTicks + seconds * TicksPerSecond + static_cast<int64_t>(nanoseconds / 100),
                    DateTime::Kind::Utc);
}

void MessageReader::Skip() { // without recursion: what is skipped may be nested as deeply as it likes
    // Counts the values still to be passed. An array of 3 raises left from 1 to 4, and the loop's
    // decrement takes off the array itself. A count that is too large ends in Next() with an error
    // once the input is used up.
    for (uint64_t left = 1; left > 0; --left) {
        const Token token = Next();
        switch (token.type) {
        case MPACK_TOKEN_ARRAY:
            left += token.length;
            break;
        case MPACK_TOKEN_MAP:
            // Widened first, because doubling a count of 2'147'483'648 in 32 bits would give 0.
            left += uint64_t{2} * token.length;
            break;
        case MPACK_TOKEN_STR:
        case MPACK_TOKEN_BIN:
        case MPACK_TOKEN_EXT:
            Take(token.length);
            break;
        default:
            break;
        }
    }
}

Value MessageReader::Any() {
    // Kept so that a typed method can read the same value again from its start, with its own
    // checks.
    const BytesView before = _data;
    const Token token = Next();
    // Scalars take a level as well: 63 arrays inside each other may still hold a number, 64 may
    // not.
    const Level level(*this);
    switch (token.type) {
    case MPACK_TOKEN_NIL:
        return {};
    case MPACK_TOKEN_BOOLEAN:
        return static_cast<bool>(mpack_unpack_boolean(token));
    case MPACK_TOKEN_FLOAT:
        return token.length == 4 ? Value(static_cast<float>(token.Number())) : Value(token.Number());
    case MPACK_TOKEN_UINT:
    case MPACK_TOKEN_SINT: {
        _data = before;
        // Above the signed 64-bit range the number becomes a double, which may round it.
        if (!token.IsNegative() && !std::in_range<int64_t>(mpack_unpack_uint(token))) return Number();
        return JsonInt32Converter::ReadJson(Signed());
    }
    case MPACK_TOKEN_STR:
        _data = before;
        return Text();
    case MPACK_TOKEN_BIN: {
        _data = before;
        const BytesView data = Binary();
        // Binary() only looks into the input, so the bytes are copied for the value to own.
        return Value::Box(Bytes(data.begin(), data.end()));
    }
    case MPACK_TOKEN_EXT:
        // Other extension types than the timestamp raise here.
        _data = before;
        return Value::Box(Timestamp());
    case MPACK_TOKEN_ARRAY: {
        const Ref<List> list = New<List>();
        for (uint32_t left = token.length; left > 0; --left) list->Add(Any());
        return list;
    }
    case MPACK_TOKEN_MAP: {
        const Ref<Dictionary> dictionary = New<Dictionary>();
        for (uint32_t left = token.length; left > 0; --left) {
            // A key may be of any kind and is turned into text. It needs its own statement: both
            // calls to Any() move the position, and C++ does not fix the order in which arguments
            // are evaluated.
            const std::string key = Any().ToText();
            dictionary->Set(key, Any());
        }
        return dictionary;
    }
    default:
        throw MessageError("no MessagePack value");
    }
}

} // namespace orvanta
