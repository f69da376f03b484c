/*
 * Holds the parts of the untyped conversions that need no template: telling scalars apart,
 * converting without throwing, and refusing a value with a fitting error.
 */
#include "ui/mvvm/Property.h"

#include "engine/base/Error.h"

namespace orvanta {

IProperty::~IProperty() = default;

namespace untyped {

// Relies on the order of ValueKind, in which the scalar kinds lie from Bool to Text.
bool IsScalar(const Value& value) {
    return value.Kind() >= ValueKind::Bool && value.Kind() <= ValueKind::Text;
}

// Makes an empty result of a thrown Error, for which Converted then returns the default of its
// type. Other exceptions pass through.
template <class Convert> static std::optional<Value> Try(Convert convert) {
    try {
        return convert();
    } catch (const Error&) { // unreadable text, or too large a number
        return std::nullopt;
    }
}

std::optional<Value> Whole(const Value& value) {
    return Try([&] { return Value(value.ToLong()); });
}

std::optional<Value> Fraction(const Value& value) {
    return Try([&] { return Value(value.ToDouble()); });
}

std::optional<Value> Truth(const Value& value) {
    return Try([&] { return Value(value.ToBool()); });
}

// A missing value and one of the wrong type raise different errors, so callers can tell them
// apart.
void RefuseAs(const Value& value, std::string_view wanted) {
    if (value.IsNone()) throw MissingObjectError("No value where " + std::string(wanted) + " is expected");
    throw ConversionError(std::string(value.TypeName()) + " is no " + std::string(wanted));
}

} // namespace untyped

} // namespace orvanta
