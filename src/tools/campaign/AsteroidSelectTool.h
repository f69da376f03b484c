#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadWarAsteroid;
class UIFormSelectedObject;

class AsteroidSelectTool : public ToolBase { // offers what can be done with an asteroid of the war's map
public:
    AsteroidSelectTool(MapView* view, Ref<SquadWarAsteroid> selectedAsteroid);
    ~AsteroidSelectTool() override;
    // From what Save gave; may be none
    static Ref<AsteroidSelectTool> GetTool(MapView* view, const Value& data);
    Value Save() override;
    Task<> RestoreSetup(CancellationToken token) override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void OnlineUpdated();
    void RefreshFormSetup(UIFormSelectedObject& form);
    void ActionClicked(const UIEventArgs& args);
    void Attack();
    void WatchLiveReplay();

    Ref<SquadWarAsteroid> _asteroid;
};

} // namespace orvanta
