// The game's markup becomes tags of the engine's texts. See ZoText.h for what it looks like.
#include "ui/text/ZoText.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {
namespace {

// All places are byte offsets into the string that was searched, so a span is worthless once the
// text before its end changes. In "#Bhi##" Start is 0, TextStart 2, TextEnd 4 and End() 6.
struct Span { // "#B", the text, "##"
    size_t Start = 0, TextStart = 0, TextEnd = 0;
    size_t End() const { return TextEnd + 2; }
    std::string_view Text(std::string_view in) const { return in.substr(TextStart, TextEnd - TextStart); }
    std::string_view Symbol(std::string_view in) const { return in.substr(Start + 1, TextStart - Start - 1); }
};

bool FollowsColorTag(std::string_view text, size_t place) { // "<color=#FF0000>" is markup already
    return place >= 6 && text.substr(place - 6, 6) == "color=";
}

// The letter that starts here, of any script, or "_": its length in bytes, else 0.
size_t LetterAt(std::string_view text, size_t place) {
    if (place >= text.size()) return 0;
    const auto byte = uint8_t(text[place]);
    // Digits and signs give 0, so "#1" begins no colour span.
    if (byte < 0x80) return std::isalpha(byte) || byte == '_' ? 1 : 0;
    const size_t length = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : 2;
    // Such letters are Latin, Greek, Cyrillic or Arabic.
    return length == 2 && place + 2 <= text.size() && byte >= 0xC3 ? length : 0;
}

// The rightmost colour span that ends here or before. Inner spans come first, so that each end finds its own beginning.
std::optional<Span> LastColorSpan(std::string_view text, size_t from) {
    // The search goes from the right, and "from" is the last place where an end may begin.
    for (size_t end = text.rfind("##", from); end != std::string_view::npos && end > 0;
         end = text.rfind("##", end - 1)) {
        // In a run of more than two signs the leftmost pair is the end. In "#Ba###" the pair at 4
        // is passed over and the one at 3 taken, so the third sign stays behind as text.
        if (text[end - 1] == '#') continue;
        for (size_t start = text.rfind('#', end - 1); start != std::string_view::npos;
             start = start > 0 ? text.rfind('#', start - 1) : std::string_view::npos) {
            const size_t letter = LetterAt(text, start + 1);
            // The letter may reach up to the end but not into it, so a span with an empty text
            // counts too.
            if (letter > 0 && start + 1 + letter <= end && !FollowsColorTag(text, start))
                return Span{start, start + 1 + letter, end};
        }
        // What has no beginning before this end has none before an earlier one.
        break;
    }
    return std::nullopt;
}

std::vector<Span> GoldenSpans(std::string_view text) {
    std::vector<Span> spans;
    for (size_t start = text.find("#&"); start != std::string_view::npos;) {
        const size_t end = text.find("##", start + 2);
        // Without an end after this beginning there is none for a later one either.
        if (end == std::string_view::npos) break;
        if (!FollowsColorTag(text, start)) spans.push_back({start, start + 2, end});
        // The search goes on behind the end, so spans never overlap and the caller can replace
        // them from the back.
        start = text.find("#&", end + 2);
    }
    return spans;
}

// "#@" and "#&" with at least one character in one line.
std::vector<Span> SpecialSpans(std::string_view text) {
    std::vector<Span> spans;
    for (size_t start = text.find('#'); start != std::string_view::npos;) {
        size_t next = start + 1;
        if (next < text.size() && (text[next] == '@' || text[next] == '&') && next + 2 < text.size()) {
            // Searching from start + 3 steps over the first character of the text, which makes it
            // at least one long. In "#@5##" the end is found at 3.
            const size_t end = text.find("##", start + 3);
            if (end != std::string_view::npos && text.substr(start, end - start).find('\n') == std::string_view::npos) {
                spans.push_back({start, start + 2, end});
                next = end + 2;
            }
        }
        // A beginning that came to nothing is passed by one character only, so a span that starts
        // right after it is still found.
        start = text.find('#', next);
    }
    return spans;
}

Color ColorOf(std::string_view symbol) {
    // Pure red and dark green cannot be read on blue plates.
    if (symbol == "R" || symbol == "lR") return {1, 0.48f, 0.4f, 1};
    if (symbol == "G" || symbol == "lG") return {0.55f, 0.922f, 0.385f, 1};
    // A symbol that the mapping does not know gives white.
    for (const auto& [name, color] : GlobalConstants::ZoTextTagsColorMapping)
        if (name == symbol) return color;
    return {1, 1, 1, 1};
}

} // namespace

