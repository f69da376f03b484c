#pragma once

namespace orvanta {

class IPrewarmLoader;
class LocaleManager {
public:
    void Init();
    void SetCurrentLocale(std::string_view locale); // and all built-in texts
    void UpdateCurrentUserLocale(std::string_view locale);
    std::string GetCurrentLocale() const;        // one that the game has
    std::string GetCurrentLocaleNotSafe() const; // the same as servers name it; never empty
    std::string GetPrefsOrCurrentSystemLanguage() const;
    std::string CurrentLocale() const; // "en", "ptbr" ...
};

} // namespace orvanta
