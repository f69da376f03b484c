#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

struct Int2;

class StreamingTool : public ToolBase { // receives a battle that is being fought
public:
    const std::string& Ident() const;
    bool Campaign() const;
    void ProcessUpdateQueue();
    void SendInBattleMessage(int32_t emotions);
    void SendInBattleMessage(const Int2& hit, int32_t code);
};

} // namespace orvanta
