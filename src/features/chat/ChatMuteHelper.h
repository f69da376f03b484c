#pragma once

namespace orvanta {

// Whom the player does not want to read, and whether he may write.
class ChatMuteHelper {
public:
    static std::vector<std::string>& PlayerNames(); // muted in the global chat
    static std::vector<std::string>& SquadChatPlayerNames();
    static void Mute(const std::string& playerName);
    static void MuteInSquadChat(const std::string& playerName);
    static bool IsMuted(const std::string& playerName);
    static bool IsMutedInSquadChat(const std::string& playerName);
    static void Report(std::string_view playerName, std::string_view message);
    static bool BannedByCCLevel();
    static std::string GetGlobalChatBannedText();
};

class InviteToSquadHelper { // who was invited since the session began
public:
    static void SendInvitation(const std::string& name);
    static bool IsInvited(const std::string& name);
    static void Clear() { _invitedNames.clear(); }

private:
    static inline std::vector<std::string> _invitedNames;
};

} // namespace orvanta
