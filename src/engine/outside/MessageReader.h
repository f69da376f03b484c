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

    bool Nil(); // true when the next value is nil; it is then taken
    bool Bool();
    int64_t Signed(); // both from any integer form that fits
    uint64_t Unsigned();
    double Number();         // a float of either size, or an integer
    std::string_view Text(); // looks into the input
    BytesView Binary();
    uint32_t Array(); // how many values follow
    uint32_t Map();
    DateTime Timestamp();
    Value Any();
    void Skip();

    BytesView Rest() const { return _data; }

    class Level { // one nested value, while it is read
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
