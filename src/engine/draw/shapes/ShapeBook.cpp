/*
 * Reads the text form of shapes into a book of includes, paints, loose lines and named parts. Each
 * line is first split into words, with the numbers that follow a word kept under it, and its first
 * word then decides where it goes. Lines that fail throw a FormatError with their place; the
 * reader catches it for each line, logs it and goes on, so one mistake does not cost the rest of
 * the file.
 */
#include "engine/draw/shapes/ShapeBook.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

namespace {

constexpr float LargestNumber = 100000;

std::optional<float> ReadNumber(std::string_view word) {
    float number = 0;
    const auto read = std::from_chars(word.data(), word.data() + word.size(), number);
    const bool isWhole = read.ec == std::errc() && read.ptr == word.data() + word.size();
    // The whole word has to be a number. "-inf" and "-nan" can be parsed too, but fail this
    // comparison.
    return isWhole && std::abs(number) <= LargestNumber ? std::optional(number) : std::nullopt;
}

ShapePaint ReadPaint(const ShapeLine& line) {
    const std::string& code = line.Word(2);
    const char* end = code.data() + code.size();
    uint32_t rgb = 0;
    // The end is compared as well, since parsing stops quietly at the first character that is not
    // a hex digit.
    if (code.size() != 7 || code[0] != '#' || std::from_chars(code.data() + 1, end, rgb, 16).ptr != end)
        line.Fail("a colour is written as #RRGGBB");
    // #FF8000 gives 1, 128 / 255 = 0.502 and 0.
    const auto channel = [rgb](int32_t shift) { return float(rgb >> shift & 255) / 255; };
    return {{channel(16), channel(8), channel(0), 1}, line.Has("glow"), line.Has("team")};
}

} // namespace

// "box 1 2 3 at 0 1" becomes box with {1, 2, 3} and at with {0, 1}. A number before the first word
// fails.
ShapeLine::ShapeLine(std::string_view text, std::string place) : _place(std::move(place)) {
    constexpr std::string_view blanks = " \t\r";
    text = text.substr(0, text.find("//"));
    for (size_t start = text.find_first_not_of(blanks); start != text.npos;) {
        const size_t end = text.find_first_of(blanks, start);
        const std::string_view word = text.substr(start, end - start);
        if (std::isalpha(static_cast<uint8_t>(word[0])) || word[0] == '#' || word[0] == '_')
            _words.push_back({std::string(word), {}});
        else if (const std::optional<float> number = ReadNumber(word); number && !_words.empty())
            _words.back().second.push_back(*number);
        else
            Fail("\"" + std::string(word) + "\" makes no sense here");
        start = text.find_first_not_of(blanks, end);
    }
}

const std::vector<float>* ShapeLine::Find(std::string_view word) const {
    for (const auto& [own, numbers] : _words)
        if (own == word) return &numbers;
    return nullptr;
}

const std::string& ShapeLine::Word(size_t index) const {
    if (index >= _words.size()) Fail("a name is missing");
    return _words[index].first;
}

// Empty when the word is absent, but a failure when it is the last one. The view points into this
// line and must not outlive it.
std::string_view ShapeLine::WordAfter(std::string_view word) const {
    for (size_t i = 0; i < _words.size(); ++i)
        if (_words[i].first == word) return Word(i + 1);
    return {};
}

std::span<const float> ShapeLine::Numbers(size_t least) const {
    // Needs a line with at least one word; Read drops empty ones before they are kept.
    if (_words[0].second.size() < least) Fail("numbers are missing");
    return _words[0].second;
}

float ShapeLine::Number(std::string_view word, size_t index, float otherwise) const {
    const std::vector<float>* numbers = Find(word);
    return numbers && index < numbers->size() ? (*numbers)[index] : otherwise;
}

// Missing numbers repeat the first: "size 2" gives 2 2 2, and "size 2 3" gives 2 3 2.
Vector3 ShapeLine::Triple(std::string_view word, float otherwise) const {
    const float x = Number(word, 0, otherwise);
    return {x, Number(word, 1, x), Number(word, 2, x)};
}

void ShapeLine::Fail(std::string_view why) const {
    throw FormatError(_place + ": " + std::string(why));
}

ShapeBook ShapeBook::Read(std::string_view text, std::string_view name) {
    ShapeBook book;
    std::vector<ShapeLine>* part = &book.Lines;
    int32_t number = 0;
    for (const std::string& written : Strings::Split(text, '\n')) {
        try {
            // Counted before the line is parsed, so blank and failing lines keep the later numbers
            // right.
            ShapeLine line(written, std::string(name) + ":" + std::to_string(++number));
            if (line.WordCount() == 0) continue;
            if (line.Word(0) == "include") {
                book.Includes.push_back(std::move(line));
            } else if (line.Word(0) == "color") {
                // The right side runs first, so a bad colour leaves no entry behind.
                book.Paints[line.Word(1)] = ReadPaint(line);
            } else if (line.Word(0) == "part") {
                // Later lines go here until the next part begins, except includes and colours,
                // which belong to the whole book.
                part = &book.Parts[line.Word(1)];
                // The earlier lines are dropped before the failure is raised, so the later part of
                // the same name is the one that stays.
                if (!std::exchange(*part, {}).empty()) line.Fail("there is such a part already");
            } else {
                part->push_back(std::move(line));
            }
        } catch (const FormatError& error) {
            Log::Write(LogKind::Error, nullptr, "{0}", error.Message());
        }
    }
    return book;
}

} // namespace orvanta
