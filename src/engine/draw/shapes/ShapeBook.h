// Models in words, one shape a line. content/models/README.md tells how they are written.
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// Words, each followed by its numbers; the first word says what the line is.
class ShapeLine {
public:
    // Raises FormatError for what is neither word nor number.
    ShapeLine(std::string_view text, std::string place);

    size_t WordCount() const { return _words.size(); }
    const std::string& Word(size_t index) const;
    // Gives "" when there is none.
    std::string_view WordAfter(std::string_view word) const;
    bool Has(std::string_view word) const { return Find(word) != nullptr; }
    // Gives those of the first word.
    std::span<const float> Numbers(size_t least) const;
    float Number(std::string_view word, size_t index, float otherwise) const;
    // One number stands for all three.
    Vector3 Triple(std::string_view word, float otherwise) const;
    const std::string& Place() const { return _place; }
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

    // The second list holds what stands before the first part.
    std::vector<ShapeLine> Includes, Lines;
    std::map<std::string, std::vector<ShapeLine>, std::less<>> Parts;
    std::map<std::string, ShapePaint, std::less<>> Paints;
};

} // namespace orvanta
