// Models in words, one shape a line. content/models/README.md tells how they are written.
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// Words, each followed by its numbers; the first word says what the line is.
class ShapeLine {
public:
    ShapeLine(std::string_view text, std::string place); // FormatError for what is neither word nor number

    size_t WordCount() const { return _words.size(); }
    const std::string& Word(size_t index) const;
    std::string_view WordAfter(std::string_view word) const; // "" when there is none
    bool Has(std::string_view word) const { return Find(word) != nullptr; }
    std::span<const float> Numbers(size_t least) const; // of the first word
    float Number(std::string_view word, size_t index, float otherwise) const;
    Vector3 Triple(std::string_view word, float otherwise) const; // one number stands for all three
    const std::string& Place() const { return _place; }           // file and line
    [[noreturn]] void Fail(std::string_view why) const;

private:
    const std::vector<float>* Find(std::string_view word) const;

    std::string _place;
    std::vector<std::pair<std::string, std::vector<float>>> _words;
};

struct ShapePaint {
    Color Tint{1, 1, 1, 1};
    bool Glows = false, IsOfTeam = false;
};

// One file. A line that cannot be read is logged and left out, so that it does not take the other parts along.
struct ShapeBook {
    static ShapeBook Read(std::string_view text, std::string_view name);

    std::vector<ShapeLine> Includes, Lines; // the second: what stands before the first part
    std::map<std::string, std::vector<ShapeLine>, std::less<>> Parts;
    std::map<std::string, ShapePaint, std::less<>> Paints;
};

} // namespace orvanta
