/*
 * Reads numbers, texts and flags out of loosely typed values and builds the dictionaries that
 * modifiers return. The keyed readers fetch an entry and leave the conversion to the plain ones,
 * so a number is understood alike wherever it stands. A default replaces an absent key; a value
 * that is present but cannot be converted raises an error.
 */
#include "model/modifiers/ModifierValues.h"

#include "engine/base/text/Strings.h"

namespace orvanta::rules {

// Integers are taken directly and other kinds go through their text. An empty value gives no
// number and is not turned into text first.
std::optional<int32_t> TryInt(const Value& value) {
    if (const auto number = value.AsInt()) {
        return number;
    }
    if (const std::string* text = value.AsText()) {
        return Strings::ParseInt(*text);
    }
    return value.IsNone() ? std::nullopt : Strings::ParseInt(value.ToText());
}

int32_t Int(const Value& value) {
    const auto number = TryInt(value);
    if (!number) {
        throw ConversionError("\"" + value.ToText() + "\" is no whole number of 32 bits");
    }
    return *number;
}

const Value& Required(const Dictionary& from, std::string_view key) {
    const Value* found = from.Find(key);
    if (found == nullptr) {
        throw ArgumentError(std::string(key), "the parameter is missing");
    }
    return *found;
}

int32_t Int(const Dictionary& from, std::string_view key) {
    return Int(Required(from, key));
}

// The fallback hides a missing key, not a wrong value: "abc" still raises ConversionError.
int32_t Int(const Dictionary& from, std::string_view key, int32_t missing) {
    const Value* found = from.Find(key);
    return found != nullptr ? Int(*found) : missing;
}

std::string TextIn(const Dictionary& from, std::string_view key) {
    return Required(from, key).ToText();
}

std::string TextIn(const Dictionary& from, std::string_view key, std::string_view missing) {
    const Value* found = from.Find(key);
    return found != nullptr ? found->ToText() : std::string(missing);
}

bool Bool(const Dictionary& from, std::string_view key, bool missing) {
    const Value* found = from.Find(key);
    if (found == nullptr) {
        return missing;
    }
    const auto flag = found->AsBool();
    if (!flag) {
        throw ConversionError(std::string(key) + " must be true or false, not a " + std::string(found->TypeName()));
    }
    return *flag;
}

// Parsing in a wider type first lets 3000000000 through, which Int refuses, and allows the range
// to be checked before the cast.
uint32_t UInt(const Dictionary& from, std::string_view key) {
    const std::string text = TextIn(from, key);
    const auto number = Strings::ParseLong(text);
    if (!number || *number < 0 || *number > UINT32_MAX) {
        throw ConversionError(std::string(key) + " is no whole number without a sign: \"" + text + "\"");
    }
    return static_cast<uint32_t>(*number);
}

// Texts count here as well, which keeps GetBufferedValue from doing arithmetic on them.
bool IsEnumerable(const Value& value) {
    return value.AsText() != nullptr || value.AsList() != nullptr || value.AsDictionary() != nullptr;
}

bool Lists(const Value& list, std::string_view text) {
    const List* texts = list.AsListOf(ValueKind::Text);
    return texts != nullptr &&
           std::any_of(texts->begin(), texts->end(), [&](const Value& element) { return *element.AsText() == text; });
}

// Floating-point division by 0 would yield infinity or NaN and carry on, so it is stopped
// beforehand.
double Quotient(double a, double b) {
    if (b == 0) {
        throw InvalidOperationError("Attempted to divide by zero.");
    }
    return a / b;
}

Ref<Dictionary> Record(std::initializer_list<std::pair<std::string_view, Value>> entries) {
    return New<Dictionary>(entries);
}

// The entries in more stand beside "code" and give the caller details of the error.
Ref<Dictionary> Failure(std::string_view code, std::initializer_list<std::pair<std::string_view, Value>> more) {
    auto failure = New<Dictionary>();
    failure->Set("code", code);
    for (const auto& [key, value] : more) {
        failure->Set(key, value);
    }
    return failure;
}

} // namespace orvanta::rules
