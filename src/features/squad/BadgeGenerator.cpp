/*
 * Makes squad badges from a seed, so that the same seed and configuration give the same badge and
 * a player can step back to one seen before. GetBadge starts a new random generator from the seed
 * and draws the colours, the back and the image in turn. Colours travel as whole numbers with
 * three decimal digits for each part, as 255128000 for red 255, green 128 and blue 0.
 */
#include "features/squad/BadgeGenerator.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/Strings.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

constexpr int32_t largest = std::numeric_limits<int32_t>::max();
constexpr float redFactor = 1000000, greenFactor = 1000;

SubtractiveRandom::SubtractiveRandom(int32_t seed) {
    const auto wrapped = [](int32_t value) { return value < 0 ? value + largest : value; };
    // The lowest int32_t has no positive counterpart, so std::abs would overflow on it.
    int32_t last = 161803398 - (seed == std::numeric_limits<int32_t>::min() ? largest : std::abs(seed)), next = 1;
    _state[55] = last;
    for (size_t i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so the steps 21, 42, 8 and so on reach each place from 1 to
        // 54 once. Place 0 is not used.
        const size_t place = 21 * i % 55;
        _state[place] = next;
        next = wrapped(last - next);
        last = _state[place];
    }
    for (int32_t pass = 0; pass < 4; ++pass)
        for (size_t i = 1; i < 56; ++i) _state[i] = wrapped(_state[i] - _state[1 + (i + 30) % 55]);
}

// The lower bound can be drawn and the upper cannot: Next(0, 2) gives 0 or 1. Each draw also
// changes the state, so an added or dropped call alters all that follow.
int32_t SubtractiveRandom::Next(int32_t min, int32_t max) {
    _first = _first % 55 + 1;
    _second = _second % 55 + 1;
    int32_t value = _state[_first] - _state[_second];
    // Keeps the quotient below 1, without which max itself could come out.
    if (value == largest) --value;
    if (value < 0) value += largest;
    _state[_first] = value;
    return min + int32_t(double(value) / largest * (max - min));
}

// ---- Colours as numbers

Color BadgeGenerator::GetColorFromInt(int32_t color) {
    const float red = std::floor(float(color) / redFactor);
    // The rest is taken in whole numbers, because a float cannot hold all nine digits.
    const int32_t rest = color - int32_t(red) * int32_t(redFactor);
    const float green = std::floor(float(rest) / greenFactor);
    const float blue = float(rest - int32_t(green) * int32_t(greenFactor));
    return {red / 255, green / 255, blue / 255, 1};
}

int32_t BadgeGenerator::GetIntFromColor(const Color& color) {
    const float value = color.b * 255 + (color.r * 255 * redFactor + color.g * 255 * greenFactor);
    return Maths::ToInt(value);
}

bool BadgeGenerator::IsShadesOfGrey(int32_t color) {
    const Color parts = GetColorFromInt(color);
    return parts.r == parts.g && parts.g == parts.b;
}

// ---- Badges

BadgeGenerator::BadgeGenerator() : _seed(StaticDependenciesHolder::SyncQueue->ServerTimeSec()) {}

// The seed is the server time at the first call, so the SyncQueue must exist by then.
BadgeGenerator& BadgeGenerator::Instance() {
    static BadgeGenerator generator;
    return generator;
}

int32_t BadgeGenerator::GetRandomColorFromConst(const std::vector<std::string>& list, SubtractiveRandom& random) {
    if (list.empty()) return 0;
    const std::string& name = list[size_t(random.Next(0, int32_t(list.size())))];
    const Value entry =
        ConfigConstants::GetConstantValue(StaticDependenciesHolder::ConfigQueryHelpers->GetConfigConstantByCode(name));
    const List* parts = entry.AsList();
    // An incomplete constant gives 0, which is black.
    if (!parts || parts->Count() < 3) return 0;
    const auto part = [&](int32_t i) { return Strings::ParseFloat((*parts)[i].ToText()).value_or(0); };
    return Maths::ToInt(part(0) * redFactor + part(1) * greenFactor + part(2));
}

std::string BadgeGenerator::GetRandomStringFromConst(const std::vector<std::string>& list, SubtractiveRandom& random) {
    return list.empty() ? "" : list[size_t(random.Next(0, int32_t(list.size())))];
}

static int32_t ColorBeside(int32_t color, SubtractiveRandom& random) { // another hue, as bright
    float hue, saturation, value;
    ToHsv(BadgeGenerator::GetColorFromInt(color), hue, saturation, value);
    // Turns a third of the colour circle either way. The next line brings the hue back into range,
    // so 0.2 - 0.333 = -0.133 becomes 0.867.
    hue += random.Next(0, 2) == 0 ? 0.333f : -0.333f;
    hue -= std::floor(hue);
    saturation = float(random.Next(0, 1000)) / 1000;
    return BadgeGenerator::GetIntFromColor(FromHsv(hue, saturation, value));
}

Ref<Badge> BadgeGenerator::GetBadge() const { // the order of the draws is part of the badge
    SubtractiveRandom random(_seed);
    SquadBadge badge;
    badge.ImageColor = GetRandomColorFromConst(ConfigConstants::squad_badge_colors, random);
    // A grey has no hue to turn, so its background is drawn from a list.
    badge.BackColor = IsShadesOfGrey(badge.ImageColor)
                          ? GetRandomColorFromConst(ConfigConstants::squad_badge_back_colors, random)
                          : ColorBeside(badge.ImageColor, random);
    badge.Back = GetRandomStringFromConst(ConfigConstants::squad_badge_backs, random);
    badge.Image = GetRandomStringFromConst(ConfigConstants::squad_badge_images, random);
    badge.Decor = "";
    return New<Badge>(badge);
}

Ref<Badge> BadgeGenerator::GetNextBadge() {
    IncrementSeed();
    return GetBadge();
}

Ref<Badge> BadgeGenerator::GetPreviousBadge() {
    DecrementSeed();
    return GetBadge();
}

} // namespace orvanta