std::string ZoText::ConvertColorToHtmlHexCode(const Color& color, std::string_view text) {
    // Shares are cut, not rounded: 0.5 becomes 127, written 7F. The clamp keeps each channel at
    // two digits when a share lies outside 0 to 1.
    const auto channel = [](float share) { return std::clamp(int32_t(share * 255.0f), 0, 255); };
    return Format("<color=#{0:X2}{1:X2}{2:X2}{3:X2}>{4}</color>", channel(color.r), channel(color.g), channel(color.b),
                  channel(color.a), text);
}

std::string ZoText::RemoveColorTags(std::string_view text) {
    std::string plain(text);
    size_t from = plain.size();
    while (const std::optional<Span> span = LastColorSpan(plain, from)) {
        const std::string inner(span->Text(plain));
        plain.replace(span->Start, span->End() - span->Start, inner);
        // The next end may begin right behind the text just put in. In "#Ba#Gb####" the inner span
        // goes first and leaves "#Bab##"; from is then 4, just where the outer end stands.
        from = span->Start + inner.size();
    }
    return plain;
}

// Replaces moments by their formatted time and settles whether the whole text has the golden look.
// Convert relies on _containsAtCharSpecial being fresh after this, because Register reads it.
std::string ZoText::FormatSpecials(std::string value) {
    _containsAtCharSpecial = false;
    bool look = false, gradient = true;
    if (value.find('#') != std::string::npos) {
        gradient = false;
        const std::vector<Span> spans = SpecialSpans(value);
        // Going from the back keeps the offsets of the spans before this one right while the value
        // changes its length.
        for (auto span = spans.rbegin(); span != spans.rend(); ++span) {
            const std::string inner(span->Text(value));
            if (span->Symbol(value) == "@") {
                _containsAtCharSpecial = true;
                value.replace(span->Start, span->End() - span->Start, FormatTime(inner));
            } else {
                // Only a golden span that covers the whole value loses its marks here, for then
                // the controller draws the look. A partial one keeps them, and ReplaceColorTags
                // makes a gradient tag of it later.
                look = span->Start == 0 && span->End() == value.size();
                if (look) value = inner;
                gradient = true;
            }
        }
    }
    ControlGoldPassControllerActivity(look, gradient);
    return value;
}

// The digits right before the marker are a duration in seconds. In "In 90[t]" the marker is at 5
// and the digits start at 3, so five characters are replaced by the formatted 90 seconds. Where no
// number can be read, marker and digits vanish.
std::string ZoText::FormatTimeParameter(std::string text) {
    constexpr std::string_view marker = "[t]";
    for (size_t place = text.rfind(marker); place != std::string::npos;
         place = place > 0 ? text.rfind(marker, place - 1) : std::string::npos) {
        size_t start = place;
        while (start > 0 && std::isdigit(uint8_t(text[start - 1]))) --start;
        const std::optional<int32_t> seconds = Strings::ParseInt(text.substr(start, place - start));
        text.replace(start, place + marker.size() - start,
                     seconds ? FormUtility::FormatSecondsTwoMaxNoZeros(*seconds, false, true) : "");
        // The next search starts left of the replacement, so its own text is not looked at again.
        place = start;
    }
    return text;
}

