/*
 * Wraps PCRE2 for searching and replacing in UTF-8 text. A pattern is first translated into the
 * library's spelling, then compiled twice, once for valid text and once for any bytes; a search
 * checks the text and picks one of the two. First, Test, All and both forms of Replace all end up
 * in Match, which copies the places of the groups into a RegexMatch. Such a match only views the
 * text searched, so that text has to outlive it. A search that exceeds the shared limits is logged
 * and counts as no match.
 */
#include "engine/base/text/Regex.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Utf8.h"

// Must come before the header: it makes the plain pcre2 names stand for the functions that work on
// bytes.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace orvanta {

namespace {

// Enough for any sane pattern on a long chat line; a hostile one gives up within some milliseconds.
constexpr uint32_t mostSteps = 200'000;

// Made at the first search, then shared by all patterns and kept until the program ends.
pcre2_match_context* Limits() {
    static pcre2_match_context* const limits = [] {
        pcre2_match_context* made = pcre2_match_context_create(nullptr);
        pcre2_set_match_limit(made, mostSteps);
        pcre2_set_heap_limit(made, 20'000); // KiB
        return made;
    }();
    return limits;
}

// Spellings that the library lacks: \uXXXX, \p{IsArabic}, and combining marks among the letters of \w.
std::string Translated(std::string_view pattern) {
    std::string text;
    // Tells whether the walk is between square brackets, where \w needs another translation.
    bool inClass = false;
    while (!pattern.empty()) {
        if (pattern.starts_with("\\u") && pattern.size() >= 6) {
            text.append("\\x{").append(pattern.substr(2, 4)).append("}");
            pattern.remove_prefix(6);
        } else if (pattern.starts_with("\\p{Is") || pattern.starts_with("\\P{Is")) {
            // Keeps the first three characters and skips "Is": \p{IsArabic} becomes \p{Arabic}.
            text += pattern.substr(0, 3);
            pattern.remove_prefix(5);
        } else if (pattern.starts_with("\\w")) {
            // Inside a class the marks are simply added to its members; outside, the two need
            // brackets of their own, so that a following + or * applies to both.
            text += inClass ? "\\w\\p{M}" : "[\\w\\p{M}]";
            pattern.remove_prefix(2);
        } else if (pattern.starts_with("\\W") && !inClass) {
            text += "[^\\w\\p{M}]";
            pattern.remove_prefix(2);
        } else {
            if (pattern[0] == '[') inClass = true;
            if (pattern[0] == ']') inClass = false;
            size_t taken = pattern[0] == '\\' ? std::min<size_t>(2, pattern.size()) : 1;
            text += pattern.substr(0, taken);
            pattern.remove_prefix(taken);
        }
    }
    return text;
}

// Gives an empty pointer and sets the error if the pattern is bad. PCRE2_UCP makes \w, \d and the
// like follow Unicode, and PCRE2_DUPNAMES lets several groups share a name, which Group by name
// relies on.
std::shared_ptr<void> Compiled(const std::string& pattern, uint32_t options, int& error) {
    size_t place = 0;
    pcre2_code* code = pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(),
                                     options | PCRE2_UTF | PCRE2_UCP | PCRE2_DUPNAMES, &error, &place, nullptr);
    return {code, [](void* made) { pcre2_code_free(static_cast<pcre2_code*>(made)); }};
}

std::string Reason(int error) {
    PCRE2_UCHAR text[256] = {};
    pcre2_get_error_message(error, text, sizeof text);
    return reinterpret_cast<const char*>(text);
}

// "$1", "${name}", "$&" and "$$" in a replacement; anything else stands for itself.
std::string Filled(std::string_view with, const RegexMatch& match) {
    std::string text;
    while (!with.empty()) {
        size_t dollar = with.find('$');
        text += with.substr(0, dollar);
        if (dollar == std::string_view::npos) break;
        with.remove_prefix(dollar + 1);
        // Up to three digits count as a group number, and all of them are used: "$12" asks for
        // group 12, and gives nothing if there are fewer. With four digits the dollar stays as
        // text.
        size_t digits = std::min(with.find_first_not_of("0123456789"), with.size());
        size_t brace = with.starts_with('{') ? with.find('}') : std::string_view::npos;
        if (with.starts_with('$')) {
            text += '$';
            with.remove_prefix(1);
        } else if (with.starts_with('&')) {
            text += match.Text();
            with.remove_prefix(1);
        } else if (digits > 0 && digits < 4) {
            text += match.Group(std::atoi(std::string(with.substr(0, digits)).c_str())).value_or("");
            with.remove_prefix(digits);
        } else if (brace != std::string_view::npos) {
            // Between braces only names are looked up. A group that is unknown or took no part
            // gives nothing.
            text += match.Group(with.substr(1, brace - 1)).value_or("");
            with.remove_prefix(brace + 1);
        } else {
            // The dollar has been taken off already, so it is put back; what follows it is handled
            // in the next round.
            text += '$';
        }
    }
    return text;
}

} // namespace

std::string_view RegexMatch::Text() const {
    return Group(0).value_or("");
}
size_t RegexMatch::Start() const {
    return _groups.empty() ? 0 : _groups[0].start;
}
size_t RegexMatch::End() const {
    return _groups.empty() ? 0 : _groups[0].end;
}

