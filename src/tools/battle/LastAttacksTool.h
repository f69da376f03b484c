#pragma once

#include "engine/base/Value.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapView;
class UIFormLastAttacks;

class LastAttacksTool : public ToolBase { // shows the attacks that the player has not seen
public:
    explicit LastAttacksTool(MapView* view) : ToolBase(view) {}
    static Ref<LastAttacksTool> GetTool(MapView* view, const Value& data);
    void Destroy(bool stopAllJobs) override;

private:
    void AddAllForms() override;
    void SetupForm(UIFormLastAttacks& form);

    bool _makeAttacksSeen = true; // false: a replay began, after which the list comes back
};

} // namespace orvanta
