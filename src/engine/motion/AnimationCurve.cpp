/*
 * Samples a cubic course through keys that are kept sorted by time, one key for each time. The
 * constructor and the inserting methods set up that order, and Evaluate relies on it for its
 * binary search. A key is moved by taking it out and adding it again, so an index handed out
 * earlier may point to another key after any change.
 */
#include "engine/motion/AnimationCurve.h"

namespace orvanta {

namespace {

bool Earlier(const CurveKey& a, const CurveKey& b) {
    return a.Time < b.Time;
}

} // namespace

AnimationCurve::AnimationCurve(std::vector<CurveKey> keys) : _keys(std::move(keys)) {
    // Stable, so that among keys of equal time the one given first survives the step below: {1, 5}
    // and {1, 9} leave the value 5.
    std::stable_sort(_keys.begin(), _keys.end(), Earlier);
    auto sameTime = [](const CurveKey& a, const CurveKey& b) { return a.Time == b.Time; };
    _keys.erase(std::unique(_keys.begin(), _keys.end(), sameTime), _keys.end());
}

AnimationCurve AnimationCurve::Linear() {
    return AnimationCurve({{0, 0, 1, 1}, {1, 1, 1, 1}});
}

float AnimationCurve::Evaluate(float time) const {
    if (_keys.empty()) return 0;
    // The negated form also catches a NaN, for which the search below would find no right key.
    if (!(time > _keys.front().Time)) return _keys.front().Value;
    if (time >= _keys.back().Time) return _keys.back().Value;

    // The time now lies strictly between the ends, so there is a key on both sides. On an inner
    // key exactly, that key becomes the left one and s is 0.
    auto right = std::upper_bound(_keys.begin(), _keys.end(), time,
                                  [](float moment, const CurveKey& key) { return moment < key.Time; });
    const CurveKey& from = right[-1];
    const CurveKey& to = *right;
    if (!std::isfinite(from.OutTangent) || !std::isfinite(to.InTangent)) return from.Value;

    // Estimates of the game compare these results exactly: keep the form of the expression.
    float distance = to.Time - from.Time;
    // Halfway from (100, 50) to (300, 10) with flat slopes s is 0.5, the weight 3 * 0.25 - 2 *
    // 0.125 = 0.5 and the result 30.
    float s = (time - from.Time) / distance;
    float s2 = s * s, s3 = s2 * s;
    return from.Value + (to.Value - from.Value) * (3 * s2 - 2 * s3) +
           distance * (from.OutTangent * (s3 - 2 * s2 + s) + to.InTangent * (s3 - s2));
}

int32_t AnimationCurve::AddKey(float time, float value) {
    return AddKey(CurveKey{time, value});
}

int32_t AnimationCurve::AddKey(const CurveKey& key) {
    auto place = std::lower_bound(_keys.begin(), _keys.end(), key, Earlier);
    if (place != _keys.end() && place->Time == key.Time) return -1;
    return int32_t(_keys.insert(place, key) - _keys.begin());
}

int32_t AnimationCurve::MoveKey(int32_t index, const CurveKey& key) {
    if (index < 0 || index >= int32_t(_keys.size())) return -1;
    // A copy, since erasing ends the life of the element and a refused move has to put it back.
    CurveKey former = _keys[index];
    _keys.erase(_keys.begin() + index);
    int32_t place = AddKey(key);
    // The time is taken, so nothing moves.
    if (place < 0) _keys.insert(_keys.begin() + index, former);
    return place < 0 ? index : place;
}

void AnimationCurve::RemoveKey(int32_t index) {
    if (index >= 0 && index < int32_t(_keys.size())) _keys.erase(_keys.begin() + index);
}

} // namespace orvanta
