/*
 * Fills formats with arguments and writes numbers as text. A format is read from left to right:
 * plain text is copied, and each pair of braces gives an index and a pattern, with which the
 * argument makes its own text. Finite numbers with a pattern are rounded and padded as strings of
 * digits, not by arithmetic, so that results follow the digits people see. A wrong format or
 * pattern is thrown as a FormatError, which the Try form turns into false.
 */
#include "engine/base/text/Format.h"

#include "engine/base/ClassName.h"
#include "engine/base/Error.h"
#include "engine/base/Maths.h"
#include "engine/base/Value.h"

namespace orvanta {

namespace {

struct Decimal { // a number as its digits
    bool negative;
    std::string whole, fraction;
};

// Without a precision to_chars gives the fewest digits that read back the same in this type, so
// 0.1f must come as a float: as a double it would be 0.10000000149011612.
template <class Real> Decimal DigitsOf(Real number) {
    // The largest double has 309 digits.
    char digits[400];
    auto end = std::to_chars(digits, digits + sizeof digits, std::abs(number), std::chars_format::fixed).ptr;
    std::string_view text(digits, static_cast<size_t>(end - digits));
    size_t point = std::min(text.find('.'), text.size());
    return {std::signbit(number), std::string(text.substr(0, point)),
            std::string(text.substr(std::min(point + 1, text.size())))};
}

// Halves go away from zero, counted in the digits that people see: 2.675 is 2.68.
void Round(Decimal& number, size_t places) {
    if (number.fraction.size() <= places) return;
    // The first dropped digit alone decides. For 99.999 at two places the 9s behind the point and
    // then those before it turn to 0 while the carry goes on, and a 1 is put in front, giving
    // 100.00.
    bool up = number.fraction[places] >= '5';
    number.fraction.resize(places);
    std::string* parts[] = {&number.fraction, &number.whole};
    for (std::string* part : parts) {
        for (size_t i = part->size(); up && i-- > 0;) {
            up = (*part)[i] == '9';
            (*part)[i] = up ? '0' : static_cast<char>((*part)[i] + 1);
        }
    }
    if (up) number.whole.insert(0, "1");
}

std::string Written(const Decimal& number, bool grouped) {
    // What rounds to zero loses its minus: -0.4 without places is 0.
    bool zero = number.whole.find_first_not_of('0') == std::string::npos &&
                number.fraction.find_first_not_of('0') == std::string::npos;
    std::string text = number.negative && !zero ? "-" : "";
    for (size_t i = 0; i < number.whole.size(); ++i) {
        if (grouped && i > 0 && (number.whole.size() - i) % 3 == 0) text += ',';
        text += number.whole[i];
    }
    return number.fraction.empty() ? text : text + "." + number.fraction;
}

// "0.0#": how many digits before the point, and at least and at most behind it.
struct Places {
    size_t whole = 0, least = 0, most = 0;
    bool grouped = false;
};

// None means that Patterned should try the pattern as a letter with a count. A # before the point
// changes nothing. A 0 behind the point also makes each # between them required: 0.#0 needs two
// digits.
std::optional<Places> CustomPlaces(std::string_view pattern) {
    Places places;
    bool behind = false;
    for (char c : pattern) {
        if (c == '.' && !behind)
            behind = true;
        else if (c == ',' && !behind)
            places.grouped = true;
        else if (c == '0' && behind)
            places.least = ++places.most;
        else if (c == '#' && behind)
            ++places.most;
        else if (c == '0')
            ++places.whole;
        else if (c != '#' || behind)
            return {};
    }
    return places;
}

template <class Real> std::string RealText(Real number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
    if (number == 0) return "0";
    Real size = std::abs(number);
    // Compared in the number's own type, so that 1e-5f still counts as within. 1e15 is the first
    // to get an exponent, as 1E+15.
    auto form = size >= Real(1e-5) && size < Real(1e15) ? std::chars_format::fixed : std::chars_format::scientific;
    char digits[64];
    std::string text(digits, std::to_chars(digits, digits + sizeof digits, number, form).ptr);
    std::ranges::replace(text, 'e', 'E');
    return text;
}

// Writes the text up to the next argument and gives its braces' content; none at the end of the format.
std::optional<std::string_view> NextPlace(std::string_view& format, std::string& text) {
    while (!format.empty()) {
        size_t brace = format.find_first_of("{}");
        text += format.substr(0, brace);
        if (brace == std::string_view::npos) break;
        char c = format[brace];
        format.remove_prefix(brace + 1);
        // Doubled braces are looked for first: {{{0}}} gives a brace, the place 0 and a brace.
        if (format.starts_with(c)) {
            text += c;
            format.remove_prefix(1);
            continue;
        }
        size_t end = format.find('}');
        if (c == '}' || end == std::string_view::npos) throw FormatError("A format has a brace without its partner");
        std::string_view place = format.substr(0, end);
        format.remove_prefix(end + 1);
        // An empty place is still a place, so {} fails in FormatList instead of ending the text
        // early.
        return place;
    }
    return {};
}

} // namespace

std::string NumberText(float number) {
    return RealText(number);
}
std::string NumberText(double number) {
    return RealText(number);
}

std::string FormatArg::OfError(const std::exception_ptr& error) {
    return ErrorText(error);
}
std::string FormatArg::OfClass(const std::type_info& type) {
    return ClassName(type);
}
std::string FormatArg::OfNumbers(const Vector2& v) {
    return Format("({0}, {1})", v.x, v.y);
}
std::string FormatArg::OfNumbers(const Vector3& v) {
    return Format("({0}, {1}, {2})", v.x, v.y, v.z);
}

void FormatArg::TakeValue(const Value& value) {
    // Numbers and texts inside a Value are taken as if passed bare, so patterns work on the
    // numbers; the rest is written by ToText, whatever the pattern.
    switch (value.Kind()) {
    case ValueKind::Int:
        return Take(*value.AsInt());
    case ValueKind::Long:
        return Take(*value.AsLong());
    case ValueKind::Float:
        return Take(*value.AsFloat());
    case ValueKind::Double:
        return Take(*value.AsDouble());
    case ValueKind::Text:
        return Take(*value.AsText());
    default:
        break;
    }
    _kind = Kind::Other;
    _number.object = &value;
    _write = [](const void* object) { return static_cast<const Value*>(object)->ToText(); };
}

std::string FormatArg::Text(std::string_view pattern) const {
    if (_kind == Kind::Text) return std::string(_text);
    if (_kind == Kind::Other) return _write(_number.object);
    if (!pattern.empty()) return Patterned(pattern);
    if (_kind == Kind::Whole) return std::to_string(_number.whole);
    // Unsigned numbers above the signed range are kept as negative ones and turned back here.
    if (_kind == Kind::Unsigned) return std::to_string(static_cast<uint64_t>(_number.whole));
    return _kind == Kind::Single ? NumberText(static_cast<float>(_number.real)) : NumberText(_number.real);
}

std::string FormatArg::Patterned(std::string_view pattern) const {
    bool isWhole = _kind == Kind::Whole || _kind == Kind::Unsigned;
    if (!isWhole && !std::isfinite(_number.real)) return NumberText(_number.real);

    Decimal number = _kind == Kind::Single ? DigitsOf(static_cast<float>(_number.real)) : DigitsOf(_number.real);
    if (isWhole) {
        // Taken from the text, as a double would lose digits of numbers above 2^53. Text() without
        // a pattern does not come back here.
        std::string digits = Text();
        number = {digits[0] == '-', digits.substr(digits[0] == '-'), {}};
    }
    if (auto places = CustomPlaces(pattern)) {
        Round(number, places->most);
        // Without such a digit this adds 1 to npos, which gives 0.
        size_t used = number.fraction.find_last_not_of('0') + 1;
        // Drops zeros the pattern does not ask for and adds those it does: 3.0 is 3 with 0.# and
        // 3.00 with 0.00.
        number.fraction.resize(std::max(used, places->least), '0');
        // The 0 goes so that # can show none, as in .5, and the next line puts back as many as are
        // asked for: 00.0 gives 00.5.
        if (number.whole == "0") number.whole.clear();
        if (number.whole.size() < places->whole) number.whole.insert(0, places->whole - number.whole.size(), '0');
        return Written(number, places->grouped);
    }

    size_t digits = 0;
    auto [end, error] = std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), digits);
    bool counted = error == std::errc();
    // Only a lone letter may come without a count; anything behind the count, as in N2x, is
    // refused.
    if ((pattern.size() > 1 && !counted) || end < pattern.data() + pattern.size() || digits > 99) {
        throw FormatError("A format has a pattern that is none");
    }
    switch (pattern[0]) {
    case 'N':
    case 'F':
        Round(number, counted ? digits : 2);
        number.fraction.resize(counted ? digits : 2, '0');
        return Written(number, pattern[0] == 'N');
    case 'D':
    case 'X':
    case 'x': {
        if (!isWhole) break;
        if (pattern[0] != 'D') {
            char hex[16];
            // A negative number was widened to 64 bits, so only the bytes of its own type are
            // kept: an int of -1 gives ffffffff, not sixteen f. Take sets _bytes for whole kinds,
            // which keeps the shift below 64.
            uint64_t bits = static_cast<uint64_t>(_number.whole) & ~uint64_t(0) >> (64 - 8 * _bytes);
            number = {false, std::string(hex, std::to_chars(hex, hex + sizeof hex, bits, 16).ptr), {}};
            if (pattern[0] == 'X') std::ranges::transform(number.whole, number.whole.begin(), ::toupper);
        }
        // The sign does not count: -7 with D3 is -007.
        if (number.whole.size() < digits) number.whole.insert(0, digits - number.whole.size(), '0');
        return (number.negative ? "-" : "") + number.whole;
    }
    default:
        break;
    }
    throw FormatError("A format has a pattern that is none");
}

std::string FormatList(std::string_view format, std::span<const FormatArg> args) {
    std::string text;
    while (auto place = NextPlace(format, text)) {
        size_t index = 0;
        // Reading into an unsigned type refuses -1, and end shows where the pattern starts.
        auto [end, error] = std::from_chars(place->data(), place->data() + place->size(), index);
        std::string_view pattern = place->substr(static_cast<size_t>(end - place->data()));
        if (error != std::errc() || index >= args.size() || (!pattern.empty() && pattern[0] != ':')) {
            throw FormatError("A format asks for an argument that is not there");
        }
        if (!pattern.empty()) pattern.remove_prefix(1);
        text += args[index].Text(pattern);
    }
    return text;
}

bool TryFormatList(std::string& result, std::string_view format, std::span<const FormatArg> args) {
    try {
        // Assigned only once the whole text is made, so a FormatError leaves result as it was.
        result = FormatList(format, args);
        return true;
    } catch (const FormatError&) {
        return false;
    }
}

} // namespace orvanta
