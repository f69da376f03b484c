#pragma once

namespace orvanta {

// "ChineseSimplified" for "zh-Hans-CN", "zh_CN.UTF-8" or its own name; "Unknown" for what is not listed.
std::string LanguageNamed(std::string_view localeOrName);
std::string DeviceLocale(); // "" when the system does not tell

} // namespace orvanta
