#pragma once

namespace orvanta {

// Int, float and text by key, kept between runs; the three kinds are kept apart. Each entry is a file of its own that
// is replaced whole: values can pass 1 MB, and a killed program leaves the old or the new one.
class EnginePrefs {
public:
    static bool HasKey(std::string_view key);
    static int32_t GetInt(std::string_view key, int32_t missing = 0);
    static float GetFloat(std::string_view key, float missing = 0);
    static std::string GetString(std::string_view key, std::string_view missing = "");
    static void SetInt(std::string_view key, int32_t value);
    static void SetFloat(std::string_view key, float value);
    static void SetString(std::string_view key, std::string_view value);
    static void DeleteKey(std::string_view key);
    static void DeleteAll();
    static void Save();
};

} // namespace orvanta
