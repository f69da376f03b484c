#pragma once

namespace orvanta {

class DODAdevizuZezoror;
class MailRuHelper;
class Steam;

// One id for this device or player, from wherever the platform keeps one.
class UIDHelper {
public:
    // The same on every device
    static constexpr std::string_view IOS7_ODIN = "2f5672cb76691b989bbd2022a5349939a2d7b952";
    static constexpr std::string_view IOS_FAKE_IDFA = "00000000-0000-0000-0000-000000000000";
    static inline std::string ODIN, IDFA, VENDOR_ID, ANDROID_ADV_ID;

    UIDHelper(Steam& steam, MailRuHelper& mailRuHelper, DODAdevizuZezoror& plugin);
    void initialize();
    std::string ODIN2();
    std::string GetMailRuID();
    std::string GetSteamID();
    std::string getOdin();
    std::string getVendorID() { return VENDOR_ID; }
    std::string getIDFA() { return IDFA; }

private:
    Steam& _steam;
    MailRuHelper& _mailRuHelper;
    DODAdevizuZezoror& _plugin;
};

} // namespace orvanta
