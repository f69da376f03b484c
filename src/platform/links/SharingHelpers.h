#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class MessagesManager;
class ProtocolCryptAsyncHelper;
class ShareSheet;
class StatSender;
struct ShareReplayParams;

// Hands a text with a link to the player's apps: through the share sheet of a phone, elsewhere by the clipboard.
class SharingHelpers {
public:
    SharingHelpers(ProtocolCryptAsyncHelper& crypt, StatSender& statSender, MessagesManager& messages,
                   ShareSheet& sheet)
        : _crypt(crypt)
        , _statSender(statSender)
        , _messages(messages)
        , _sheet(sheet) {}

    Task<> ShareReplay(const ShareReplayParams& replay, std::string url, std::string customMessage);
    Task<> ShareIngame(std::string url);
    Task<> InviteToSquad(std::string url, std::string message);
    Task<std::string> GenerateReplayQuery(std::string replayIdent); // what a link to the replay carries

private:
    Task<> Share(std::string_view text, std::string_view url);

    ProtocolCryptAsyncHelper& _crypt;
    StatSender& _statSender;
    MessagesManager& _messages;
    ShareSheet& _sheet;
};

} // namespace orvanta
