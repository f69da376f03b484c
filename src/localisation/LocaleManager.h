#pragma once

#include "assets/prewarm/IPrewarmLoader.h"

namespace orvanta {

class LocaleFonts;
class MailRuHelper;
class PlayerPrefsManager;
class SignalBus;
class ZoIdWebGLLibHelper;

// The language of the game: what the player chose, the web page asks for or the device speaks, as far as the
// configuration supports it. Publishing one renews all texts and tells the screens.
class LocaleManager : public IPrewarmLoader {
public:
    static constexpr std::string_view DEFAULT_LOCALE = "en";

    LocaleManager(PlayerPrefsManager& playerPrefsManager, MailRuHelper& mailRuHelper,
                  ZoIdWebGLLibHelper& zoIdWebGLLibHelper, SignalBus& signalBus);
    ~LocaleManager() override;

    void Init() { SetCurrentLocale(GetCurrentLocale()); }
    const std::string& CurrentLocale() const { return _currentLocale; } // "en", "ptbr" ...; "" until the first one
    void SetCurrentLocale(std::string_view locale);
    void UpdateCurrentUserLocale(std::string_view locale); // keeps the player's choice

    std::string GetPrefsOrCurrentSystemLanguage() const; // what is wanted, supported or not
    std::string GetCurrentSystemLanguageLocale() const;
    std::string GetDefaultLocale() const;
    std::string GetCurrentLocale() const;        // what is wanted if the configuration supports it, else English
    std::string GetCurrentLocaleNotSafe() const; // the same as a locale code
    void CheckLocaleNotSafe();                   // publishes one if there is none yet

    bool IsRtlLocale();
    static bool RtlLocale(std::string_view locale) { return locale == "ar" || locale == "fa"; }
    bool IsHieroglyphLocale();
    static bool HieroglyphLocale(std::string_view locale) {
        return locale == "ko" || locale == "ja" || locale == "zh" || locale == "hi";
    }
    bool FacebookAvailable() const { return !VKAvailable(); }
    bool VKAvailable() const { return _currentLocale == "ru"; }

    Task<> LoadLocaleFont(); // the letters that the game's own fonts lack; never fails
    std::string GetPreloaderMessage(std::string_view key, std::string_view defaultMessage) const;

    std::vector<std::string> GetDownloadAssets() override { return {}; }
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override;

private:
    PlayerPrefsManager& _playerPrefsManager;
    MailRuHelper& _mailRuHelper;
    ZoIdWebGLLibHelper& _zoIdWebGLLibHelper;
    SignalBus& _signalBus;
    Ref<LocaleFonts> _fonts;
    std::string _currentLocale;
};

} // namespace orvanta
