#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class BattleMapView;
class SliderBarViewModel;
class UIFormSquadWarDamageDone;

// After an attack in a war: what it has added to the squad's damage. The battle's result follows.
class SquadWarDamageDoneTool : public ToolBase {
public:
    explicit SquadWarDamageDoneTool(MapView* view);
    ~SquadWarDamageDoneTool() override;
    void Destroy(bool stopAllJobs) override;

private:
    void AddAllForms() override;
    void SetupFormDamageDone(UIFormSquadWarDamageDone& form);
    void LetItBeClosed();
    void ShowBattleResult();

    const Ref<SliderBarViewModel> _sliderBarViewModel;
    RunSlot _closing;
};

} // namespace orvanta
