#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "sync/commands/RaidActions.h"
#include "sync/records/Attack.h"
#include "tools/chain/ToolBase.h"
#include "ui/history/UIFormScanAndHistory.h"

namespace orvanta {

class MapView;

// Shows the logs of defences and attacks, and starts scans, revenges, replays and visits from them.
class ScanAndHistoryTool : public ToolBase {
public:
    ScanAndHistoryTool(MapView* view, bool openAttackSheet);
    static Ref<ScanAndHistoryTool> Create(MapView* view, bool openAttackSheet);
    static Ref<ScanAndHistoryTool> GetTool(MapView* view, const Value& data); // from what Save gave
    static void ResetHistoryMode() { _historyMode = AttackHistoryMode::Defence; }
    Value Save() override { return _historyMode == AttackHistoryMode::Attack; }

private:
    void AddAllForms() override;
    ToolBase* NoArmyHelper() override;
    void SetupFormScanAndHistory(UIFormScanAndHistory& form);
    void OpenSheet(AttackHistoryMode mode);
    Task<> FillSheet(bool byUs, CancellationToken token);
    void Scan(const std::optional<RevengeT>& revenge);
    void ShareHandler(const Ref<Attack>& attack);
    void ViewSquadHandler(const Ref<Attack>& attack);

    inline static AttackHistoryMode _historyMode = AttackHistoryMode::Defence; // outlives the tool
    RunSlot _filling;
};

} // namespace orvanta
