#pragma once

namespace orvanta {

// Looks into the text that was searched, and keeps none of it.
class RegexMatch {
public:
    explicit operator bool() const { return !_groups.empty(); }
    std::string_view Text() const;
    std::optional<std::string_view> Group(std::string_view name) const; // none: took no part in the match
    std::optional<std::string_view> Group(int32_t number) const;
    size_t Start() const; // byte places in the text searched
    size_t End() const;

private:
    friend class Regex;
    using Names = std::map<std::string, std::vector<int32_t>, std::less<>>;
    struct Span {
        size_t start, end;
    };
    std::string_view _subject;
    std::vector<Span> _groups; // the whole match first
    std::shared_ptr<const Names> _names;
};

class Regex { // compiled once, used often; keeps no text, so what it finds must not outlive the text
public:
    explicit Regex(std::string_view pattern, bool anyCase = false); // FormatError for a bad pattern
    bool Test(std::string_view text) const;
    RegexMatch First(std::string_view text, size_t from = 0) const;
    std::vector<RegexMatch> All(std::string_view text) const;
    template <std::same_as<std::string> Temporary> std::vector<RegexMatch> All(Temporary&& text) const = delete;
    std::string Replace(std::string_view text, std::string_view with) const; // `with` knows $1, ${name}, $& and $$
    std::string Replace(std::string_view text, const std::function<std::string(const RegexMatch&)>& with) const;

private:
    RegexMatch Match(std::string_view text, size_t from, bool isValid) const;
    std::shared_ptr<void> _code;     // for valid UTF-8, which is checked once a call
    std::shared_ptr<void> _tolerant; // for any bytes; checks the whole text at every step
    std::shared_ptr<const RegexMatch::Names> _names;
};

} // namespace orvanta
