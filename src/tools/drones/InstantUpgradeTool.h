/*
 * Declares the tool for an upgrade already running in a building. All it needs arrives in ToolData
 * at creation and is kept for its whole life.
 */
#pragma once

#include "battle/objects/MapObject.h"
#include "features/upgrade/UnitUpgradingInfo.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapObject;
class MapView;
class UIFormInstantUpgrade;

class InstantUpgradeTool : public ToolBase { // finishes or cancels the upgrade of a drone
public:
    // UpgradeSource has no usable default: the timer and all three commands dereference it, so the
    // caller must set it.
    struct ToolData {
        UnitUpgradingInfo UpgradingInfo;
        int32_t ClassId = 0, Level = 0;
        Ref<MapObject> UpgradeSource; // the building in which it runs
    };

    static Ref<InstantUpgradeTool> Create(MapView* view, ToolData data);
    InstantUpgradeTool(MapView* view, ToolData data);
    ~InstantUpgradeTool() override;

protected:
    void Listen(bool listen) override;
    void AddAllForms() override;

private:
    void SetupForm(UIFormInstantUpgrade& form);
    void TimerHandler();
    void Close() { Destroy(/*stopAllJobs=*/false); }
    void FinishForSpice();
    void FinishWithItem();
    void Cancel();

    ToolData _data;
};

} // namespace orvanta
