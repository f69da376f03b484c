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

    // Takes the entry of a constant.
    static Value GetConstantValue(const Dictionary* config);
    static int32_t GetIntValueOrDefault(std::string_view key, int32_t defaultValue);
    static bool GetBoolValue(std::string_view key);

    // The text reads "x/y/z", with a point in every language.
    static Vector3 ConvertStringToVector(std::string_view str);
};

} // namespace orvanta
