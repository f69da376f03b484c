#pragma once

namespace orvanta {

class ProtocolCipher;

// What the launcher of one store tells about the player. In this build it tells nothing.
class MailRuHelper {
public:
    static constexpr std::string_view UidArgName = "--sz_pers_id", HashArgName = "--sz_token";
    static constexpr std::string_view LocaleArgName = "-my_ui_locale_arg", CurrencyArgName = "-my_ui_currency_arg";
    static constexpr std::string_view DefaultCulture = "ru-RU", DefaultIsoLocaleName = "ru";

    explicit MailRuHelper(ProtocolCipher& protocolCipher) : _protocolCipher(protocolCipher) {}

    std::string Uid, Hash, Locale, Currency, Ip;
    std::string Culture; // "ru-RU"; empty until it was created

    void Initialize() {}
    void ReadMailRuParametersFromCommandLineArguments() {}
    static std::string GetArgumentValue(std::string_view item, std::string_view argName); // of "name=value"
    void CreateCultureInfoFromArgs(std::string_view argsCulture);
    std::string GetEncryptedHexStringMailRuUid();
    std::string GetDefaultLocale();

private:
    std::string DetermineLocale() const;

    ProtocolCipher& _protocolCipher;
    std::string _defaultLocale;
};

} // namespace orvanta
