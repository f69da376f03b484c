#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class BattleMapView;
class MapView;

// What both result screens do: they share the replay, send the battle and take the player home. A screen that is torn
// down by anything else sends the battle all the same.
class BattleResultToolBase : public ToolBase {
public:
    explicit BattleResultToolBase(MapView* view);
    ~BattleResultToolBase() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void SendBattle();
    void UseRestPoint(int32_t code); // The choice travels with the battle, and is saved at once.
    bool BattleSent() const { return _battleSent; }
    void PlayMusic(bool victory) const;
    void ShareReplayHandler();
    void ShowNoRestPointsMessageEventHandler();
    void ReturnHome();

    virtual void SetContinueButtonText(std::string text) = 0;
    virtual void SetTimerText(std::string text) = 0;
    virtual void SetRestPointsButtonInteractable(bool value) = 0;

    Ref<BattleMapView> _battleMapView;

private:
    void BattleSentEventHandler();

    bool _battleSent = false;
};

} // namespace orvanta
