#pragma once

namespace orvanta {

// Switches of the configuration, by platform, environment and version.
class Feature {
public:
    static bool IsItStage(std::string_view serverUrl);
    static bool TestServer();
    static bool TutorialLessRequests();
    static bool DontFilterInputByFontAvailableChars();
    static bool FilterNamesChars();
    static bool ExtendedSquadMemberRoles();
    static bool InviteToSquad();
    static bool SaveToPrefMutedPlayersInChat();
    static bool SaveToPrefMutedPlayersInSquadChat();
};

} // namespace orvanta