std::optional<std::string_view> RegexMatch::Group(int32_t number) const {
    if (number < 0 || number >= static_cast<int32_t>(_groups.size())) return {};
    Span span = _groups[static_cast<size_t>(number)];
    // The library marks a group that took no part this way, which is different from one that
    // matched an empty text.
    if (span.start == PCRE2_UNSET) return {};
    return _subject.substr(span.start, span.end - span.start);
}

std::optional<std::string_view> RegexMatch::Group(std::string_view name) const {
    // Without names there is no map to search; the iterator is then a blank one, and the next line
    // returns before comparing it.
    auto numbers = _names ? _names->find(name) : decltype(_names->find(name)){};
    if (!_names || numbers == _names->end()) return {};
    // Groups may share a name, and the first that took part wins: (?<n>a)|(?<n>b) on "b" gives
    // "b".
    for (int32_t number : numbers->second) {
        if (auto text = Group(number)) return text;
    }
    return {};
}

Regex::Regex(std::string_view pattern, bool anyCase) {
    std::string translated = Translated(pattern);
    uint32_t options = anyCase ? PCRE2_CASELESS : 0;
    int error = 0;
    _code = Compiled(translated, options, error);
    _tolerant = Compiled(translated, options | PCRE2_MATCH_INVALID_UTF, error);
    if (!_code || !_tolerant) {
        // Only the length of the pattern is told, not its content.
        throw FormatError(Format("A pattern of {0} bytes is wrong: {1}", pattern.size(), Reason(error)));
    }

    auto* code = static_cast<pcre2_code*>(_code.get());
    uint32_t count = 0, size = 0;
    PCRE2_SPTR entry = nullptr;
    pcre2_pattern_info(code, PCRE2_INFO_NAMECOUNT, &count);
    pcre2_pattern_info(code, PCRE2_INFO_NAMEENTRYSIZE, &size);
    pcre2_pattern_info(code, PCRE2_INFO_NAMETABLE, &entry);
    if (count == 0) return;
    auto names = std::make_shared<RegexMatch::Names>();
    // An entry of the table is the group number in two bytes, high byte first, then the name with
    // a closing zero. Bytes 1 and 2 would mean group 258.
    for (; count > 0; --count, entry += size) {
        (*names)[reinterpret_cast<const char*>(entry + 2)].push_back(entry[0] << 8 | entry[1]);
    }
    _names = std::move(names);
}

RegexMatch Regex::First(std::string_view text, size_t from) const {
    return Match(text, from, IsValidUtf8(text));
}

RegexMatch Regex::Match(std::string_view text, size_t from, bool isValid) const {
    RegexMatch match;
    // All relies on this to stop: after an empty match at the end it asks for one place beyond the
    // text.
    if (from > text.size()) return match;
    auto* code = static_cast<pcre2_code*>(isValid ? _code.get() : _tolerant.get());
    std::unique_ptr<pcre2_match_data, void (*)(pcre2_match_data*)> data(
        pcre2_match_data_create_from_pattern(code, nullptr), pcre2_match_data_free);
    // An empty view may have a null pointer, which is replaced by a real address.
    const char* bytes = text.data() ? text.data() : "";
    // The whole text is passed along with the starting place, so ^ and lookbehind still see what
    // comes before it. The library's own check is skipped for valid text, hence isValid must be
    // true only after IsValidUtf8 has said so.
    int found = pcre2_match(code, reinterpret_cast<PCRE2_SPTR>(bytes), text.size(), from,
                            isValid ? PCRE2_NO_UTF_CHECK : 0, data.get(), Limits());
    if (found < 0) {
        if (found != PCRE2_ERROR_NOMATCH) {
            Log::Write(LogKind::Warning, nullptr, "A pattern gave up on a text of {0} bytes: {1}", text.size(),
                       Reason(found));
        }
        return match;
    }
    match._subject = text;
    match._names = _names;
    // The places come in pairs of start and end, one pair a group, and belong to the match data
    // that is freed on return.
    const size_t* places = pcre2_get_ovector_pointer(data.get());
    for (uint32_t i = 0; i < pcre2_get_ovector_count(data.get()); ++i) {
        match._groups.push_back({places[2 * i], places[2 * i + 1]});
    }
    return match;
}

bool Regex::Test(std::string_view text) const {
    return static_cast<bool>(First(text));
}

std::vector<RegexMatch> Regex::All(std::string_view text) const {
    std::vector<RegexMatch> matches;
    size_t from = 0;
    // One check serves all the matches; calling First in the loop would repeat it for each.
    bool isValid = IsValidUtf8(text);
    while (RegexMatch match = Match(text, from, isValid)) {
        from = match.End();
        // After an empty match, the search goes on behind the next letter.
        if (match.Start() == match.End()) {
            std::string_view rest = text.substr(from);
            if (!rest.empty()) TakeLetter(rest);
            from = from == text.size() ? from + 1 : text.size() - rest.size();
        }
        matches.push_back(std::move(match));
    }
    return matches;
}

std::string Regex::Replace(std::string_view text, std::string_view with) const {
    return Replace(text, [&](const RegexMatch& match) { return Filled(with, match); });
}

std::string Regex::Replace(std::string_view text, const std::function<std::string(const RegexMatch&)>& with) const {
    std::string replaced;
    size_t reached = 0;
    // All matches are found before the first call of `with`; the stretches between them are copied
    // unchanged.
    for (const RegexMatch& match : All(text)) {
        replaced += text.substr(reached, match.Start() - reached);
        replaced += with(match);
        reached = match.End();
    }
    return replaced.append(text.substr(reached));
}

} // namespace orvanta
