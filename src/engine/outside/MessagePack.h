// The messages of the realtime protocol: records as MessagePack arrays, one element for each key. For any thread.
//
// Beside each message, once: its members in the order of their keys, WireGap for a reserved key.
//     template <> struct WireFields<PrefsGetKeyRequest> {
//         static constexpr auto List = std::tuple(&PrefsGetKeyRequest::Key, WireGap, &PrefsGetKeyRequest::Section);
//     };
// It may also hold: static void AfterRead(Record& record, uint32_t elements);
//
// What can be absent on the wire is a std::optional member: absent, empty and 0 are three things. A type with
// `AsPrimitive()` travels as its primitive and is made from it by its constructor.
#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/outside/MessageReader.h"
#include "engine/outside/MessageWriter.h"

namespace orvanta {

// A type of its own lets WriteRecord and ReadRecord tell a gap from a member pointer at compile
// time. A gap is written as nil, and whatever stands there is skipped on reading.
struct WireGapType {};
inline constexpr WireGapType WireGap{};
// Left undefined on purpose of the concept WireRecord: a type is a record once a specialisation
// with a List exists. That specialisation must come before the type is first read or written,
// since the answer of a concept must not change later.
template <class Record> struct WireFields;

template <class Message> Bytes EncodeMessage(const Message& message);
template <class Message> Message DecodeMessage(BytesView payload); // raises MessageError
// No argument is nil, one is itself, more are an array.
template <class... Arguments> Bytes EncodeArguments(const Arguments&... arguments);

// The number a method goes by on the wire: FNV-1a of the UTF-8 bytes, 32 bits, read as signed.
constexpr int32_t MethodId(std::string_view name) {
    // An empty name gives this start value, which is -2128831035 when read as signed.
    uint32_t hash = 2166136261u;
    // The cast matters where char is signed: the byte c3 would otherwise widen to ffffffc3 and
    // change the upper bits of the hash. The product wraps at 32 bits, which is defined for
    // unsigned numbers.
    for (const char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return static_cast<int32_t>(hash);
}

template <class T>
concept WireRecord = requires { WireFields<T>::List; };
template <class T>
concept WirePrimitive = requires(const T& value) { value.AsPrimitive(); };
// True when T is an instance of the template Of, as std::optional<int32_t> is of std::optional. T
// must come without const or a reference, or the specialisation does not match.
template <class T, template <class...> class Of> inline constexpr bool IsMadeOf = false;
template <template <class...> class Of, class... T> inline constexpr bool IsMadeOf<Of<T...>, Of> = true;

// Arguments, in order.
template <class T>
concept WireTuple = requires { std::tuple_size<T>::value; };

// Declared ahead because records, tuples, maps and lists call back into these two for their
// elements, to whatever depth the types go.
template <class T> void WriteMessage(MessageWriter& writer, const T& value);
template <class T> void ReadMessage(MessageReader& reader, T& value);

// A single list and several arguments look alike on the wire: the vector {7, 9} and the arguments
// 7, 9 both give 920709. The receiver has to know the signature.
template <class... Arguments> void WriteArguments(MessageWriter& writer, const Arguments&... arguments) {
    if constexpr (sizeof...(arguments) == 0) writer.Nil();
    if constexpr (sizeof...(arguments) > 1) writer.Array(sizeof...(arguments));
    (WriteMessage(writer, arguments), ...);
}

template <class Record> void WriteRecord(MessageWriter& writer, const Record& record) {
    // Takes the member by value, so decltype gives the plain type. With a reference it would never
    // equal WireGapType and the gap would not compile.
    const auto write = [&](auto member) {
        if constexpr (std::is_same_v<decltype(member), WireGapType>)
            writer.Nil();
        else
            WriteMessage(writer, record.*member);
    };
    // The count includes the gaps. A record with the keys number, gap, name is written as 93, then
    // its number, c0 and its name.
    writer.Array(std::tuple_size_v<decltype(WireFields<Record>::List)>);
    std::apply([&](auto... members) { (write(members), ...); }, WireFields<Record>::List);
}

// The order of the branches decides the form. Records come first, even if they have AsPrimitive.
// bool stands before the integers, as it counts as unsigned, and float and double stand before
// them, as they count as signed. Text comes before the list at the end, since a string is also a
// range. A new kind belongs above the branch that would otherwise catch it, and needs its partner
// in ReadMessage.
template <class T> void WriteMessage(MessageWriter& writer, const T& value) {
    if constexpr (WireRecord<T>)
        WriteRecord(writer, value);
    else if constexpr (WireTuple<T>) {
        writer.Array(std::tuple_size_v<T>);
        std::apply([&](const auto&... element) { (WriteMessage(writer, element), ...); }, value);
    } else if constexpr (WirePrimitive<T>)
        WriteMessage(writer, value.AsPrimitive());
    else if constexpr (std::is_same_v<T, bool>)
        writer.Bool(value);
    else if constexpr (std::is_enum_v<T>)
        writer.Signed(static_cast<int64_t>(value));
    else if constexpr (std::is_same_v<T, float>)
        writer.Float(value);
    else if constexpr (std::is_same_v<T, double>)
        writer.Double(value);
    else if constexpr (std::is_signed_v<T>)
        writer.Signed(value);
    else if constexpr (std::is_unsigned_v<T>)
        writer.Unsigned(value);
    else if constexpr (std::is_same_v<T, Bytes>)
        writer.Binary(value);
    else if constexpr (std::is_convertible_v<const T&, std::string_view>)
        writer.Text(value);
    else if constexpr (std::is_same_v<T, DateTime>)
        writer.Timestamp(value);
    else if constexpr (std::is_same_v<T, TimeSpan>)
        writer.Signed(value.Ticks());
    else if constexpr (std::is_same_v<T, Value>)
        writer.Any(value);
    else if constexpr (std::is_same_v<T, Ref<Dictionary>> || std::is_same_v<T, Ref<List>>)
        writer.Any(Value(value));
    else if constexpr (std::is_same_v<T, DateTimeOffset>) {
        writer.Array(2);
        // Sends the clock time as it stands, without taking off the offset. One second past the
        // epoch at 180 minutes gives 92, d6ff00000001, ccb4.
        writer.Timestamp(DateTime(value.ClockTime.Ticks(), DateTime::Kind::Utc));
        writer.Signed(value.OffsetMinutes);
    } else if constexpr (IsMadeOf<T, std::optional> || IsMadeOf<T, Ref>) {
        if (value)
            WriteMessage(writer, *value);
        else
            writer.Nil();
    } else if constexpr (IsMadeOf<T, OrderedMap> || requires { typename T::mapped_type; }) {
        // The header needs the count before the first pair. Pairs follow in the order of the
        // container, so an OrderedMap keeps its own.
        writer.Map(static_cast<size_t>(std::distance(value.begin(), value.end())));
        for (const auto& [key, element] : value) {
            WriteMessage(writer, key);
            WriteMessage(writer, element);
        }
    } else {
        writer.Array(std::ranges::size(value));
        // Naming the element type converts a proxy element to the real value before a branch is
        // chosen for it.
        for (const auto& element : value) WriteMessage<std::ranges::range_value_t<T>>(writer, element);
    }
}

// Starts from the defaults, so nothing of the old content remains. Nil leaves it at that and does
// not reach AfterRead.
template <class Record> void ReadRecord(MessageReader& reader, Record& record) {
    record = Record();
    if (reader.Nil()) return;
    // Needs a name: without one it would end at the semicolon, before the elements are read.
    const MessageReader::Level level(reader);
    const uint32_t elements = reader.Array();
    uint32_t index = 0;
    const auto read = [&](auto member) {
        // A shorter array from an older sender leaves the remaining members at their defaults.
        if (index >= elements) return;
        if constexpr (std::is_same_v<decltype(member), WireGapType>)
            reader.Skip();
        else
            ReadMessage(reader, record.*member);
        ++index;
    };
    std::apply([&](auto... members) { (read(members), ...); }, WireFields<Record>::List);
    // Passes over the elements of a newer sender, so the reader stands at the end of this record
    // when its neighbour is read.
    for (; index < elements; ++index) reader.Skip();
    if constexpr (requires { WireFields<Record>::AfterRead(record, elements); })
        WireFields<Record>::AfterRead(record, elements);
}

// Reads at 64 bits and then checks the range: 4294967296 for an int32_t raises an error instead of
// becoming 0.
template <class T> void ReadInteger(MessageReader& reader, T& value) {
    if constexpr (std::is_signed_v<T>) {
        const int64_t number = reader.Signed();
        if (!std::in_range<T>(number)) throw MessageError("the number does not fit");
        value = static_cast<T>(number);
    } else {
        const uint64_t number = reader.Unsigned();
        if (!std::in_range<T>(number)) throw MessageError("the number does not fit");
        value = static_cast<T>(number);
    }
}

template <class T> void ReadMap(MessageReader& reader, T& map) {
    map = T();
    if (reader.Nil()) return;
    const MessageReader::Level level(reader);
    for (uint32_t left = reader.Map(); left > 0; --left) {
        // Takes the type of the key from the entries for an OrderedMap, where it may be const and
        // has to be stripped, and from key_type for other maps.
        auto key = [&] {
            if constexpr (IsMadeOf<T, OrderedMap>)
                return std::remove_cvref_t<decltype(map.begin()->first)>();
            else
                return typename T::key_type();
        }();
        ReadMessage(reader, key);
        // Reads straight into the element. In a std::map a key that comes twice therefore ends
        // with its last value.
        ReadMessage(reader, map[key]);
    }
}

// Serves std::pair, std::tuple and std::array. Unlike a record, it wants exactly the right count
// and has no case for nil.
template <class T> void ReadTuple(MessageReader& reader, T& tuple) {
    const MessageReader::Level level(reader);
    if (reader.Array() != std::tuple_size_v<T>) throw MessageError("expected another number of values");
    std::apply([&](auto&... element) { (ReadMessage(reader, element), ...); }, tuple);
}

// Nil gives an empty list. T needs value_type, reserve and push_back, while the writing side takes
// any other sized range.
template <class T> void ReadList(MessageReader& reader, T& list) {
    list = T();
    if (reader.Nil()) return;
    const MessageReader::Level level(reader);
    const uint32_t count = reader.Array();
    // The sender states the count, so memory follows what really comes.
    list.reserve(std::min<size_t>(count, 1024));
    for (uint32_t index = 0; index < count; ++index) {
        auto element = typename T::value_type();
        ReadMessage(reader, element);
        list.push_back(std::move(element));
    }
}

// Takes nil before the inner type can see it. So c0 is nullopt for an optional record, but a
// record full of defaults for a plain one.
template <class T> void ReadAbsent(MessageReader& reader, T& value) {
    value = T();
    if (reader.Nil()) return;
    if constexpr (IsMadeOf<T, Ref>)
        value = New<typename T::element_type>();
    else
        value.emplace();
    ReadMessage(reader, *value);
}

// Follows the order of WriteMessage, so that a type is read in the form it was written in. Change
// the two together.
template <class T> void ReadMessage(MessageReader& reader, T& value) {
    if constexpr (WireRecord<T>)
        ReadRecord(reader, value);
    else if constexpr (WireTuple<T>)
        ReadTuple(reader, value);
    else if constexpr (WirePrimitive<T>) {
        std::remove_cvref_t<decltype(value.AsPrimitive())> primitive{};
        ReadMessage(reader, primitive);
        // The constructor may refuse the value by raising an Error, which DecodeMessage turns into
        // a MessageError.
        value = T(std::move(primitive));
    } else if constexpr (std::is_same_v<T, bool>)
        value = reader.Bool();
    else if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number;
        // Checks just the range of the underlying type. A number without a name, such as 99 from a
        // newer sender, is kept.
        ReadInteger(reader, number);
        value = static_cast<T>(number);
    } else if constexpr (std::is_floating_point_v<T>)
        value = static_cast<T>(reader.Number());
    else if constexpr (std::is_integral_v<T>)
        ReadInteger(reader, value);
    else if constexpr (std::is_same_v<T, std::string>)
        value = reader.Nil() ? std::string_view() : reader.Text();
    else if constexpr (std::is_same_v<T, Bytes>) {
        const BytesView data = reader.Nil() ? BytesView() : reader.Binary();
        value.assign(data.begin(), data.end());
    } else if constexpr (std::is_same_v<T, DateTime>)
        value = reader.Timestamp();
    else if constexpr (std::is_same_v<T, TimeSpan>)
        value = TimeSpan(reader.Signed());
    else if constexpr (std::is_same_v<T, Value>)
        value = reader.Any();
    else if constexpr (std::is_same_v<T, Ref<Dictionary>> || std::is_same_v<T, Ref<List>>) {
        const Value any = reader.Any();
        value = any.AsObject<typename T::element_type>();
        // Nil gives a null Ref, while a value of another kind is an error and does not pass as
        // null.
        if (!value && !any.IsNone()) throw MessageError("expected another kind of value");
    } else if constexpr (std::is_same_v<T, DateTimeOffset>) {
        if (reader.Array() != 2) throw MessageError("expected a time and its offset");
        // Made from the ticks alone, which drops the Utc mark that WriteMessage put on for the
        // journey.
        value.ClockTime = DateTime(reader.Timestamp().Ticks());
        ReadInteger(reader, value.OffsetMinutes);
    } else if constexpr (IsMadeOf<T, std::optional> || IsMadeOf<T, Ref>)
        ReadAbsent(reader, value);
    else if constexpr (IsMadeOf<T, OrderedMap> || requires { typename T::mapped_type; })
        ReadMap(reader, value);
    else
        ReadList(reader, value);
}

template <class Message> Bytes EncodeMessage(const Message& message) {
    MessageWriter writer;
    WriteMessage(writer, message);
    return writer.Take();
}

template <class Message> Message DecodeMessage(BytesView payload) {
    MessageReader reader(payload);
    // Braces would not do, as members may have explicit constructors.
    Message message = Message();
    try {
        // Fills a local message, so on an error the caller gets the exception and never a
        // half-read record.
        ReadMessage(reader, message);
    } catch (const MessageError&) {
        // Handlers are tried in order, so a MessageError leaves here unchanged and is not wrapped
        // by the next one.
        throw;
    } catch (const Error& refused) { // a value object that does not take its text
        // Keeps the text of the refusal and carries the first exception as the cause, so callers
        // have one type to catch for input that was refused.
        throw MessageError(refused.Message(), std::current_exception());
    }
    return message;
}

template <class... Arguments> Bytes EncodeArguments(const Arguments&... arguments) {
    MessageWriter writer;
    WriteArguments(writer, arguments...);
    return writer.Take();
}

} // namespace orvanta
