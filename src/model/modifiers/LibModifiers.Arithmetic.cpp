// Arithmetic: first on one value of the world, then into variables of the command.

#include "model/modifiers/LibModifiers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/Maths.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"

namespace orvanta {

using namespace rules;

namespace {

// Changes int32 values of the world and computes variables for the command, both from the
// parameters of one modifier. The first group reads the value that "class", "object" and "name"
// point at, computes, and writes it back through the same WorldValue. The second group ends in
// Store, which writes to the command under "name" and leaves the world alone. A null result means
// success; a dictionary is an error for the caller. Parameters that cannot be converted throw
// instead.
class WorldValue { // what the parameters "class", "object" and "name" point at
public:
    explicit WorldValue(const Dictionary& params)
        : _section(TextIn(params, "class"))
        , _object(TextIn(params, "object"))
        , _key(TextIn(params, "name")) {}
    int32_t Get() const { return StaticDependenciesHolder::LibModel->Get(_section, _object, _key); }
    void Set(int32_t value) const { StaticDependenciesHolder::LibModel->Set(_section, _object, _key, value); }

private:
    const std::string _section, _object, _key;
};

} // namespace

// Hands the three target parameters back as they came, with the amount asked for and the amount
// found, so the reader of the error can tell which resource is short and by how much.
static Ref<Dictionary> InsufficientResource(const Dictionary& params, int32_t required, int32_t have) {
    return Failure(GlobalConstants::ActionsErrorsCodes::InsufficientResource, {{"class", params["class"]},
                                                                               {"object", params["object"]},
                                                                               {"name", params["name"]},
                                                                               {"required", required},
                                                                               {"have", have}});
}

Ref<Dictionary> LibModifiers::add(Dictionary& params, Dictionary&, const Dictionary*) {
    const int64_t value = Int(params, "value");
    const WorldValue world(params);
    // One operand has 64 bits, so the sum cannot wrap: 2147483000 + 1000 gives 2147484000, which
    // does not survive the cast to int32 and is stored as 2147483647.
    const int64_t sum = world.Get() + value;
    // Below the range it saturates at the top as well: the server does so too.
    world.Set(sum == static_cast<int32_t>(sum) ? static_cast<int32_t>(sum) : INT32_MAX);
    return nullptr;
}

// Writes the negative rest besides the error: whoever commits rolls back.
Ref<Dictionary> LibModifiers::subtract(Dictionary& params, Dictionary&, const Dictionary*) {
    const int32_t value = Int(params, "value");
    const WorldValue world(params);
    const int32_t have = world.Get();
    // `have` was read before this write, so the error still shows the old amount: with 3 in the
    // world and 5 to take, the world holds -2 and the error says required 5, have 3.
    world.Set(have - value);
    return have < value ? InsufficientResource(params, value, have) : nullptr;
}

// The result refers to the list inside the parameters and is no copy, so it must not outlive them.
static const List& ListOf(const Dictionary& params, std::string_view key) {
    const List* list = Required(params, key).AsList();
    if (list == nullptr) {
        throw ConversionError(std::string(key) + " must be a list");
    }
    return *list;
}

// Takes one unit for each element of the list, whatever the elements are. Unlike subtract it tests
// first: with 3 elements and 2 in the world it returns the error and the world keeps its 2.
Ref<Dictionary> LibModifiers::subtract_length(Dictionary& params, Dictionary&, const Dictionary*) {
    const int32_t length = ListOf(params, "value").Count();
    const WorldValue world(params);
    const int32_t have = world.Get();
    if (have < length) {
        return InsufficientResource(params, length, have);
    }
    world.Set(have - length);
    return nullptr;
}

Ref<Dictionary> LibModifiers::multiply(Dictionary& params, Dictionary&, const Dictionary*) {
    const int64_t value = Int(params, "value");
    const WorldValue world(params);
    // The product of two int32 values fits in 64 bits, so clamping afterwards is enough. Unlike
    // add, it saturates at both ends: 100000 * -50000 becomes INT32_MIN.
    world.Set(static_cast<int32_t>(std::clamp<int64_t>(value * world.Get(), INT32_MIN, INT32_MAX)));
    return nullptr;
}

Ref<Dictionary> LibModifiers::divide(Dictionary& params, Dictionary&, const Dictionary*) {
    const int32_t value = Int(params, "value");
    const WorldValue world(params);
    // Rounds down, not towards zero: -7 divided by 2 is -3.5 and is stored as -4, where integer
    // division would give -3.
    world.Set(Maths::FloorToInt(Quotient(world.Get(), value)));
    return nullptr;
}

// The parameter acts as an upper bound: 120 in the world with value 100 becomes 100, while 80
// stays 80.
Ref<Dictionary> LibModifiers::min(Dictionary& params, Dictionary&, const Dictionary*) {
    const WorldValue world(params);
    world.Set(std::min(world.Get(), Int(params, "value")));
    return nullptr;
}

// The counterpart of min: the parameter is a lower bound, so 80 with value 100 becomes 100.
Ref<Dictionary> LibModifiers::max(Dictionary& params, Dictionary&, const Dictionary*) {
    const WorldValue world(params);
    world.Set(std::max(world.Get(), Int(params, "value")));
    return nullptr;
}

Ref<Dictionary> LibModifiers::update(Dictionary& params, Dictionary&, const Dictionary*) {
    WorldValue(params).Set(Int(params, "value"));
    return nullptr;
}

// Returns null so that a modifier can end with it as its success. The value is computed before the
// call, so a parameter that throws on conversion leaves the command unchanged.
static Ref<Dictionary> Store(const Dictionary& params, Dictionary& cmd, Value value) {
    cmd.Set(TextIn(params, "name"), std::move(value));
    return nullptr;
}

// Adds in plain int32 without the saturation of add, so the configuration has to keep the result
// in range. The same holds for subtract_param and multiply_param.
Ref<Dictionary> LibModifiers::add_param(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return Store(params, cmd, Int(params, "value1") + Int(params, "value2"));
}

Ref<Dictionary> LibModifiers::subtract_param(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return Store(params, cmd, Int(params, "value1") - Int(params, "value2"));
}

Ref<Dictionary> LibModifiers::multiply_param(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return Store(params, cmd, Int(params, "value1") * Int(params, "value2"));
}

Ref<Dictionary> LibModifiers::max_param(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return Store(params, cmd, std::max(Int(params, "value1"), Int(params, "value2")));
}

double LibModifiers::DoubleParse(std::string_view val) {
    // Only signs, dots and digits get through, which shuts out exponents, blanks and words: "1e5"
    // is refused because of the "e". What gets through must still parse as a number.
    const bool plain = val.find_first_not_of("+-.0123456789") == std::string_view::npos;
    const auto number = plain ? Strings::ParseDouble(val) : std::nullopt;
    if (!number) {
        throw ConversionError("\"" + std::string(val) + "\" is no decimal number");
    }
    return *number;
}

// Without the character filter of DoubleParse: whatever ParseDouble accepts is good enough here.
static double Double(const Dictionary& params, std::string_view key) {
    const std::string text = TextIn(params, key);
    const auto number = Strings::ParseDouble(text);
    if (!number) {
        throw ConversionError("\"" + text + "\" is no number");
    }
    return *number;
}

Ref<Dictionary> LibModifiers::divide_param(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const double quotient = Quotient(DoubleParse(TextIn(params, "value1")), DoubleParse(TextIn(params, "value2")));
    const bool rounds = params.Contains("round") && params["round"].ToInt() != 0;
    // With "round" set to a nonzero number, halves go away from zero; otherwise the quotient is
    // floored. 7 / 2 = 3.5 gives 4 with it and 3 without it.
    return Store(params, cmd, rounds ? Maths::ToInt(std::round(quotient)) : Maths::FloorToInt(quotient));
}

Ref<Dictionary> LibModifiers::percent_of_total(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const double percent = Quotient(Double(params, "value") * 100, Double(params, "total"));
    // Rounds up unless told otherwise: 1 of 3 is 33.3 percent and gives 34, or 33 with "_floor".
    // For any other text nothing is stored and the modifier still succeeds.
    const std::string round = TextIn(params, "round", "_ceil");
    if (round == "_ceil") {
        return Store(params, cmd, Maths::ToInt(std::ceil(percent)));
    }
    return round == "_floor" ? Store(params, cmd, Maths::FloorToInt(percent)) : nullptr;
}

Ref<Dictionary> LibModifiers::get_percent(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    // Computed in doubles and floored once at the end: 15 percent of 250 is 37.5 and gives 37.
    return Store(params, cmd, Maths::FloorToInt(Double(params, "value") * Double(params, "percent") / 100));
}

Ref<Dictionary> LibModifiers::sqrt_param(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string text = TextIn(params, "value");
    // Refusing signs before parsing keeps negative numbers away from std::sqrt, which would answer
    // NaN. An explicit plus is refused too.
    if (text.find_first_of("+-") != std::string::npos) {
        throw ConversionError("\"" + text + "\" must have no sign");
    }
    return Store(params, cmd, Maths::ToInt(std::sqrt(DoubleParse(text))));
}

Ref<Dictionary> LibModifiers::random_param(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    // A fresh generator for each call: the same seed and bounds give the same number, so a trial
    // run and the real run agree as long as their parameters do.
    MersenneTwister random(UInt(params, "seed"));
    return Store(params, cmd, random.Next(Int(params, "min"), Int(params, "max")));
}

Ref<Dictionary> LibModifiers::set_if_in_range(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const int32_t checked = Int(params, "check_value");
    // Both bounds belong to the range. Outside it the variable is not touched and keeps what an
    // earlier modifier gave it.
    if (checked < Int(params, "min") || checked > Int(params, "max")) {
        return nullptr;
    }
    const Value& value = Required(params, "value");
    const auto number = TryInt(value);
    // A value that can be read as an integer is stored as one, even if it came as text; anything
    // else is stored as it is.
    return Store(params, cmd, number ? Value(*number) : value);
}

Ref<Dictionary> LibModifiers::array_value(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const List& array = ListOf(params, "array");
    const int32_t index = Int(params, "index");
    // For a list of 3 elements, index 2 is the last good one; index 3 gives BadAction and stores
    // nothing.
    return index < array.Count() ? Store(params, cmd, array[index])
                                 : Failure(GlobalConstants::ActionsErrorsCodes::BadAction);
}

Ref<Dictionary> LibModifiers::get_index_by_roll(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const List& weights = ListOf(params, "array");
    const int32_t roll = Int(params, "roll_value");
    int32_t sum = 0;
    for (int32_t i = 0; i < weights.Count(); ++i) {
        sum += Int(weights[i]);
        // Picks by running total: for weights 10, 30, 60 a roll of 35 passes 10 and stops at 40,
        // giving index 1. The comparison is strict, so a roll of 10 also gives 1. A roll of 100
        // reaches no element and leaves the variable unset.
        if (roll < sum) {
            return Store(params, cmd, i);
        }
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::get_array_sum(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    // An empty list stores 0.
    int32_t sum = 0;
    for (const Value& element : ListOf(params, "array")) {
        sum += Int(element);
    }
    return Store(params, cmd, sum);
}

} // namespace orvanta