std::string ZoText::ReplaceColorTags(std::string text) const {
    if (!CanColorByTags || text.find('#') == std::string::npos) return text;
    const ZoTextSettings* settings = Settings();
    const Handle<GradientPreset> preset = settings ? settings->GetGradientPreset(RightToLeft()) : nullptr;
    // Golden spans go before the coloured ones, because LastColorSpan takes any "##" for the end
    // of a colour.
    const std::vector<Span> golden = GoldenSpans(text);
    for (auto span = golden.rbegin(); span != golden.rend(); ++span)
        text.replace(span->Start, span->End() - span->Start,
                     Format("<gradient={0}>{1}</gradient>", preset ? preset->Name() : "", span->Text(text)));
    size_t from = text.size();
    while (const std::optional<Span> span = LastColorSpan(text, from)) {
        std::string inner(span->Text(text));
        // A colour tag would shine through the grey, so a grey text loses its marks and keeps the
        // words, unless CanColorByTagsOnGrayscale allows them.
        if (!_grayScale || CanColorByTagsOnGrayscale)
            inner = ConvertColorToHtmlHexCode(ColorOf(span->Symbol(text)), inner);
        text.replace(span->Start, span->End() - span->Start, inner);
        // The end of an outer span may stand right behind the new tag, so the search takes up
        // there. The tag's own colour code is not mistaken for a beginning, since FollowsColorTag
        // rejects it.
        from = span->Start + inner.size();
    }
    return text;
}

// Gives the first short sprite tag the engine's form: sprite=coin becomes sprite name=coin, or
// coin_grayscale on a grey text. A tag without a name, without its closing bracket or with a blank
// in the name leaves the line as it came.
std::string ZoText::ParseInlineSprites(std::string line) const {
    constexpr std::string_view opening = "<sprite=";
    const size_t start = line.find(opening);
    if (start == std::string::npos) return line;
    const size_t nameStart = start + opening.size(), end = line.find_first_of("> \t\n", nameStart);
    if (end == std::string::npos || line[end] != '>' || end == nameStart) return line;
    const std::string name = line.substr(nameStart, end - nameStart) + (_grayScale ? "_grayscale" : "");
    return line.replace(start, end + 1 - start, "<sprite name=" + name + ">");
}

std::string ZoText::GetFormattedTimeString(int32_t seconds) const {
    // FormatTime passes a negative number for a moment still to come; both directions are written
    // alike, and the words around them tell which it is.
    const int32_t s = std::abs(seconds);
    const bool isLastMinute = s < 60; // Without its seconds it would show nothing.
    using T = TimeFormatType;
    // The flags differ between the helpers. For FormatSecondsTwoMaxNoZeros the second asks for
    // full names and the third for seconds; for FormatSeconds and FormatSecondsWithoutZeros the
    // second goes with the ReturnThree formats, and the third is false for full names.
    switch (TimeFormat) {
    case T::DHMSFirstTwoValuesNoZeros:
        return FormUtility::FormatSecondsTwoMaxNoZeros(s, false, isLastMinute);
    case T::DHMSFirstTwoValuesNoZerosIncludeSeconds:
        return FormUtility::FormatSecondsTwoMaxNoZeros(s, false, true);
    case T::DHMSFirstTwoValuesNoZerosFullName:
        return FormUtility::FormatSecondsTwoMaxNoZeros(s, true, isLastMinute);
    case T::DHMSFirstTwoValuesNoZerosFullNameIncludeSeconds:
        return FormUtility::FormatSecondsTwoMaxNoZeros(s, true, true);
    case T::DHMSNoZeros:
        return FormUtility::FormatSecondsWithoutZeros(s, false, true);
    case T::DHMSNoZerosReturnThree:
        return FormUtility::FormatSecondsWithoutZeros(s, true, true);
    case T::DHMSNoZerosFullName:
        return FormUtility::FormatSecondsWithoutZeros(s, false, false);
    case T::DHMSNoZerosReturnThreeFullName:
        return FormUtility::FormatSecondsWithoutZeros(s, true, false);
    case T::DHMS:
        return FormUtility::FormatSeconds(s, false, true);
    case T::DHMSReturnThree:
        return FormUtility::FormatSeconds(s, true, true);
    case T::DHMSFullName:
        return FormUtility::FormatSeconds(s, false, false);
    case T::DHMSReturnThreeFullName:
        return FormUtility::FormatSeconds(s, true, false);
    default:
        return FormUtility::FormatSecondsForShield(s, false);
    }
}

} // namespace orvanta
