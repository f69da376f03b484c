/*
 * Holds the state of one laboratory window and the short handlers that pass work on to
 * RunningResearch. Finishing and cancelling go there, and a change of the laboratory's At starts
 * ReopenForms.
 */
#pragma once

#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Cancellation.h"
#include "features/upgrade/UnitUpgradingInfo.h"
#include "tools/chain/ToolBase.h"
#include "tools/research/RunningResearch.h"
#include "ui/research/UIFormLaboratoryResearch.h"

namespace orvanta {

class MapObject;
class MapView;
class UILaboratoryOrderItem;
class UnlockerLifeTimeElapsedSignal;

class UIFormInfoAndUpgrade;

// Lists what the laboratory can improve, and shows the research that runs. The unit's card begins one.
class LaboratoryResearchTool : public ToolBase {
public:
    static Ref<LaboratoryResearchTool> Create(MapView* view, MapObject& laboratory);
    LaboratoryResearchTool(MapView* view, Ref<MapObject> laboratory, SignalBus& signalBus);
    ~LaboratoryResearchTool() override;

    // Static, so the running unit can be asked for by the laboratory's id without an open tool.
    static RunningResearch::Subject GetUpgradingUnitCode(int32_t objectId) {
        return RunningResearch::SubjectOf(objectId);
    }
    UnitUpgradingInfo GetUnitUpgradingInfo() const { return RunningResearch::InfoOf(*_laboratory); }
    Task<> SetupTool(CancellationToken cancellationToken) override;
    // Needs the proxies that AddAllForms makes.
    void InitForms();

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void Close() { Destroy(/*stopAllJobs=*/false); }
    bool IsResearching() const;
    std::optional<UIFormLaboratoryResearch::UpgradingUnitData> GetUpgradingUnitData() const;
    void SetupResearchForm(UIFormLaboratoryResearch& form);
    void RefreshItems();
    void RefreshUpgradingItem();
    void CurrentSheetChangedHandler();
    void ItemClickedHandler(UILaboratoryOrderItem* item);
    void SetupDetails(UIFormInfoAndUpgrade& form);
    void FinishNowHandler();
    void InventoryFinishHandler() { RunningResearch::FinishWithItem(*this, *_laboratory); }
    // The callback is empty because the forms are renewed by AtChangedHandler and not from here.
    void CancelHandler() { RunningResearch::Cancel(*this, *_laboratory, {}); }
    void TimerHandler();
    // If At changes again during the wait, Restart replaces the reopening under way, so two of
    // them do not build forms side by side. The tool's own token ends it together with the tool.
    void AtChangedHandler() { ReopenForms(_reopening.Restart({ToolCancellationToken()})).Forget(); }
    Task<> ReopenForms(CancellationToken token);
    void OnUnlockerLifeTimeElapsed(const UnlockerLifeTimeElapsedSignal&) { RefreshItems(); }

    // Static, so the next laboratory window opens on the sheet that was viewed last.
    static inline auto _lastOpenedLaboratorySheet = UIFormLaboratoryResearch::SheetType::Units;

    Ref<MapObject> _laboratory;
    SignalBus& _signalBus;
    int32_t _backdropsBelow; // of the windows from which it was opened
    // Holds the one reopening that may be under way.
    RunSlot _reopening;
};

} // namespace orvanta
