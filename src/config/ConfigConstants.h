#pragma once

#include "config/ConstantValues.h"

namespace orvanta {

class Dictionary;
class Value;
struct Vector3;

// Client constants (constants.txt): built-in values until the configuration brings others.
class ConfigConstants : public ConstantValues {
public:
    // Reads every constant from the configuration. One of the wrong kind is logged, and keeps its value.
    static void InitConstants();

    static Value GetConstantValue(const Dictionary* config); // of a constant's entry
    static int32_t GetIntValueOrDefault(std::string_view key, int32_t defaultValue);
    static bool GetBoolValue(std::string_view key);

    static Vector3 ConvertStringToVector(std::string_view str); // "x/y/z", with a point in every language
};

} // namespace orvanta
