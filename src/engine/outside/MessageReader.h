#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

namespace orvanta {

class DateTime;
class Value;

class MessageError : public Error {
public:
    using Error::Error;
};

// Takes MessagePack values one by one. Another kind than the one asked for, a short input and more than 64 nested
// levels raise MessageError.
class MessageReader {
public:
    explicit MessageReader(BytesView data) : _data(data) {}

    // Gives true when the next value is nil, which is then taken.
    bool Nil();
    bool Bool();
    // This and the next one take any integer form that fits.
    int64_t Signed();
    uint64_t Unsigned();
    // Reads a float of either size, or an integer.
    double Number();
    // The text looks into the input.
    std::string_view Text();
    BytesView Binary();
    uint32_t Array();
    uint32_t Map();
    DateTime Timestamp();
    Value Any();
    void Skip();

    BytesView Rest() const { return _data; }

    // Stands for one nested value, while it is read.
    class Level {
    public:
        explicit Level(MessageReader& reader);
        ~Level() { --_reader._levels; }
        Level(const Level&) = delete;

    private:
        MessageReader& _reader;
    };

private:
    struct Token;
    Token Next();
    BytesView Take(size_t length);
    uint32_t Count(int32_t type, const char* expected, size_t bytesEach);

    BytesView _data;
    int32_t _levels = 0;
};

} // namespace orvanta
