#pragma once

#include "engine/base/Error.h"
#include "engine/base/Value.h"

// How modifiers read their parameters. A number is whatever its text says: "12" and 12 are the same.
namespace orvanta::rules {

int32_t Int(const Value& value); // ConversionError when the text is no 32-bit number
std::optional<int32_t> TryInt(const Value& value);

const Value& Required(const Dictionary& from, std::string_view key); // an error when it is missing
int32_t Int(const Dictionary& from, std::string_view key);
int32_t Int(const Dictionary& from, std::string_view key, int32_t missing);
std::string TextIn(const Dictionary& from, std::string_view key);
std::string TextIn(const Dictionary& from, std::string_view key, std::string_view missing);
bool Bool(const Dictionary& from, std::string_view key, bool missing); // a boolean, or an error
uint32_t UInt(const Dictionary& from, std::string_view key);           // a text without a sign

bool IsEnumerable(const Value& value);                // a text, a list or a dictionary
bool Lists(const Value& list, std::string_view text); // a list of texts that holds this one
double Quotient(double a, double b);                  // dividing by 0 is an error, as the server has it

Ref<Dictionary> Failure(std::string_view code, std::initializer_list<std::pair<std::string_view, Value>> more = {});
Ref<Dictionary> Record(std::initializer_list<std::pair<std::string_view, Value>> entries);

} // namespace orvanta::rules
