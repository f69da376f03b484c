/*
 * Keeps what the portal said about languages and capabilities, and translates language codes
 * between portal and game. Initialize asks the library once and fills the fields that the getters
 * read; later language changes arrive through a static event. The library is fetched only behind a
 * platform check, so elsewhere this class does not bring it to life.
 */
#include "platform/account/ZoIdWebGLLibHelper.h"

#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

ZoIdWebGLLibHelper::ZoIdWebGLLibHelper(Lazy<ZoIdWebGLLib>& library) : _library(library) {
    ZoIdWebGLLib::LanguageChanged.Add(this, &ZoIdWebGLLibHelper::OnLanguageChanged);
}

ZoIdWebGLLibHelper::~ZoIdWebGLLibHelper() {
    // The event is static and outlives the helper; without this it would keep calling a destroyed
    // object.
    ZoIdWebGLLib::LanguageChanged.Remove(this, &ZoIdWebGLLibHelper::OnLanguageChanged);
}

Task<> ZoIdWebGLLibHelper::Initialize() {
    if (!PlatformHelper::IsZoIdWebGlPlatform()) co_return;
    const ZoIdSdkAdapterInfoDto info = co_await _library.Get().SdkGetInfo();
    ZoIdSocialOptions = info.Social;
    _isWebGlOnMobile = info.Environment.IsMobile;
    ZoIdLocale = info.ZoId.Locale;
    const std::vector<std::string>& locales = info.Environment.SupportedLocales;
    _canUseZoIdLocales = info.Sdk.Version.Major >= 1 && info.Sdk.Version.Minor >= 6 && !locales.empty();
    if (_canUseZoIdLocales) {
        // This appends, so a second Initialize would list each locale twice.
        for (const std::string& locale : locales) _supportedLocales.push_back(GetInternalLocale(locale));
        if (!info.Environment.DefaultLocale.empty()) _defaultLocale = GetInternalLocale(info.Environment.DefaultLocale);
        // True only for a list of exactly "ja"; "ja" with "en" leaves the hint on.
        _isLanguageHintDisabled = locales.size() == 1 && locales.front() == "ja";
    }
    const auto said = [](bool state) { return state ? "True" : "False"; };
    zoLog::Info(this, Format("Initialize => IsWebGlOnMobile: {0}, ZoIdLocale: {1}, GamesOfChanceDisabled: {2}",
                             said(_isWebGlOnMobile), ZoIdLocale, said(GamesOfChanceDisabled())));
}

bool ZoIdWebGLLibHelper::Forbids(EZoIdSdkAdapterInfoSocialCapability capability) const {
    // The options are empty until Initialize has its answer, and until then nothing is forbidden.
    // Being listed counts as a ban, so this suits GamesOfChanceDisabled but not AdsAvailable.
    return ZoIdSocialOptions && std::ranges::count(ZoIdSocialOptions->Capabilities, capability) > 0;
}

void ZoIdWebGLLibHelper::OnLanguageChanged(const LanguageChangedEventArgs& args) {
    const std::string& language = args.Dto.Language;
    if (language.empty()) return;
    const std::string_view known = GlobalConstants::LocaleOf(language);
    // A language without a known locale is kept as the portal wrote it.
    ZoIdLocale = known.empty() ? language : known;
}

std::string ZoIdWebGLLibHelper::GetInternalLocale(std::string_view portalLanguage) const {
    // ChangeLanguage holds the reverse mapping, so the two must change together.
    return std::string(portalLanguage == "pt-br" ? "ptbr" : portalLanguage);
}

void ZoIdWebGLLibHelper::ChangeLanguage(std::string_view locale) {
    if (!PlatformHelper::IsWebGl) return;
    _library.Get().SdkChangeLanguage({std::string(locale == "ptbr" ? "pt-br" : locale)}).Forget();
}

Task<bool> ZoIdWebGLLibHelper::ValidateText(std::string text, CancellationToken token) {
    if (!PlatformHelper::IsZoIdWebGlPlatform()) co_return true;
    co_return (co_await _library.Get().SdkWordsFilter({std::move(text)}).With(token)).Success;
}

} // namespace orvanta
