/*
 * Takes a text apart into items, the looks they refer to, a table of names and a list of gaps.
 * ParseMarkup clears the result and runs a Parser, which walks once through the bytes and offers
 * each '<' to ReadTag when tags are wanted; what that refuses goes on as ordinary characters. Open
 * tags are remembered in order, so that closing one can build the look anew from those that
 * remain. Items refer to looks, names and gaps by index, so entries must not move or vanish during
 * a parse.
 */
#include "engine/ui/text/TextMarkup.h"

#include "engine/base/text/Strings.h"
#include "engine/ui/text/CodePoints.h"

namespace orvanta {
namespace {

constexpr size_t DeepestNesting = 32;
constexpr float SmallestSize = 1, LargestSize = 300;

enum class Tag : uint8_t { Color, Size, Bold, Italic, Sprite, Gradient, Space, Indent, Rotate };
struct TagName {
    std::string_view Name;
    Tag Is;
};
constexpr TagName TagNames[] = {{"color", Tag::Color}, {"size", Tag::Size},     {"b", Tag::Bold},
                                {"i", Tag::Italic},    {"sprite", Tag::Sprite}, {"gradient", Tag::Gradient},
                                {"space", Tag::Space}, {"indent", Tag::Indent}, {"rotate", Tag::Rotate}};

struct NamedColor {
    std::string_view Name;
    Color32 Value;
};
constexpr NamedColor NamedColors[] = {
    {"black", {0, 0, 0, 255}},           {"white", {255, 255, 255, 255}}, {"red", {255, 0, 0, 255}},
    {"green", {0, 255, 0, 255}},         {"blue", {0, 0, 255, 255}},      {"yellow", {255, 235, 4, 255}},
    {"orange", {255, 128, 0, 255}},      {"purple", {160, 32, 240, 255}}, {"cyan", {0, 255, 255, 255}},
    {"magenta", {255, 0, 255, 255}},     {"grey", {128, 128, 128, 255}},  {"gray", {128, 128, 128, 255}},
    {"lightblue", {173, 216, 230, 255}}, {"brown", {165, 42, 42, 255}},   {"lime", {0, 255, 0, 255}},
    {"silver", {192, 192, 192, 255}},    {"teal", {0, 128, 128, 255}},    {"navy", {0, 0, 128, 255}}};

} // namespace

std::optional<Color32> ParseColor(std::string_view value) {
    if (!value.starts_with('#')) {
        for (const NamedColor& color : NamedColors)
            if (Strings::EqualsAnyCase(color.Name, value)) return color.Value;
        return std::nullopt;
    }
    uint32_t bits = 0;
    const char* end = value.data() + value.size();
    // Six or eight digits after the '#', and the number must reach the very end, so that "#12345G"
    // is refused.
    if ((value.size() != 7 && value.size() != 9) || std::from_chars(value.data() + 1, end, bits, 16).ptr != end)
        return std::nullopt;
    // Without an alpha the colour is opaque: "#1E90FF" becomes 0x1E90FFFF, which is 30, 144, 255,
    // 255.
    if (value.size() == 7) bits = bits << 8 | 0xFF;
    return Color32{uint8_t(bits >> 24), uint8_t(bits >> 16), uint8_t(bits >> 8), uint8_t(bits)};
}

namespace {

const TagName* FindTag(std::string_view name) {
    for (const TagName& tag : TagNames)
        if (Strings::EqualsAnyCase(tag.Name, name)) return &tag;
    return nullptr;
}

// Takes off one pair of equal quotes. A lone quote or an unequal pair stays part of the value.
std::string_view Unquoted(std::string_view value) {
    value = Strings::Trim(value);
    if (value.size() >= 2 && (value.front() == '"' || value.front() == '\'') && value.back() == value.front())
        value = value.substr(1, value.size() - 2);
    return value;
}

// Without a suffix or with "px" the number is in plain units. A percentage stays as written, "50%"
// as 50, and is divided by 100 where it is used.
std::optional<TextLength> ParseLength(std::string_view value) {
    TextLength length;
    if (value.ends_with('%')) {
        length.In = TextLength::Unit::Percent;
        value.remove_suffix(1);
    } else if (value.ends_with("em")) {
        length.In = TextLength::Unit::Em;
        value.remove_suffix(2);
    } else if (value.ends_with("px")) {
        value.remove_suffix(2);
    }
    const std::optional<float> number = Strings::ParseFloat(value);
    if (!number || !std::isfinite(*number)) return std::nullopt;
    length.Value = std::clamp(*number, -10000.0f, 10000.0f);
    return length;
}

// Keeps the size as a share of the text's size plus a fixed part, because the text's size is not
// known here. After "+4" and then "50%" the share is 0.5 and the fixed part 2, so a text of size
// 20 gives 12, half of 24. A plain number sets the share to 0 and so no longer depends on the
// text.
bool ApplySize(TextSpan& span, std::string_view value) {
    const bool relative = value.starts_with('+') || value.starts_with('-');
    const std::optional<TextLength> size = ParseLength(value);
    if (!size) return false;
    if (size->In == TextLength::Unit::Percent || size->In == TextLength::Unit::Em) {
        const float share = std::max(0.0f, size->In == TextLength::Unit::Em ? size->Value : size->Value / 100);
        span.SizeShare = std::min(span.SizeShare * share, LargestSize); // Many tags must not lead beyond all numbers.
        span.SizeFixed = std::clamp(span.SizeFixed * share, -LargestSize, LargestSize);
    } else if (relative) {
        span.SizeFixed = std::clamp(span.SizeFixed + size->Value, -LargestSize, LargestSize);
    } else {
        span.SizeShare = 0;
        span.SizeFixed = std::clamp(size->Value, SmallestSize, LargestSize);
    }
    return true;
}

class Parser {
public:
    Parser(std::string_view text, ParsedText& into) : _text(text), _into(into) {}

