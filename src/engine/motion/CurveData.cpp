// How curves and gradients stand in templates and settings.
#include "engine/base/Error.h"
#include "engine/base/Value.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Gradient.h"

namespace orvanta {

namespace {

// The text "hold" stands for an infinite tangent; other values are read as numbers.
float Tangent(const Value& value) {
    const std::string* text = value.AsText();
    return text && *text == "hold" ? std::numeric_limits<float>::infinity() : value.ToFloat();
}

// Infinity of either sign and NaN all become "hold", which Tangent reads back as positive
// infinity.
Value TangentValue(float tangent) {
    return std::isfinite(tangent) ? Value(tangent) : Value("hold");
}

// Each element as a list of at least `least` numbers.
template <class Add> void ForEachKey(const Value* from, int32_t least, Add add) {
    // An absent or none value means no keys, while any other value that is not a list is an error.
    if (!from || from->IsNone()) return;
    List* keys = from->AsList();
    if (!keys) throw FormatError("a curve is a list of keys");
    for (const Value& key : *keys) {
        List* numbers = key.AsList();
        if (!numbers || numbers->Count() < least) throw FormatError("a key is a list of its time and values");
        add(*numbers);
    }
}

Value ListOf(std::initializer_list<Value> values) {
    Ref<List> list = New<List>();
    for (const Value& value : values) list->Add(value);
    return list;
}

} // namespace

// A key is time, value, in tangent, out tangent and mode, of which the last three may be left out:
// [0, 1] keeps the defaults of CurveKey for them.
void FromValue(const Value& from, AnimationCurve& curve) {
    std::vector<CurveKey> keys;
    ForEachKey(&from, 2, [&](const List& numbers) {
        CurveKey key{numbers[0].ToFloat(), numbers[1].ToFloat()};
        if (numbers.Count() > 2) key.InTangent = Tangent(numbers[2]);
        if (numbers.Count() > 3) key.OutTangent = Tangent(numbers[3]);
        if (numbers.Count() > 4) key.TangentMode = numbers[4].ToInt();
        keys.push_back(key);
    });
    // Assigned only after all keys are read, so a format error leaves the old curve in place.
    curve = AnimationCurve(std::move(keys));
}

Value ToValue(const AnimationCurve& curve) {
    Ref<List> keys = New<List>();
    for (const CurveKey& key : curve.Keys()) {
        // All five numbers are written, in the order in which FromValue reads them.
        keys->Add(
            ListOf({key.Time, key.Value, TangentValue(key.InTangent), TangentValue(key.OutTangent), key.TangentMode}));
    }
    return keys;
}

void FromValue(const Value& from, Gradient& gradient) {
    // Cleared first, so none gives a default gradient, and so does an error further down.
    gradient = {};
    if (from.IsNone()) return;
    const Dictionary* parts = from.AsDictionary();
    if (!parts) throw FormatError("a gradient has \"Colors\" and \"Alphas\"");
    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;
    ForEachKey(parts->Find("Colors"), 4, [&](const List& numbers) {
        // The time comes first in the list but last in ColorKey: [0.5, 1, 0, 0] is red at 0.5.
        colors.push_back({{numbers[1].ToFloat(), numbers[2].ToFloat(), numbers[3].ToFloat()}, numbers[0].ToFloat()});
    });
    ForEachKey(parts->Find("Alphas"), 2, [&](const List& numbers) {
        alphas.push_back({numbers[1].ToFloat(), numbers[0].ToFloat()});
    });
    gradient.SetKeys(std::move(colors), std::move(alphas));
}

// Writes the time before the colour or alpha, as the reader above expects.
Value ToValue(const Gradient& gradient) {
    Ref<List> colors = New<List>(), alphas = New<List>();
    for (const ColorKey& key : gradient.ColorKeys()) {
        colors->Add(ListOf({key.Time, key.Value.r, key.Value.g, key.Value.b}));
    }
    for (const AlphaKey& key : gradient.AlphaKeys()) alphas->Add(ListOf({key.Time, key.Value}));
    Ref<Dictionary> parts = New<Dictionary>();
    parts->Set("Colors", colors);
    parts->Set("Alphas", alphas);
    return parts;
}

} // namespace orvanta
