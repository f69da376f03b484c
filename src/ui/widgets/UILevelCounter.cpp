/*
 * Draws a level with one image for each digit, picking each sprite by the digit's value and
 * switching off the images that are not needed.
 */
#include "ui/widgets/UILevelCounter.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace orvanta {

static const Registered<UILevelCounter> registered;

UILevelCounter::~UILevelCounter() = default;

// Zero still counts as one digit, and 1234 as four.
int32_t UILevelCounter::GetDigitsCount(int32_t number) {
    int32_t count = 1;
    while (number /= 10) ++count;
    return count;
}

// For 573 and position 1, one division leaves 57, whose last digit is 7.
int32_t UILevelCounter::GetDigit(int32_t number, int32_t position) {
    for (; position > 0; --position) number /= 10;
    return std::abs(number % 10);
}

void UILevelCounter::SetLevel(int32_t level) {
    // Level 47 on three images puts 7 in the first and 4 in the second, and hides the third.
    const int32_t digits = level < 1 ? 0 : GetDigitsCount(level);
    for (int32_t i = 0; i < int32_t(LevelNumbers.size()); ++i) {
        Image* image = LevelNumbers[i].Get();
        if (!image) continue;
        const auto digit = size_t(GetDigit(level, i));
        if (i < digits && digit < LevelNumbersStorage.size()) image->SetSprite(LevelNumbersStorage[digit]);
        image->GetSceneObject().SetActive(i < digits);
    }
}

} // namespace orvanta
