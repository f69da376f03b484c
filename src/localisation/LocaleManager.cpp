/*
 * Decides which language the game speaks and puts it into effect. A locale from ZoIdWebGLLibHelper
 * wins over the stored choice, which wins over the platform's or the system's language.
 * SetCurrentLocale passes the result to L10N and announces it; if nobody has called it, the first
 * question about the script does so through CheckLocaleNotSafe. UpdateCurrentUserLocale only
 * stores a choice and leaves the running language alone.
 */
#include "localisation/LocaleManager.h"

#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/HintsStrings.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "localisation/L10N.h"
#include "localisation/LocaleAppliedSignal.h"
#include "localisation/LocaleFonts.h"
#include "localisation/SystemLanguageHelper.h"
#include "platform/account/MailRuHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

LocaleManager::LocaleManager(PlayerPrefsManager& playerPrefsManager, MailRuHelper& mailRuHelper,
                             ZoIdWebGLLibHelper& zoIdWebGLLibHelper, SignalBus& signalBus)
    : _playerPrefsManager(playerPrefsManager)
    , _mailRuHelper(mailRuHelper)
    , _zoIdWebGLLibHelper(zoIdWebGLLibHelper)
    , _signalBus(signalBus)
    , _fonts(New<LocaleFonts>()) {}

LocaleManager::~LocaleManager() = default;

void LocaleManager::SetCurrentLocale(std::string_view locale) {
    // This comes first: L10N asks IsRtlLocale during a lookup, and a locale that is still empty
    // would lead back here through CheckLocaleNotSafe.
    _currentLocale = locale;
    L10N::SetLocalization(locale);
    // Needs the language set one line above, and has to be done before the signal, which promises
    // that all texts are in the new language.
    L10N::LocalizeConstantMessages();
    _signalBus.Fire(LocaleAppliedSignal{_currentLocale});
}

void LocaleManager::UpdateCurrentUserLocale(std::string_view locale) {
    zoLog::Info(this, "Updating current user locale to " + std::string(locale));
    // An unknown language is refused before anything is written, so the earlier choice stays
    // stored.
    if (GlobalConstants::LocaleOf(locale).empty()) {
        zoLog::Error(this, "Failed to update user locale to " + std::string(locale) + " because its not supported!");
        return;
    }
    _playerPrefsManager.SetString(UserInfo::LOCALE_SET_KEY, locale);
    _playerPrefsManager.Save();
}

// What to speak

std::string LocaleManager::GetPrefsOrCurrentSystemLanguage() const {
    if (!_zoIdWebGLLibHelper.ZoIdLocale.empty()) return _zoIdWebGLLibHelper.ZoIdLocale;
    std::string chosen = _playerPrefsManager.GetString(UserInfo::LOCALE_SET_KEY);
    if (!chosen.empty()) return chosen;
    return PlatformHelper::IsMailRu() ? _mailRuHelper.GetDefaultLocale() : GetCurrentSystemLanguageLocale();
}

std::string LocaleManager::GetCurrentSystemLanguageLocale() const {
    const std::string_view locale = GlobalConstants::LocaleOf(SystemLanguageHelper::CurrentLanguage());
    return locale.empty() ? GetDefaultLocale() : std::string(locale);
}

std::string LocaleManager::GetDefaultLocale() const {
    return PlatformHelper::IsMailRu() ? _mailRuHelper.GetDefaultLocale() : std::string(DEFAULT_LOCALE);
}

std::string LocaleManager::GetCurrentLocale() const {
    std::string wanted = GetPrefsOrCurrentSystemLanguage();
    const std::string_view locale = GlobalConstants::LocaleOf(wanted);
    const auto& supported = ConfigConstants::supported_languages;
    const bool isSupported = !locale.empty() && std::ranges::find(supported, locale) != supported.end();
    // Returns the language as its source spelled it, not the code that LocaleOf made of it;
    // GetCurrentLocaleNotSafe does that step.
    return isSupported ? wanted : std::string(DEFAULT_LOCALE);
}

std::string LocaleManager::GetCurrentLocaleNotSafe() const {
    const std::string_view locale = GlobalConstants::LocaleOf(GetCurrentLocale());
    return locale.empty() ? GetDefaultLocale() : std::string(locale);
}

void LocaleManager::CheckLocaleNotSafe() {
    // Fills in a locale only while there is none, so it never overrides one that was set.
    if (_currentLocale.empty()) SetCurrentLocale(GetCurrentLocaleNotSafe());
}

bool LocaleManager::IsRtlLocale() {
    CheckLocaleNotSafe();
    return RtlLocale(_currentLocale);
}

bool LocaleManager::IsHieroglyphLocale() {
    CheckLocaleNotSafe();
    return HieroglyphLocale(_currentLocale);
}

// While the game loads

std::string LocaleManager::GetPreloaderMessage(std::string_view key, std::string_view defaultMessage) const {
    const auto& languages = GlobalConstants::HintsStrings::PreloaderMessages();
    // Searches by the wanted language as it stands, without LocaleOf or the list of supported
    // ones. DEFAULT_LOCALE helps out when the language has no table, but not when its table lacks
    // the key; then defaultMessage is used.
    const auto* texts = languages.Find(GetPrefsOrCurrentSystemLanguage());
    if (!texts) texts = languages.Find(DEFAULT_LOCALE);
    const std::string* text = texts ? texts->Find(key) : nullptr;
    return text ? *text : std::string(defaultMessage);
}

Task<> LocaleManager::LoadLocaleFont() {
    // Wants the locale set beforehand: an empty one matches no font group, and nothing is loaded.
    return _fonts->Load(_currentLocale);
}

Task<std::vector<std::string>> LocaleManager::GetPrewarmAssets() {
    co_return {};
}

Task<> LocaleManager::PrewarmAssets(Ref<PrewarmProgress>, CancellationToken) {
    return Task<>::Done();
}

Task<> LocaleManager::PrewarmAssetsForget() {
    return _fonts->LoadAll();
}

static const RegisteredService<LocaleManager> service;

} // namespace orvanta
