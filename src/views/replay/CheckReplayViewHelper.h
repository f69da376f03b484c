#pragma once

#include "net/messages/SystemRequest.h"
#include "views/replay/ReplayViewHelper.h"

namespace orvanta {

// Fights a recorded battle again as fast as it can, and tells the server how it ended this time.
class CheckReplayViewHelper : public ReplayViewHelper {
public:
    static constexpr const char* BattleStartedFilename = "/tmp/battle_started";
    static inline std::deque<SystemRequestReplayCheckDataOptions> ReplayCheckDataList; // one leaves with each request

    explicit CheckReplayViewHelper(Container& container);

    int32_t GetDelayBeforeReplay() const override { return 0; }
    void StartCameraJobs(BattleMapView& view, bool anyTouchHappened) override {}
    void AfterBattleBegan(BattleMapView& view) override { SkipToEnd(view); }
    void Retreat(BattleMapView& view) override { SkipToEnd(view); }
    Ref<BattleActionBase> GetBattleAction(BattleMapView& view, const std::optional<RevengeT>& revenge,
                                          bool forDryMode) override;
    void FinishBattle(BattleMapView& view) override;

    static void TouchBattleStartedFile(); // whoever watches over a checker sees by its date that it still works

private:
    void SkipToEnd(BattleMapView& view);
    void CheckReplay(BattleMapView& view, const std::string& battleActionError);
    Ref<Dictionary> RebuildBattleCommand(BattleMapView& view) const;
    SystemRequestReplayCheckDataOptions DescribeOutcome(const BattleMapView& view) const;
};

} // namespace orvanta
