#pragma once

#include "features/profile/DiplomacyRanks.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class GotNewDipStatusTool : public ToolBase { // It announces a new rank at the embassy.
public:
    GotNewDipStatusTool(MapView* view, DiplomacyRanks rank, int32_t darkMatterCost);
    ~GotNewDipStatusTool() override;

protected:
    void AddAllForms() override;

private:
    void Close() { Destroy(false); }
    const DiplomacyRanks _rank;
    [[maybe_unused]] const int32_t _darkMatterCost; // of the purchase that led to it
};

} // namespace orvanta
