/*
 * Turns JSON text into trees of values and back. Reading runs rapidjson's event parser over a
 * handler that stacks finished values; when a list or dictionary ends, its items are taken off the
 * stack and the container takes their place. Writing walks a tree and sends the same events to a
 * rapidjson writer or, to convert a tree without any text between, straight into that handler. The
 * handler therefore relies on both senders for exact item counts.
 */
#include "engine/base/text/DictionaryConverter.h"

#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Utf8.h"

#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/reader.h>

namespace orvanta {

// Takes the reader's events straight into the tree: whole worlds of several MB come this way, on the main thread. What
// a list or dictionary holds waits here until it ends, so that each gets its memory once, in the right size.
class JsonTree {
public:
    // Set just before a handler method returns false, so that ReadValue can name the cause; the
    // parser itself would only report that its handler stopped it.
    bool tooDeep = false, tooLarge = false;

    Value Root() { return std::move(_values.front()); }

    bool Null() { return Put({}); }
    bool Bool(bool value) { return Put(value); }
    // Numbers come as texts: the library's own conversion reads outside its tables for very small and large ones.
    bool Int(int32_t) { return false; }
    bool Uint(uint32_t) { return false; }
    bool Int64(int64_t value) { return Put(JsonInt32Converter::ReadJson(value)); } // from a writer alone
    bool Uint64(uint64_t) { return false; }
    bool Double(double) { return false; }
    bool RawNumber(const char* text, rapidjson::SizeType size, bool) {
        const char* end = text + size;
        int64_t whole = 0;
        // Only a text that is read to its end is whole: 12 is, but 1.0 stops at the point and 1e5
        // at the e, so they become doubles, as do whole numbers beyond 64 bits.
        if (const auto read = std::from_chars(text, end, whole); read.ec == std::errc() && read.ptr == end)
            return Put(JsonInt32Converter::ReadJson(whole));
        double number = 0;
        // from_chars gives the same error at both ends of the range, so strtod has to tell them
        // apart: 1e999 is infinite and refused, 1e-999 becomes 0.
        if (std::from_chars(text, end, number).ec == std::errc()) return Put(number);
        // Otherwise the number is too near to zero.
        tooLarge = std::isinf(std::strtod(std::string(text, size).c_str(), nullptr));
        return !tooLarge && Put(0.0);
    }
    bool RawValue(const char* text, size_t size, rapidjson::Type) {
        return RawNumber(text, static_cast<rapidjson::SizeType>(size), true);
    }
    bool String(const char* text, rapidjson::SizeType size, bool = true) { return Put(std::string(text, size)); }
    bool StartObject() { return Open(); }
    bool Key(const char* text, rapidjson::SizeType size, bool = true) {
        _keys.emplace_back(text, size);
        return true;
    }
    // The last count keys and values belong to this object, those before them to containers still
    // open. In {"a":{"b":1}} the inner end finds the keys a and b and the value 1, takes b and 1,
    // and leaves a for the dictionary that it pushes.
    bool EndObject(rapidjson::SizeType count) {
        auto dictionary = New<Dictionary>();
        dictionary->_items.Reserve(count);
        const size_t firstKey = _keys.size() - count, firstValue = _values.size() - count;
        for (size_t i = 0; i < count; ++i) {
            dictionary->_items.Set(std::move(_keys[firstKey + i]), std::move(_values[firstValue + i]));
        }
        _keys.resize(firstKey);
        return Close(firstValue, std::move(dictionary));
    }
    bool StartArray() { return Open(); }
    bool EndArray(rapidjson::SizeType count) {
        auto list = New<List>();
        list->Reserve(static_cast<int32_t>(count));
        const size_t first = _values.size() - count;
        for (size_t i = first; i < _values.size(); ++i) list->Add(std::move(_values[i]));
        return Close(first, std::move(list));
    }

private:
    static constexpr int32_t deepest = 200; // texts come from other players, too

    bool Put(Value value) {
        _values.push_back(std::move(value));
        return true;
    }
    // The depth grows even when this refuses: a TreeWriter ignores the result and still comes to
    // the matching Close, so the limit only stops the parser. The 201st nested container is the
    // first one refused.
    bool Open() {
        tooDeep = _depth++ >= deepest;
        return !tooDeep;
    }
    bool Close(size_t first, Value container) {
        --_depth;
        _values.resize(first);
        return Put(std::move(container));
    }

    std::vector<std::string> _keys;
    std::vector<Value> _values;
    int32_t _depth = 0;
};

namespace {

std::string Place(std::string_view text, size_t offset) {
    std::string_view before = text.substr(0, offset);
    auto line = std::ranges::count(before, '\n') + 1;
    // Without a line break this adds 1 to npos, which gives 0.
    size_t column = offset - (before.rfind('\n') + 1) + 1;
    return Format("line {0}, column {1}", line, column);
}

std::string ReasonOf(const rapidjson::ParseResult& result, std::string_view text) {
    // Has to come first, because an empty text also has its offset at the end.
    if (result.Code() == rapidjson::kParseErrorDocumentEmpty)
        return "Unexpected Token when converting IDictionary<string, object>";
    if (result.Offset() >= text.size()) return "Unexpected end when reading IDictionary<string, object>";
    if (result.Code() == rapidjson::kParseErrorValueInvalid)
        return Format("Unexpected token when converting IDictionary<string, object>: {0}",
                      text.substr(result.Offset(), 1));
    return rapidjson::GetParseError_En(result.Code());
}

} // namespace

Value DictionaryConverter::ReadValue(std::string_view text, std::string& error) {
    std::string repaired;
    // The view then points into repaired, which must live until the error text is made. Offsets in
    // errors count in the repaired text, behind the byte order mark.
    if (!IsValidUtf8(text)) text = repaired = Strings::Repaired(text);
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);

