#pragma once

#include "tools/chain/ToolBase.h"
#include "tools/zerg/ZergBaseTutorial.h"

namespace orvanta {

class ZergBaseTutorialTool : public ToolBase { // It has no forms of its own, and holds the dialogs.
public:
    ZergBaseTutorialTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper, TargetWatcher& targetWatcher);
    ~ZergBaseTutorialTool() override;
    void Destroy(bool stopAllJobs) override;
    ZergBaseTutorial Tutorial;

protected:
    void Initialize() override { Tutorial.Start(); }
};

} // namespace orvanta
