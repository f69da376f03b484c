/*
 * Blends colour and alpha separately, each between the two keys around the asked time. SetKeys
 * sorts both lists, and Evaluate relies on that order.
 */
#include "engine/motion/Gradient.h"

namespace orvanta {

namespace {

// The two keys around a moment and the share of the way between them.
template <class Key> std::tuple<const Key*, const Key*, float> Around(const std::vector<Key>& keys, float time) {
    // Needs at least one key. The negated test also sends a NaN time to the first key.
    if (!(time > keys.front().Time)) return {&keys.front(), &keys.front(), 0.0f};
    for (size_t i = 1; i < keys.size(); ++i) {
        const Key &from = keys[i - 1], &to = keys[i];
        // Here from.Time <= time < to.Time, so keys that share a time never cause a division by
        // zero.
        if (time < to.Time) return {&from, &to, (time - from.Time) / (to.Time - from.Time)};
    }
    return {&keys.back(), &keys.back(), 0.0f};
}

template <class Key> void SortByTime(std::vector<Key>& keys) {
    // Stable, so keys of equal time keep the order they were given in.
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.Time < b.Time; });
}

} // namespace

Color Gradient::Evaluate(float time) const {
    Color result{1, 1, 1, 1};
    if (!_colors.empty()) {
        auto [from, to, share] = Around(_colors, time);
        result = from->Value + (to->Value - from->Value) * share;
    }
    // Drops any alpha blended from the colour keys.
    result.a = 1;
    if (!_alphas.empty()) {
        auto [from, to, share] = Around(_alphas, time);
        result.a = from->Value + (to->Value - from->Value) * share;
    }
    return result;
}

void Gradient::SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas) {
    _colors = std::move(colors);
    _alphas = std::move(alphas);
    SortByTime(_colors);
    SortByTime(_alphas);
}

} // namespace orvanta
