#pragma once

#include "engine/base/Value.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapView;
class UIFormLastAttacks;

// Shows the attacks that the player has not seen. He has when he closes it: it comes back after a replay, and in his
// next session when this one ends before.
class LastAttacksTool : public ToolBase {
public:
    explicit LastAttacksTool(MapView* view);
    void BackHandler() override; // closes it
    static Ref<LastAttacksTool> GetTool(MapView* view, const Value& data);

private:
    void AddAllForms() override;
    void SetupForm(UIFormLastAttacks& form);
};

} // namespace orvanta
