/*
 * Turns what a launcher passes into a culture, a locale and a player id. CreateCultureInfoFromArgs
 * settles Culture, and GetDefaultLocale derives the locale from it once and keeps it, so the
 * culture has to be set before the first question for the locale.
 */
#include "platform/account/MailRuHelper.h"

#include "config/GlobalConstants.h"
#include "core/io/ProtocolCipher.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

std::string MailRuHelper::GetArgumentValue(std::string_view item, std::string_view argName) {
    const std::string start = std::string(argName) + "=";
    // Found anywhere in the item, and everything behind the first match is the value: "a=b=c"
    // asked for "a" gives "b=c". A missing name and an empty value both give "".
    const size_t place = item.find(start);
    return std::string(place == std::string_view::npos ? "" : item.substr(place + start.size()));
}

void MailRuHelper::CreateCultureInfoFromArgs(std::string_view argsCulture) {
    Culture = argsCulture.empty() ? DefaultCulture : argsCulture;
    if (!Strings::Language(Culture)) {
        zoLog::Debug(this, "CreateCultureInfoFromArgs -> Error: " + Culture + " is no culture");
        Culture = DefaultCulture;
    }
}

std::string MailRuHelper::GetEncryptedHexStringMailRuUid() {
    const auto encrypted = Uid.empty() ? std::nullopt : _protocolCipher.EncryptInstantlyToHexString(Uid);
    // A bare "mailru_" would be one id for all players.
    return encrypted ? "mailru_" + *encrypted : "";
}

std::string MailRuHelper::GetDefaultLocale() {
    // Empty means not determined yet; DetermineLocale never returns an empty text.
    if (_defaultLocale.empty()) {
        _defaultLocale = DetermineLocale();
    }
    return _defaultLocale;
}

std::string MailRuHelper::DetermineLocale() const {
    if (Culture.empty()) {
        zoLog::Error(this, "Culture == null -> GetDefaultLocale -> " + std::string(DefaultIsoLocaleName));
        return std::string(DefaultIsoLocaleName);
    }
    const std::string locale = Strings::Language(Culture).value_or("");
    zoLog::Debug(this, "GetDefaultLocale -> locale : " + locale);
    if (locale.empty()) {
        zoLog::Warn(this, "string.IsNullOrEmpty(locale) -> set locale to: " + std::string(DefaultIsoLocaleName));
        return std::string(DefaultIsoLocaleName);
    }
    // A language the game has no entry for becomes English, whereas a missing culture becomes
    // "ru".
    if (GlobalConstants::LocaleOf(locale).empty()) {
        zoLog::Warn(this, "!GlobalConstants.languageMap.ContainsKey(locale) -> locale : en");
        return "en";
    }
    return locale;
}

} // namespace orvanta
