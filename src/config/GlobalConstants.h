#pragma once

namespace orvanta {

class GlobalConstants {
public:
    static constexpr std::string_view GAME_NAME_SMALL = "ov";
    static const std::map<std::string, std::string, std::less<>>&
    languageMap(); // a language's name or code to its locale

    struct FormSquadControlConstants { // texts; the localisation replaces them
        inline static std::string Level, PartTrophyByCcLabel, MineralsLabel, UraniumLabel;
    };
    struct FormChatConstants {
        inline static std::string GlobalChatBanLimitCC;
    };
    struct FormInboxConstants {
        inline static std::string BannedLabelText;
    };
    struct DialogStrings {
        inline static std::string NotInSquadText;
    };
};

} // namespace orvanta
