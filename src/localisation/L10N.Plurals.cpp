// Texts that count: "{0:apple, apples}".
#include "localisation/L10N.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/text/ContainedText.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "localisation/LocaleManager.h"
#include "localisation/TextHelper.h"
#include "model/world/CrystalType.h"
#include "model/world/ResourceType.h"

namespace orvanta {

namespace {

// A plural group found in a text. Start and End are byte offsets that enclose both braces, End
// being one past the last. Forms are views into the searched text, so that text has to outlive the
// place.
struct PluralPlace {
    size_t Start = 0, End = 0;
    int32_t Index = -1;
    std::array<std::string_view, 4> Forms; // one, few, many, other
};

// Positions in these lists matter. The wide digits follow the ASCII ones in the same order, so an
// index modulo 10 is the value of the digit: "３" is at 13 and gives 3. The ASCII colon and comma
// come first because some callers take just the first entry.
constexpr std::string_view colons[] = {":", "："}, commas[] = {",", "،", "、"}, mirroredCommas[] = {",", "،"},
                           spaces[] = {" ", "\t", "\n", "\r", "\u00A0", "\u3000"},
                           digits[] = {"0",  "1",  "2",  "3",  "4",  "5",  "6",  "7",  "8",  "9",
                                       "０", "１", "２", "３", "４", "５", "６", "７", "８", "９"};
constexpr std::span<const std::string_view> asciiDigits(digits, 10);

// Walks over a text from a place, forwards or backwards.
class Walker {
public:
    Walker(std::string_view text, size_t place, bool backwards) : Place(place), _text(text), _backwards(backwards) {}

