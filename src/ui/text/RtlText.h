#pragma once

#include "engine/ui/text/ArabicShaper.h"

namespace orvanta {

// A text of an Arabic or Persian screen, ready for a text that sets its characters one by one from the right: letters
// joined, brackets mirrored, Latin words turned round, the game's markup left alone.
std::string PrepareRtlText(std::string_view text, DigitShape digits);

// Latin words alone, such as an English text that nobody has translated yet. They read from the left everywhere.
bool IsLatinText(std::string_view text);

} // namespace orvanta
