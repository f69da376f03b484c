/*
 * Declares the tool that ties one boss asteroid to its invasion form. Most of it is private and
 * driven by events, while GetLoseTarget is public so that others can point at the losses.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class Asteroid;
class UIFormInvasionCampaignEvent;

class InvasionCampaignTool : public ToolBase { // shows the invasion of a boss asteroid
public:
    InvasionCampaignTool(MapView* view, Ref<Asteroid> asteroid);
    ~InvasionCampaignTool() override;
    static Ref<InvasionCampaignTool> GetTool(MapView* view, const Value& data); // none after the invasion
    Value Save() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    SceneObject* GetLoseTarget() const;
    void BackHandler() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormInvasionCampaignEvent(UIFormInvasionCampaignEvent& form);
    void UpdateSquad();
    void CloseHandler() { Destroy(/*stopAllJobs=*/false); }
    void TryStartTutorial(bool force);
    void TutorialHandler() { TryStartTutorial(/*force=*/true); }
    // Nobody waits for the coroutine, so it must check by itself whether the tool still stands
    // after a pause.
    void BattleHandler() { Battle().Forget(); }
    Task<> Battle();
    bool MayAttack() const;
    void LeadToSquads();
    void BuyHandler();
    void ClaimHandler(const UIEventArgs& args);
    void AfterRewardAnimatedHandler(const UIEventArgs& args);
    void OnWatchLiveReplay(const UIEventArgs& args);

    Ref<Asteroid> _asteroid;
    // Must stay declared after _asteroid: members are initialised in this order, and this one is
    // read from the asteroid.
    std::string _campaign_id;
};

} // namespace orvanta