    // A byte offset between two signs. Walking backwards, the next sign is the one that ends here.
    size_t Place;
    bool IsAtEnd() const { return _backwards ? Place == 0 : Place == _text.size(); }
    // Gives a byte, not a whole character, and must not be called at the end.
    char Next() const { return _text[_backwards ? Place - 1 : Place]; }
    // Moves by one byte, even inside a longer UTF-8 sequence. See does not match by mistake there,
    // as the signs are whole sequences and no such sequence begins in the middle of another.
    void Step() { Place += _backwards ? -1 : 1; }
    int32_t See(std::span<const std::string_view> signs) const { // which one stands here; -1: none
        for (size_t sign = 0; sign < signs.size(); ++sign) {
            if (_backwards ? _text.substr(0, Place).ends_with(signs[sign])
                           : _text.substr(Place).starts_with(signs[sign]))
                return static_cast<int32_t>(sign);
        }
        return -1;
    }
    int32_t Take(std::span<const std::string_view> signs) { // the same, and goes on behind it
        const int32_t sign = See(signs);
        // Negating the unsigned size wraps around, and the addition wraps back: from place 5, a
        // sign of three bytes leads to 2.
        if (sign >= 0) Place += _backwards ? -signs[sign].size() : signs[sign].size();
        return sign;
    }
    // Stops at the end of the text by itself, since no sign is found there.
    void TakeAll(std::span<const std::string_view> signs) {
        while (Take(signs) >= 0) {
        }
    }
    // The places may be in either order, so this works for both directions. The result is always
    // in reading order.
    std::string_view Since(size_t place) const {
        return _text.substr(std::min(place, Place), std::max(place, Place) - std::min(place, Place));
    }

private:
    std::string_view _text;
    bool _backwards;
};

// The forms up to the brace that ends them. Blanks behind a comma, as one walks, belong to no form.
bool TakeForms(Walker& walker, PluralPlace& place, std::span<const std::string_view> separators, char brace) {
    // Forms that are not written stay empty: behind the colon of "{0:apple, apples}" one becomes
    // "apple", few "apples", and many and other remain empty.
    for (std::string_view& form : place.Forms) {
        walker.TakeAll(spaces);
        const size_t start = walker.Place;
        while (!walker.IsAtEnd() && walker.Next() != brace && walker.See(separators) < 0) walker.Step();
        form = walker.Since(start);
        // The text ended before the closing brace, so this is no plural group.
        if (walker.IsAtEnd()) return false;
        if (walker.Take(separators) >= 0) continue;
        // Steps over the brace, so that the walker's place can serve as the outer edge of the
        // group.
        walker.Step();
        return true;
    }
    // There are more forms than a language has.
    return false;
}

// Expects nothing but digits, as both callers have just taken them; another sign would not be
// stepped over.
int32_t NumberOf(std::string_view text) { // of digits, wide ones too; -1 when it is too large
    int64_t number = 0;
    // The 64-bit sum may pass the limit by one digit without overflowing, and then the loop ends.
    for (Walker walker(text, 0, false); !walker.IsAtEnd() && number <= INT32_MAX;)
        number = number * 10 + walker.Take(digits) % 10;
    return number <= INT32_MAX ? static_cast<int32_t>(number) : -1;
}

std::optional<PluralPlace> PlaceFrom(std::string_view text, size_t start) { // "{0:one, few, many, other}"
    PluralPlace place{start};
    Walker walker(text, start + 1, false);
    walker.TakeAll(spaces);
    const size_t number = walker.Place;
    walker.TakeAll(digits);
    // A brace without a number behind it is ordinary text.
    if (walker.Place == number) return {};
    place.Index = NumberOf(walker.Since(number));
    walker.TakeAll(spaces);
    // A bare "{0}" fails here for want of a colon and is left to the formatter.
    if (walker.Take(colons) < 0 || !TakeForms(walker, place, commas, '}')) return {};
    place.End = walker.Place;
    return place;
}

// The counterpart of PlaceFrom for text written the other way round: end lies behind the closing
// brace, and the walk goes left from the number. In "{b,a:0}" the form next to the colon comes
// first, so "a" is one and "b" is few.
std::optional<PluralPlace> MirroredPlaceTo(std::string_view text, size_t end) { // "{other, many, few, one:0}"
    PluralPlace place{0, end};
    Walker walker(text, end - 1, true);
    const size_t number = walker.Place;
    walker.TakeAll(asciiDigits);
    if (walker.Place == number) return {};
    place.Index = NumberOf(walker.Since(number));
    walker.TakeAll(spaces);
    if (walker.Take(std::span(colons, 1)) < 0 || !TakeForms(walker, place, mirroredCommas, '{')) return {};
    place.Start = walker.Place;
    return place;
}

// Backwards, because the caller replaces each group by text of another length: as long as the
// later ones go first, the offsets of the earlier ones still hold.
std::vector<PluralPlace> FindPlaces(std::string_view text) { // the last one first
    std::vector<PluralPlace> places;
    for (size_t start = text.find('{'); start != std::string_view::npos;) {
        const auto place = PlaceFrom(text, start);
        if (place) places.push_back(*place);
        // Goes on behind a group that was found, or at the next brace after one that is none.
        start = text.find('{', place ? place->End : start + 1);
    }
    std::ranges::reverse(places);
    const auto& locales = StaticDependenciesHolder::LocaleManager;
    // The mirrored spelling is a second try, made in right-to-left locales when the usual one
    // occurs nowhere in the text.
    if (!places.empty() || !locales || !locales->IsRtlLocale()) return places;
    // This search starts at the end and so yields the last place first without being reversed.
    for (size_t last = text.rfind('}'); last != std::string_view::npos;) {
        const auto place = MirroredPlaceTo(text, last + 1);
        if (place) places.push_back(*place);
        const size_t from = place ? place->Start : last;
        // At 0 there is nothing left to search. Subtracting 1 would wrap to npos and start again
        // from the end, without ever finishing.
        last = from == 0 ? std::string_view::npos : text.rfind('}', from - 1);
    }
    return places;
}

// A cheap test before the full search: without one of these colons no group is possible.
bool HasColon(std::string_view text) {
    return text.find(colons[0]) != std::string_view::npos || text.find(colons[1]) != std::string_view::npos;
}

std::string Filled(const std::string& format, const L10N::Texts& parameters) {
    std::string text;
    const std::deque<ContainedText> contained(parameters.begin(), parameters.end());
    const std::vector<FormatArg> arguments(contained.begin(), contained.end());
    // Parameters that do not fit are logged, and the text is returned with its placeholders
    // instead of being lost.
    if (!TryFormatList(text, format, arguments)) {
        zoLog::Error("L10N", "The parameters do not fit the text: " + format);
        return format;
    }
    return L10N::ControlEnglishNumbersSuffix(text);
}

} // namespace

// A colon alone is not enough: "Level: {0}" has one but contains no group with forms.
bool L10N::IsPluralizedFormat(std::string_view text) {
    return HasColon(text) && !FindPlaces(text).empty();
}

// How a language chooses among the four forms. RuleOf assigns the locales, ControlPluralWord
// carries the rules out.
enum class PluralRule { OneForm, ExactlyOne, UpToOne, Russian, Polish, Arabic };

// The whole locale name is compared, so "ptbr" has a rule of its own while "pt" would not be
// found. Unlisted locales get ExactlyOne, which suits languages with a singular and one plural.
static PluralRule RuleOf(std::string_view locale) {
    static constexpr std::pair<std::string_view, PluralRule> rules[] = {
        {"ru", PluralRule::Russian}, {"uk", PluralRule::Russian}, {"pl", PluralRule::Polish},
        {"ar", PluralRule::Arabic},  {"fr", PluralRule::UpToOne}, {"ptbr", PluralRule::UpToOne},
        {"hi", PluralRule::UpToOne}, {"fa", PluralRule::UpToOne}, {"ko", PluralRule::OneForm},
        {"ja", PluralRule::OneForm}, {"zh", PluralRule::OneForm}, {"vi", PluralRule::OneForm}};
    const auto* known = std::ranges::find(rules, locale, &std::pair<std::string_view, PluralRule>::first);
    return known == std::end(rules) ? PluralRule::ExactlyOne : known->second;
}

// Lets a translation leave out forms: the order of the arguments is the order of preference. If
// all are empty, so is the result.
static std::string_view FirstWritten(std::initializer_list<std::string_view> forms) {
    for (std::string_view form : forms)
        if (!form.empty()) return form;
    return {};
}

// Returns one of the views passed in, so it lives no longer than the caller's texts. Languages
// with two forms keep their plural in few.
std::string_view L10N::ControlPluralWord(int32_t count, std::string_view one, std::string_view few,
                                         std::string_view many, std::string_view other) {
    const int32_t last = count % 10, lastTwo = count % 100;
    // The numbers 11 to 14 are exceptions to the rule by the last digit: 22 takes few, but 12 does
    // not.
    const bool isTeen = lastTwo >= 11 && lastTwo <= 14, isFew = last >= 2 && last <= 4 && !isTeen;
    const PluralRule rule = RuleOf(Holder::LocaleManager ? Holder::LocaleManager->CurrentLocale() : "");
    switch (rule) {
    case PluralRule::OneForm:
        return FirstWritten({other, many, few, one});
    case PluralRule::ExactlyOne:
        return count == 1 ? one : FirstWritten({few, one});
    case PluralRule::UpToOne:
        return count == 0 || count == 1 ? one : FirstWritten({few, one});
    case PluralRule::Arabic: // Above ten the noun is singular again.
        if (count == 1) return one;
        // Gives few for 0, 2, 5 and 103. After it, 11 and 99 take many, while 100 and 101, whose
        // last two digits are below 3, take other.
        if (count <= 2 || (lastTwo >= 3 && lastTwo <= 10)) return FirstWritten({few, one});
        return lastTwo >= 11 ? FirstWritten({many, one}) : FirstWritten({other, one});
    case PluralRule::Russian:
    case PluralRule::Polish:
        break;
    }
    // The two differ at 21: Russian treats it as one, Polish does not and goes on to many. In
    // both, 22 gives few and 25 gives many.
    const bool isOne = rule == PluralRule::Polish ? count == 1 : last == 1 && !isTeen;
    if (isOne || few.empty()) return one;
    if (isFew || many.empty()) return few;
    // Counts from 0 upwards never take other here; it is left for negative ones that do not end in
    // 0.
    return count >= 0 || last == 0 || other.empty() ? many : other;
}

// Reads a parameter back as a count. -1 stands for everything that is none: an index out of range,
// a minus sign, a fraction, a word or a number too large. Zero is a valid count.
int32_t L10N::GetPluralParamNumber(int32_t index, const Texts& parameters) {
    if (index < 0 || index >= static_cast<int32_t>(parameters.size())) return -1;
    const std::string& text = parameters[index];
    std::string number;
    // Texts such as "1 000" and "1,000" have one separator behind a digit.
    for (Walker walker(text, 0, false); !walker.IsAtEnd();) {
        const int32_t digit = walker.Take(asciiDigits);
        if (digit < 0) return -1;
        number += static_cast<char>('0' + digit);
        // Takes at most one separator behind a digit. In "1,000" the comma is dropped and the
        // digits join to 1000; in "5 apples" the next sign is no digit and the result is -1.
        if (!walker.IsAtEnd() && walker.Take(spaces) < 0) walker.Take(std::span(commas, 1));
    }
    // The text has to end in a digit or a blank, so "5 " is a number but "5," is not.
    const bool isWhole = !number.empty() && (text.back() == number.back() || text.back() == ' ');
    return isWhole ? Strings::ParseInt(number).value_or(-1) : -1;
}

// Builds what stands in place of one group. The flags decide whether the number is shown, and
// whether it is written out here or left as a placeholder for the formatter.
static std::string Replacement(const PluralPlace& place, bool withoutDigitalValue, bool holdFormatParameter,
                               L10N::Texts& parameters) {
    const auto& [one, few, many, other] = place.Forms;
    const int32_t count = L10N::GetPluralParamNumber(place.Index, parameters);
    // Without a usable count the first form is taken, with neither number nor placeholder.
    if (count < 0) return std::string(one);
    const std::string word(L10N::ControlPluralWord(count, one, few, many, other));
    // A count of 5 gives "5 apples", or "apples" without the number.
    if (!holdFormatParameter) return withoutDigitalValue ? word : TextHelper::ToDigitNumber(count, false) + " " + word;
    const std::string held = "{" + std::to_string(place.Index) + "}";
    // Here the result is "{0} apples", and the formatter later puts in the parameter just as the
    // caller wrote it.
    if (!withoutDigitalValue) return held + " " + word;
    // The word takes the place of the number in the list, so a plain "{0}" elsewhere in the text
    // shows the word too. This is why the list is passed by reference.
    parameters[place.Index] = word;
    return held;
}

std::string L10N::ControlPluralInOneFewManyOtherFormat(std::string_view text, bool withoutDigitalValue,
                                                       bool holdFormatParameter, Texts& parameters) {
    std::string result(text);
    if (!HasColon(text)) return result;
    for (const PluralPlace& place : FindPlaces(text)) {
        // Replaces in the copy alone. The forms are views into the original text and stay intact
        // from one group to the next.
        result.replace(place.Start, place.End - place.Start,
                       Replacement(place, withoutDigitalValue, holdFormatParameter, parameters));
    }
    return result;
}

// Two steps: the groups become placeholders with the right word, then the parameters go in. With
// ExactlyOne and "5", "{0:apple, apples}" turns into "{0} apples" and then "5 apples". The list is
// a copy, so the caller's own stays unchanged.
std::string L10N::GetPluralized(std::string_view text, Texts parameters) {
    return Filled(ControlPluralInOneFewManyOtherFormat(text, false, true, parameters), parameters);
}

// The first step writes the word into the parameters, so the second has to use the same changed
// list: "5" becomes "apples", and that fills "{0}".
std::string L10N::GetPluralizedWithoutDigitalValue(std::string_view text, Texts parameters) {
    const std::string format = ControlPluralInOneFewManyOtherFormat(text, true, true, parameters);
    return Filled(format, parameters);
}

std::string L10N::GetLocalizedOrInputValueWithParams(std::string_view text, Texts parameters) {
    return GetPluralized(GetLocalizedOrInputValue(text), std::move(parameters));
}

// A parameter that has no text of its own, such as a number, passes through unchanged and can
// still be counted.
std::string L10N::GetLocalizedOrInputValueWithLocalizedParams(std::string_view text, Texts parameters) {
    for (std::string& parameter : parameters) parameter = GetLocalizedOrInputValue(parameter);
    return GetLocalizedOrInputValueWithParams(text, std::move(parameters));
}

std::string L10N::Format(std::string_view text, Texts arguments) {
    return GetLocalizedOrInputValueWithParams(text, std::move(arguments));
}

// Counts of things

std::string L10N::GetPluralOf(int32_t count, std::string key, bool withoutDigitalValue, std::string name) {
    // Without a key or a text for it, the result is the bare name, without the count. A negative
    // count is not recognised as a number and gives the first form alone.
    const std::string text = key.empty() ? "" : GetLocalizedL10NInfo(key);
    return text.empty()
               ? name
               : ControlPluralInOneFewManyOtherFormat(text, withoutDigitalValue, false, Texts{std::to_string(count)});
}

// The postfix goes behind the member name, so each genetive text is a separate entry beside the
// normal one.
static std::string PluralKey(std::string_view prefix, std::string_view name, bool genetive) {
    std::string key = std::string(prefix).append(name);
    return genetive ? key.append(L10N::GenetiveLocalizationKeyPostfix) : key;
}

std::string L10N::GetPluralOfResorceTypeEnum(int32_t count, ResourceType type, bool withoutDigitalValue,
                                             bool genetive) {
    const std::string name = NameOf(type);
    // A value outside the enumeration gets no key, so no lookup is made and the outcome of NameOf
    // is returned.
    return GetPluralOf(count, IsDefined(type) ? PluralKey("rtpl_", name, genetive) : "", withoutDigitalValue, name);
}

std::string L10N::GetPluralOfCrystalTypeEnum(int32_t count, CrystalType type, bool withoutDigitalValue, bool genetive) {
    const std::string name = NameOf(type);
    // none is a defined member but has no text to count, so it is treated like an unknown value.
    const bool hasKey = IsDefined(type) && type != CrystalType::none;
    return GetPluralOf(count, hasKey ? PluralKey("crtpl_", name, genetive) : "", withoutDigitalValue, name);
}

// The number is written out in front of the word whenever a text is found; there is no genetive
// variant here.
std::string L10N::GetPluralOfTimeMemberTypeEnum(int32_t count, TimeMemberType type) {
    const std::string name = NameOf(type);
    return GetPluralOf(count, IsDefined(type) ? "tmtpl_" + name : "", false, name);
}

} // namespace orvanta
