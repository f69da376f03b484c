#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadLevelsTool : public ToolBase { // shows what a squad gains with its levels
public:
    SquadLevelsTool(MapView* view, Ref<SquadInfo> squad);
    ~SquadLevelsTool() override;

protected:
    void AddAllForms() override;

private:
    Ref<SquadInfo> _squad;
};

} // namespace orvanta
