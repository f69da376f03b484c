#pragma once
// A smooth course of numbers over time: a value, copied like one. Without keys it stands for "there is no curve".

namespace orvanta {

class Value;

struct CurveKey {
    float Time = 0, Value = 0;
    float InTangent = 0, OutTangent = 0; // value per unit of time; infinite = hold the left key's value
    int32_t TangentMode = 0;             // the editor's own, only carried along
    bool operator==(const CurveKey&) const = default;
};

class AnimationCurve {
public:
    AnimationCurve() = default;
    explicit AnimationCurve(std::vector<CurveKey> keys);
    static AnimationCurve Linear(); // (0, 0) to (1, 1)

    float Evaluate(float time) const;
    bool IsEmpty() const { return _keys.empty(); }
    float Length() const { return _keys.empty() ? 0 : _keys.back().Time; } // time of the last key
    const std::vector<CurveKey>& Keys() const { return _keys; }

    int32_t AddKey(float time, float value); // both slopes 0; index, or -1 when the time is taken
    int32_t AddKey(const CurveKey& key);
    int32_t MoveKey(int32_t index, const CurveKey& key);
    void RemoveKey(int32_t index);
    bool operator==(const AnimationCurve&) const = default;

private:
    std::vector<CurveKey> _keys;
};

// In data: a list of keys, each [time, value, in tangent, out tangent, mode], where all after the value may be left out
// and the text "hold" stands for an infinite tangent.
void FromValue(const Value& from, AnimationCurve& curve);
Value ToValue(const AnimationCurve& curve);

} // namespace orvanta
