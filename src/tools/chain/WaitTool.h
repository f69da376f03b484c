#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

// Covers the screen while something loads. It belongs to no chain: its owner sets it up and destroys it.
class WaitTool : public ToolBase {
public:
    ~WaitTool() override;

protected:
    void AddAllForms() override;
};

} // namespace orvanta
