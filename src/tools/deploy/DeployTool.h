#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

struct DeployUnitsInfo;

class DeployTool : public ToolBase { // It is the root tool of a battle that the player fights.
public:
    void PerformDeploy(); // It deploys what the player has asked for since the last frame.
    void BlockGUI();
    const DeployUnitsInfo* GetSelectedData() const; // It gives none while nothing is selected.
};

} // namespace orvanta
