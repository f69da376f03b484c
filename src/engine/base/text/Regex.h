#pragma once

namespace orvanta {

// Looks into the text that was searched, and keeps none of it.
class RegexMatch {
public:
    explicit operator bool() const { return !_groups.empty(); }
    std::string_view Text() const;
    // Gives none when the group took no part in the match.
    std::optional<std::string_view> Group(std::string_view name) const;
    std::optional<std::string_view> Group(int32_t number) const;
    // Counts bytes in the text searched.
    size_t Start() const;
    size_t End() const;

private:
    friend class Regex;
    using Names = std::map<std::string, std::vector<int32_t>, std::less<>>;
    struct Span {
        size_t start, end;
    };
    std::string_view _subject;
    // The whole match comes first.
    std::vector<Span> _groups;
    std::shared_ptr<const Names> _names;
};

// Is compiled once and used often, and keeps no text.
class Regex {
public:
    // Raises FormatError for a bad pattern.
    explicit Regex(std::string_view pattern, bool anyCase = false);
    bool Test(std::string_view text) const;
    RegexMatch First(std::string_view text, size_t from = 0) const;
    std::vector<RegexMatch> All(std::string_view text) const;
    // The new text may use $1, ${name}, $& and $$.
    std::string Replace(std::string_view text, std::string_view with) const;
    std::string Replace(std::string_view text, const std::function<std::string(const RegexMatch&)>& with) const;

private:
    RegexMatch Match(std::string_view text, size_t from, bool isValid) const;
    // Works on valid UTF-8, which is checked once a call.
    std::shared_ptr<void> _code;
    // Works on any bytes, and checks the whole text at every step.
    std::shared_ptr<void> _tolerant;
    std::shared_ptr<const RegexMatch::Names> _names;
};

} // namespace orvanta
