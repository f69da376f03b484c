/*
 * Keeps two separate lists of muted names, for the global chat and the squad's, and answers
 * whether a name is on them. Each list reads its saved names when it is first used and writes
 * itself back when a new name is added, as long as its switch is on. The rest reports a player,
 * picks the text for one who may not write, and remembers invitations in memory.
 */
#include "features/chat/ChatMuteHelper.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormChatConstants.h"
#include "config/texts/FormInboxConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Json.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/PlayerActions.h"

namespace orvanta {

static bool Contains(const std::vector<std::string>& names, const std::string& name) {
    return std::ranges::find(names, name) != names.end();
}

namespace {

class MuteList { // kept between runs while its switch is on
public:
    // Load needs both the key and the switch, so it runs in the body, after the members are set.
    MuteList(std::string_view key, bool (*isKept)()) : _key(key), _isKept(isKept) { Load(); }

    void Add(const std::string& name) {
        if (Contains(Names, name)) {
            return;
        }
        Names.push_back(name);
        // The switch is asked again at each new name. Names added while it was off live in memory,
        // and go into the prefs with the next new name once it is on, because the whole list is
        // written.
        if (_isKept()) {
            auto list = New<List>(ValueKind::Text);
            for (const std::string& each : Names) {
                list->Add(each);
            }
            StaticDependenciesHolder::StoredPrefsManager->SetString(_key, Json::Write(list));
        }
    }

    std::vector<std::string> Names;

private:
    void Load() {
        try {
            if (!_isKept() || !StaticDependenciesHolder::StoredPrefsManager->HasKey(_key)) {
                return;
            }
            const Value stored = Json::Read(StaticDependenciesHolder::StoredPrefsManager->GetString(_key));
            const List* list = stored.AsListOf(ValueKind::Text);
            if (list == nullptr) {
                throw FormatError("the stored names are no list of texts");
            }
            for (const Value& name : *list) {
                Names.push_back(*name.AsText());
            }
        } catch (...) {
            // A stored text that can't be read is logged and leaves the list without its names, so
            // muting still works; the next saved name then replaces that text.
            zoLog::Error(std::current_exception());
        }
    }

    const std::string _key;
    bool (*const _isKept)();
};

MuteList& GlobalChat() {
    // Built at the first call and not at program start, because the constructor already needs the
    // prefs from the holder.
    static MuteList list(GlobalConstants::CHAT_MUTED_PLAYERS_KEY, &Feature::SaveToPrefMutedPlayersInChat);
    return list;
}

MuteList& SquadChat() {
    static MuteList list(GlobalConstants::SQUAD_CHAT_MUTED_PLAYERS_KEY, &Feature::SaveToPrefMutedPlayersInSquadChat);
    return list;
}

} // namespace

// This is the list itself, not a copy. A change made through it counts for IsMuted at once, but is
// not written to the prefs until Mute adds a new name.
std::vector<std::string>& ChatMuteHelper::PlayerNames() {
    return GlobalChat().Names;
}

std::vector<std::string>& ChatMuteHelper::SquadChatPlayerNames() {
    return SquadChat().Names;
}

void ChatMuteHelper::Mute(const std::string& playerName) {
    GlobalChat().Add(playerName);
}

void ChatMuteHelper::MuteInSquadChat(const std::string& playerName) {
    SquadChat().Add(playerName);
}

bool ChatMuteHelper::IsMuted(const std::string& playerName) {
    return Contains(PlayerNames(), playerName);
}

bool ChatMuteHelper::IsMutedInSquadChat(const std::string& playerName) {
    return Contains(SquadChatPlayerNames(), playerName);
}

void ChatMuteHelper::Report(std::string_view playerName, std::string_view message) {
    New<MutePlayerAction>(playerName, message)->RealRun();
}

bool ChatMuteHelper::BannedByCCLevel() {
    return StaticDependenciesHolder::LibModel->GetCommandCenterLevel() <
           ConfigConstants::min_cc_level_global_chat_availability;
}

std::string ChatMuteHelper::GetGlobalChatBannedText() {
    // The level comes first: a player below it reads which level he needs, whether or not he has a
    // squad.
    if (BannedByCCLevel()) {
        return FormatOrAsIs(GlobalConstants::FormChatConstants::GlobalChatBanLimitCC,
                            ConfigConstants::min_cc_level_global_chat_availability);
    }
    return StaticDependenciesHolder::LibModel->IsInSquad() ? GlobalConstants::FormInboxConstants::BannedLabelText
                                                           : GlobalConstants::DialogStrings::NotInSquadText;
}

void InviteToSquadHelper::SendInvitation(const std::string& name) {
    if (!IsInvited(name)) {
        _invitedNames.push_back(name);
    }
}

bool InviteToSquadHelper::IsInvited(const std::string& name) {
    return Contains(_invitedNames, name);
}

} // namespace orvanta
