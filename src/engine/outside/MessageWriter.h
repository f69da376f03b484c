#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

class DateTime;
class Value;

// Appends MessagePack values, each in its shortest form. What a record's members mean on the wire: MessagePack.h.
class MessageWriter {
public:
    void Nil();
    void Bool(bool value);
    void Signed(int64_t value);
    void Unsigned(uint64_t value);
    void Float(float value);
    void Double(double value);
    void Text(std::string_view text);
    void Binary(BytesView data);
    void Array(size_t count); // that many values have to follow
    void Map(size_t count);   // that many pairs
    void Timestamp(const DateTime& moment);
    void Any(const Value& value); // by the kind it holds
    void Raw(BytesView encoded);  // a whole value that is encoded already

    Bytes Take() { return std::move(_data); }

private:
    void Any(const Value& value, int32_t depth);
    void Head(const void* token);
    void Number(uint64_t number, int32_t bytes); // the lowest ones, big end first

    Bytes _data;
};

} // namespace orvanta