    void Run(bool tags) {
        // The plain look at index 0 must be there before the first item or tag, since _span begins
        // at 0 and Begin reads the span in use.
        _into.Spans.emplace_back();
        for (size_t at = 0; at < _text.size();) {
            if (tags && _text[at] == '<')
                if (const size_t end = ReadTag(at)) {
                    at = end;
                    continue;
                }
            const auto source = static_cast<int32_t>(at);
            char32_t character = NextCodePoint(_text, at);
            if (character == '\r') {
                // Of "\r\n" the first is dropped and the second makes the line break in the next
                // pass; a lone '\r' becomes the break itself.
                if (at < _text.size() && _text[at] == '\n') continue;
                character = '\n';
            } else if (character == 0x2028 || character == 0x2029 || character == '\v') {
                character = '\n';
            } else if (character == '\t') {
                character = ' ';
            } else if ((character < 32 && character != '\n') || character == 127 || character == 0xFEFF) {
                continue;
            }
            AddItem({character, source, -1, _span, TextItemKind::Character});
        }
    }

private:
    void AddItem(const TextItem& item) { _into.Items.push_back(item); }

    // Gives where the text goes on, or 0 when this is none of the tags.
    size_t ReadTag(size_t start) {
        const size_t end = _text.find('>', start);
        if (end == std::string_view::npos || end - start > 200) return 0;
        std::string_view inside = _text.substr(start + 1, end - start - 1);
        // In "1 < 2 <b>" the first '<' finds the '>' of the tag. Refusing it here shows it as
        // typed and lets the second '<' be tried by itself.
        if (inside.empty() || inside.find('<') != std::string_view::npos) return 0;
        const bool closes = inside.front() == '/';
        if (closes) inside.remove_prefix(1);
        const size_t nameEnd = std::min(inside.find_first_of("= "), inside.size());
        const TagName* tag = FindTag(inside.substr(0, nameEnd));
        if (!tag) return 0;
        const std::string_view rest = inside.substr(nameEnd);
        const bool done = closes ? rest.empty() && Close(tag->Is) : Begin(tag->Is, rest, start);
        return done ? end + 1 : 0;
    }

    bool Begin(Tag tag, std::string_view rest, size_t source) {
        if (tag == Tag::Sprite) return AddSprite(rest, source);
        const bool hasValue = rest.starts_with('=');
        const std::string_view value = hasValue ? Unquoted(rest.substr(1)) : std::string_view();
        // Bold and italic take no value and the other tags here need one, so "<b=1>" and "<color>"
        // are both shown as typed.
        if (hasValue == (tag == Tag::Bold || tag == Tag::Italic) || (!hasValue && !rest.empty())) return false;
        if (tag == Tag::Space) return AddGap(value, source);
        // Tried on a copy, so that a refused value leaves the look as it was.
        TextSpan changed = _into.Spans[_span];
        if (!Apply(tag, value, changed)) return false;
        // Tags beyond the limit have no effect but are counted, so that their closing tags do not
        // close an outer one. The check comes after Apply, so a bad value is shown as typed at any
        // depth.
        if (_open.size() >= DeepestNesting) {
            ++_ignored[static_cast<size_t>(tag)];
            return true;
        }
        // The value is a view into the text, which must therefore outlive the parser.
        _open.emplace_back(tag, value);
        Use(changed);
        return true;
    }

    bool Apply(Tag tag, std::string_view value, TextSpan& span) {
        switch (tag) {
        case Tag::Color: {
            const std::optional<Color32> color = ParseColor(value);
            span.Tint = color.value_or(span.Tint);
            span.HasTint = span.HasTint || color;
            return color.has_value();
        }
        case Tag::Size:
            return ApplySize(span, value);
        case Tag::Bold:
            // The assignment is also the answer: it yields true, as bold has no value that could
            // be refused.
            return span.Bold = true;
        case Tag::Italic:
            return span.Italic = true;
        case Tag::Gradient:
            span.Gradient = value.empty() ? -1 : NameIndex(value);
            return true;
        case Tag::Indent: {
            const std::optional<TextLength> indent = ParseLength(value);
            span.Indent = indent.value_or(span.Indent);
            return indent.has_value();
        }
        case Tag::Rotate: {
            const std::optional<float> degrees = Strings::ParseFloat(value);
            span.Rotation = degrees && std::isfinite(*degrees) ? *degrees : span.Rotation;
            return degrees.has_value();
        }
        default:
            return false;
        }
    }

