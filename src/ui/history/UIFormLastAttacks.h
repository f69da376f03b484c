#pragma once

#include "engine/base/Ref.h"
#include "sync/records/Attack.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Component;
class SceneObject;
class UIScrollList;
class ZoText;

class UIFormLastAttacks : public UIForm { // It sums up the attacks that came while the player was away.
public:
    UIAction<> CloseEvent;
    UIAction<Ref<Attack>> ReplayEvent;
    Handle<UIScrollList> List;
    Handle<ZoText> TotalFame, TournamentScore;
    Handle<SceneObject> TournamentScoreHolder;

    void RefreshScroll(const std::vector<Ref<Attack>>& attacks);
    void OnCloseClick() { InvokeUIAction(CloseEvent); }
    void OnReplayHandler(Component* row);

    BOOST_DESCRIBE_CLASS(UIFormLastAttacks, (UIForm),
                         (List, TotalFame, TournamentScore, TournamentScoreHolder, OnCloseClick, OnReplayHandler), (),
                         ())
};

} // namespace orvanta
