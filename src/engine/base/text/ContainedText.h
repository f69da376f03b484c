#pragma once

namespace orvanta {

// What somebody else may have written, as a part of a text of ours. Marks of colour, size or time that it leaves open
// would change what stands around it, so its marks only count when it closes them all.
class ContainedText {
public:
    explicit ContainedText(std::string_view text);
    ContainedText(const ContainedText&) = delete;
    ContainedText& operator=(const ContainedText&) = delete;
    operator std::string_view() const { return _literal.empty() ? _text : _literal; }

private:
    std::string_view _text;
    std::string _literal; // with a character behind each mark that is never drawn
};

} // namespace orvanta
