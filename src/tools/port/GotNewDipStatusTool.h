#pragma once

#include "features/profile/DiplomacyRanks.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class GotNewDipStatusTool : public ToolBase { // announces a new rank at the embassy
public:
    GotNewDipStatusTool(MapView* view, DiplomacyRanks rank);
    ~GotNewDipStatusTool() override;

protected:
    void AddAllForms() override;

private:
    void Close() { Destroy(false); }
    const DiplomacyRanks _rank;
};

} // namespace orvanta
