#pragma once

#include "sync/ActionBase.h"

namespace orvanta {

class SendMessageToSquadAction : public ActionBase { // of the commander, to one player or to all
public:
    SendMessageToSquadAction(int32_t code, int32_t state, int32_t objectId, std::string_view name)
        : ActionBase(code, state, objectId, 0) {
        if (!name.empty()) AddParameter("name", name);
    }
    std::string_view ActionName() const override { return "send_message_to_squad"; }
};

} // namespace orvanta
