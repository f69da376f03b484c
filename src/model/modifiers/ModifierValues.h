#pragma once

#include "engine/base/Error.h"
#include "engine/base/Value.h"

// How modifiers read their parameters. A number is whatever its text says: "12" and 12 are the same.
namespace orvanta::rules {

// Raises ConversionError when the text is no 32-bit number.
int32_t Int(const Value& value);
std::optional<int32_t> TryInt(const Value& value);

// Raises an error when the key is missing.
const Value& Required(const Dictionary& from, std::string_view key);
int32_t Int(const Dictionary& from, std::string_view key);
int32_t Int(const Dictionary& from, std::string_view key, int32_t missing);
std::string TextIn(const Dictionary& from, std::string_view key);
std::string TextIn(const Dictionary& from, std::string_view key, std::string_view missing);
// Gives a boolean, or raises an error.
bool Bool(const Dictionary& from, std::string_view key, bool missing);
// Takes a text without a sign.
uint32_t UInt(const Dictionary& from, std::string_view key);

bool IsEnumerable(const Value& value);
bool Lists(const Value& list, std::string_view text);
// Dividing by 0 is an error, as the server has it.
double Quotient(double a, double b);

Ref<Dictionary> Failure(std::string_view code, std::initializer_list<std::pair<std::string_view, Value>> more = {});
Ref<Dictionary> Record(std::initializer_list<std::pair<std::string_view, Value>> entries);

} // namespace orvanta::rules