    constexpr unsigned flags = rapidjson::kParseCommentsFlag | rapidjson::kParseNumbersAsStringsFlag;
    rapidjson::MemoryStream bytes(text.data(), text.size());
    rapidjson::Reader reader;
    JsonTree tree;
    rapidjson::ParseResult result = reader.Parse<flags>(bytes, tree);
    if (!result) {
        const std::string reason = tree.tooDeep    ? "nested too deep"
                                   : tree.tooLarge ? "a number is too large"
                                                   : ReasonOf(result, text);
        // Never empty, which is how callers tell a failure from a null that was read well. On
        // success error is left as it came, so it must be empty before the call.
        error = Format("No JSON at {0}: {1}", Place(text, std::min(result.Offset(), text.size())), reason);
        return {};
    }
    return tree.Root();
}

namespace {

template <class Writer> class TreeWriter {
public:
    TreeWriter(Writer& writer, JsonStyle style) : _writer(writer), _style(style) {}

    void WriteRoot(const Value& root) {
        Inside(root, [&](const Value& data) { Write(data); });
    }

private:
    void Write(const Value& value) {
        switch (value.Kind()) {
        case ValueKind::Bool:
            _writer.Bool(*value.AsBool());
            break;
        case ValueKind::Int:
        case ValueKind::Long:
            _writer.Int64(value.ToLong());
            break;
        case ValueKind::Float:
            Number(*value.AsFloat());
            break;
        case ValueKind::Double:
            Number(*value.AsDouble());
            break;
        case ValueKind::Text:
            Text(*value.AsText());
            break;
        case ValueKind::Enum:
            // A number without a member of its own is written as a number even if names are
            // wanted.
            if (_style.EnumNames && enums::WithNumber(value.Type()->members, value.ToLong()))
                Text(value.ToText());
            else
                _writer.Int64(value.ToLong());
            break;
        case ValueKind::List:
            Write(*value.AsList());
            break;
        case ValueKind::Dictionary:
            Write(*value.AsDictionary());
            break;
        default:
            _writer.Null();
        }
    }

    void Write(const List& list) {
        // Counted while writing, since Inside may leave items out. JsonTree takes exactly this
        // many from its stack: a list that holds 1 and itself ends with a count of 1, not 2.
        rapidjson::SizeType count = 0;
        _writer.StartArray();
        for (const Value& item : list) {
            Inside(item, [&](const Value& data) {
                ++count;
                Write(data);
            });
        }
        _writer.EndArray(count);
    }

    void Write(const Dictionary& dictionary) {
        rapidjson::SizeType count = 0;
        _writer.StartObject();
        for (const auto& [key, item] : dictionary) {
            Inside(item, [&](const Value& data) {
                // Lists have no such check and keep their empty items, so that the others keep
                // their places. The key is written only after this, or a skipped value would leave
                // a key alone.
                if (data.IsNone() && _style.SkipNone) return;
                ++count;
                Text(key, /*isKey=*/true);
                Write(data);
            });
        }
        _writer.EndObject(count);
    }

    // Leaves out an object that is being written higher up.
    void Inside(const Value& item, auto write) {
        RefCounted* object = item.Counted();
        if (!object) return write(item);
        // _open is the path down from the root, not all that was seen, so an object that stands
        // twice side by side is written twice. The size limit bounds the recursion in very deep
        // trees.
        if (_open.size() > 1000 || std::ranges::find(_open, object) != _open.end()) return;
        _open.push_back(object);
        write(item.Data());
        _open.pop_back();
    }

    void Number(auto number) {
        if (!std::isfinite(number)) {
            _writer.Null();
            return;
        }
        std::string digits = NumberText(number);
        // The point keeps 3.0 a double: 3 would be read back as an int.
        if (digits.find_first_of(".E") == std::string::npos) digits += ".0";
        _writer.RawValue(digits.data(), digits.size(), rapidjson::kNumberType);
    }

    void Text(const std::string& text, bool isKey = false) {
        // Relies on Repaired giving valid UTF-8, or this would call itself without end.
        if (!IsValidUtf8(text)) return Text(Strings::Repaired(text), isKey);
        const auto size = static_cast<rapidjson::SizeType>(text.size());
        if (isKey)
            _writer.Key(text.data(), size);
        else
            _writer.String(text.data(), size);
    }

    Writer& _writer;
    JsonStyle _style;
    std::vector<const RefCounted*> _open;
};

template <class Writer> std::string Written(const Value& value, JsonStyle style) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    if constexpr (requires { writer.SetIndent(' ', 2); }) writer.SetIndent(' ', 2);
    TreeWriter<Writer>(writer, style).WriteRoot(value);
    return {buffer.GetString(), buffer.GetSize()};
}

} // namespace

std::string DictionaryConverter::WriteValue(const Value& value, JsonStyle style) {
    return style.Indented ? Written<rapidjson::PrettyWriter<rapidjson::StringBuffer>>(value, style)
                          : Written<rapidjson::Writer<rapidjson::StringBuffer>>(value, style);
}

Ref<Dictionary> DictionaryConverter::ReadJson(std::string_view text) {
    std::string error;
    const Value value = ReadValue(text, error);
    if (error.empty() && !value.AsDictionary()) error = Format("{0} found instead of an object", value.TypeName());
    if (!error.empty()) throw JsonError(error);
    return value.AsDictionary();
}

Value JsonUtils::ToObject(const Value& token) {
    JsonTree tree;
    // The empty style keeps empty entries and writes enums as numbers. Fractions pass through
    // their digits as in a text, so a float 0.1 arrives as the double 0.1.
    TreeWriter<JsonTree>(tree, {}).WriteRoot(token);
    return tree.Root();
}

} // namespace orvanta