    bool Close(Tag tag) {
        if (tag == Tag::Sprite || tag == Tag::Space) return true;
        // Ignored tags are the innermost ones, so a closing tag is counted against them first.
        if (int32_t& ignored = _ignored[static_cast<size_t>(tag)]; ignored > 0) {
            --ignored;
            return true;
        }
        const auto last =
            std::find_if(_open.rbegin(), _open.rend(), [&](const auto& open) { return open.first == tag; });
        // A closing tag without an opening one disappears from the text and changes nothing.
        if (last == _open.rend()) return true;
        // The base of a reverse iterator lies one element further on, hence the step before it is
        // taken.
        _open.erase(std::next(last).base());
        // Tags may overlap, so what is still open is applied anew.
        TextSpan span;
        // After "<color=red><size=30></color>" the size alone is applied to a plain look. The
        // results need no check, since each value was accepted when its tag opened.
        for (const auto& [open, value] : _open) Apply(open, value, span);
        Use(span);
        return true;
    }

    // Makes a look the current one and reuses an equal span if there is one, so that going back to
    // an earlier look adds nothing.
    void Use(const TextSpan& span) {
        if (span == _into.Spans[_span]) return;
        // Items hold the index in 16 bits. At 65535 spans the list stops growing and the span in
        // use stays.
        if (_into.Spans.size() >= std::numeric_limits<uint16_t>::max()) return;
        const auto known = std::find(_into.Spans.begin(), _into.Spans.end(), span);
        // If none is equal, this is the old length of the list, which is the index the new span
        // gets.
        _span = static_cast<uint16_t>(known - _into.Spans.begin());
        if (known == _into.Spans.end()) _into.Spans.push_back(span);
    }

    // Accepts both "<sprite=x>" and "<sprite name=x>". The item carries the object replacement
    // character and the index of the name.
    bool AddSprite(std::string_view rest, size_t source) {
        rest = Strings::Trim(rest);
        if (rest.starts_with("name")) rest = Strings::Trim(rest.substr(4));
        if (!rest.starts_with('=')) return false;
        AddItem(
            {0xFFFC, static_cast<int32_t>(source), NameIndex(Unquoted(rest.substr(1))), _span, TextItemKind::Sprite});
        return true;
    }

    bool AddGap(std::string_view value, size_t source) {
        const std::optional<TextLength> length = ParseLength(value);
        if (!length) return false;
        // The gap's index is the length of the list before the gap is added, so the item must come
        // first. Its no-break space keeps BreaksBetween from allowing a break between it and an
        // ideograph.
        AddItem(
            {0xA0, static_cast<int32_t>(source), static_cast<int32_t>(_into.Gaps.size()), _span, TextItemKind::Gap});
        _into.Gaps.push_back(*length);
        return true;
    }

    // Sprites and gradients share this list. Each name stands in it once, so applying a gradient
    // again in Close gives the same index.
    int32_t NameIndex(std::string_view name) {
        const auto known = std::find(_into.Names.begin(), _into.Names.end(), name);
        if (known != _into.Names.end()) return static_cast<int32_t>(known - _into.Names.begin());
        _into.Names.emplace_back(name);
        return static_cast<int32_t>(_into.Names.size()) - 1;
    }

    std::string_view _text;
    ParsedText& _into;
    std::vector<std::pair<Tag, std::string_view>> _open;
    // One counter for each value of Tag, which serves as the index; a new tag needs a larger
    // array.
    std::array<int32_t, 9> _ignored{};
    uint16_t _span = 0;
};

} // namespace

// At font size 20 "1.5em" gives 30, and "50%" of a width of 400 gives 200.
float TextLength::Resolve(float fontSize, float width) const {
    return In == Unit::Em ? Value * fontSize : In == Unit::Percent ? Value / 100 * width : Value;
}

float TextSpan::Size(float textSize) const {
    // An unchanged look keeps the text's size even outside the limits that hold for sizes set by
    // tags.
    if (SizeShare == 1 && SizeFixed == 0) return textSize;
    return std::clamp(SizeShare * textSize + SizeFixed, SmallestSize, LargestSize);
}

// Tints are compared only when both spans have one, as the field means nothing without HasTint.
bool TextSpan::operator==(const TextSpan& o) const {
    return SizeShare == o.SizeShare && SizeFixed == o.SizeFixed && Rotation == o.Rotation && Indent == o.Indent &&
           Gradient == o.Gradient && HasTint == o.HasTint && Bold == o.Bold && Italic == o.Italic &&
           (!HasTint || (Tint.r == o.Tint.r && Tint.g == o.Tint.g && Tint.b == o.Tint.b && Tint.a == o.Tint.a));
}

void ParsedText::Clear() {
    Items.clear();
    Spans.clear();
    Names.clear();
    Gaps.clear();
}

void ParseMarkup(std::string_view text, bool tags, ParsedText& into) {
    into.Clear();
    Parser(text, into).Run(tags);
}

} // namespace orvanta
