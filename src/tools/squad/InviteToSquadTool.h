#pragma once

#include "tools/dialogs/MessageInputYesNoTool.h"

namespace orvanta {

class InviteToSquadTool : public MessageInputYesNoTool { // shares a link that leads into the player's squad
public:
    explicit InviteToSquadTool(MapView* view);
    ~InviteToSquadTool() override;

private:
    Task<> Invite(std::string message);
    bool _invateStarted = false;
};

class SendMessageToSquadTool : public MessageInputYesNoTool { // writes to the whole squad, or to one of it
public:
    SendMessageToSquadTool(MapView* view, std::string playerName); // "": to all
    ~SendMessageToSquadTool() override;

private:
    static constexpr int32_t MinMessageToPlayerSymbolsCount = 1;
    void Send(const std::string& message);
    const std::string _playerName;
};

} // namespace orvanta
