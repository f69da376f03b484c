#pragma once

#include "engine/base/tasks/Task.h"
#include "platform/account/ZoIdSdkAdapterInfoDto.h"

namespace orvanta {

class LanguageChangedEventArgs;
class ZoIdWebGLLib;

// What the portal around the web build allows, and its language. On every other platform nothing is forbidden.
class ZoIdWebGLLibHelper {
public:
    explicit ZoIdWebGLLibHelper(Lazy<ZoIdWebGLLib>& library);
    ~ZoIdWebGLLibHelper();
    Task<> Initialize();

    std::string ZoIdLocale; // the portal's language, as a locale of the game; "" elsewhere
    std::optional<SocialOptions> ZoIdSocialOptions;
    bool GamesOfChanceDisabled() const { return Forbids(EZoIdSdkAdapterInfoSocialCapability::GamesOfChanceDisabled); }
    bool LegalDialogsDisabled() const { return Forbids(EZoIdSdkAdapterInfoSocialCapability::LegalDialogsDisabled); }
    bool SupportDialogsDisabled() const { return Forbids(EZoIdSdkAdapterInfoSocialCapability::SupportDialogsDisabled); }
    bool ExternalIncentivesDisabled() const {
        return Forbids(EZoIdSdkAdapterInfoSocialCapability::ExternalIncentivesDisabled);
    }
    bool IsWebGlOnMobile() const { return _isWebGlOnMobile; }

    bool CanUseZoIdLocales() const { return _canUseZoIdLocales; }
    const std::vector<std::string>& SupportedLocales() const { return _supportedLocales; }
    const std::string& DefaultLocale() const { return _defaultLocale; }
    bool IsLanguageHintDisabled() const { return _isLanguageHintDisabled; }
    std::string GetInternalLocale(std::string_view portalLanguage) const; // the game writes one code in another way
    void ChangeLanguage(std::string_view locale);                         // tells the portal what the player chose

    Task<bool> ValidateText(std::string text, CancellationToken token); // false for forbidden words

private:
    bool Forbids(EZoIdSdkAdapterInfoSocialCapability capability) const;
    void OnLanguageChanged(const LanguageChangedEventArgs& args);

    Lazy<ZoIdWebGLLib>& _library;
    std::vector<std::string> _supportedLocales;
    std::string _defaultLocale = "en";
    bool _canUseZoIdLocales = false, _isLanguageHintDisabled = false, _isWebGlOnMobile = false;
};

} // namespace orvanta
