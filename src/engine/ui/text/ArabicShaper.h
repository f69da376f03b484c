#pragma once

namespace orvanta {

enum class DigitShape : int32_t { Latin = 0, Arabic = 1, Persian = 2 };

// Letters in their joined forms, still in reading order, digits in the wanted shape: what a text that draws
// character by character from the right needs. Tags stay as they are; a digit after "^~" is changed even there.
std::string ShapeArabic(std::string_view logicalText, DigitShape digits);

} // namespace orvanta
