#pragma once

#include "engine/base/Ref.h"
#include "sync/records/Attack.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Component;
class SceneObject;
class UIIconValueCostCounter;
class UIScrollList;
class ZoText;

// It sums up the attacks that came while the player was away, and tells how the battle ended that he left.
class UIFormLastAttacks : public UIForm {
public:
    UIAction<> CloseEvent;
    UIAction<Ref<Attack>> ReplayEvent;
    Handle<UIScrollList> List;
    Handle<ZoText> TotalFame, TournamentScore;
    Handle<SceneObject> TournamentScoreHolder, Attacked, BattleCutShort, Loot;
    Handle<UIIconValueCostCounter> LostMinerals, LostUranium, LostGoldOre;

    void RefreshScroll(const std::vector<Ref<Attack>>& attacks);
    void OnCloseClick() { InvokeUIAction(CloseEvent); }
    void OnReplayHandler(Component* row);

private:
    void ShowLoot(const std::vector<Ref<Attack>>& attacks);
    BOOST_DESCRIBE_CLASS(UIFormLastAttacks, (UIForm),
                         (List, TotalFame, TournamentScore, TournamentScoreHolder, Attacked, BattleCutShort, Loot,
                          LostMinerals, LostUranium, LostGoldOre, OnCloseClick, OnReplayHandler),
                         (), ())
};

} // namespace orvanta
