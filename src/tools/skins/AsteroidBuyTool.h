#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

// What the screens of the lands share. Lands that the player lacks are sold by the store alone, which writes the result
// into his world; none is on sale here.
class AsteroidBuyTool : public ToolBase {
public:
    using ToolBase::ToolBase;

protected:
    bool SetSkin(const std::string& skinId); // the new world brings the land; false: the rules refuse
    void ReloadWorld();
};

} // namespace orvanta
