#pragma once

#include "tools/chain/ToolBase.h"
#include "engine/base/Value.h"

namespace orvanta {

class MapView;
class UIFormLastAttacks;

class LastAttacksTool : public ToolBase { // It shows the attacks that the player has not seen.
public:
    using ToolBase::ToolBase;
    static Ref<LastAttacksTool> GetTool(MapView* view, const Value&) { return New<LastAttacksTool>(view); }
    void Destroy(bool stopAllJobs) override;

private:
    void AddAllForms() override;
    void SetupForm(UIFormLastAttacks& form);

    bool _makeAttacksSeen = true; // After a replay the list comes back.
};

} // namespace orvanta
