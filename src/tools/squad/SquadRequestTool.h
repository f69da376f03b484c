#pragma once

#include "tools/dialogs/MessageInputYesNoTool.h"

namespace orvanta {

class SquadRequestTool : public MessageInputYesNoTool { // asks the squad for troops, with the player's words
public:
    static Ref<SquadRequestTool> Create(MapView* view, bool squadWar);
    SquadRequestTool(MapView* view, bool squadWar) : MessageInputYesNoTool(view), _squadWar(squadWar) {}
    ~SquadRequestTool() override;

    // The caller fills the dialog, and hears when the request has gone.
    void Init(MessageInputOptions options);

private:
    void Listen(bool listen) override;
    void CloseWhenFull(const std::string& player);
    void Send(const std::string& message);

    bool _squadWar;
};

} // namespace orvanta
