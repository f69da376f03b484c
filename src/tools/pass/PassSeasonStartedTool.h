/*
 * Shows the start of a season in a modal form and passes the player's choice to the caller after
 * the form is hidden.
 */
#pragma once

#include "engine/base/tasks/Task.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormPassSeasonStarted;
class UIFormProxy;

class PassSeasonStartedTool : public ToolBase { // announces a new season of the pass
public:
    static Ref<PassSeasonStartedTool> Create(MapView* view, Callback<void(bool participate)> onHidden);
    PassSeasonStartedTool(MapView* view, Callback<void(bool participate)> onHidden);
    ~PassSeasonStartedTool() override;

protected:
    void AddAllForms() override;
    void RemoveAllForms() override;

private:
    void SetupUIFormPassSeasonStarted(UIFormPassSeasonStarted& form);
    Task<> PlayOpenSoundWithDelay(CancellationToken token);
    void ParticipateEventHandler();
    void CloseEventHandler();
    void OnHideFormPassSeasonStartedCompleted(UIFormProxy&);

    // Emptied when the form is hidden, so it is called at most once.
    Callback<void(bool)> _formIsHidden;
    // Stays false if the player closes the window without choosing to take part.
    bool _participate = false;
};

} // namespace orvanta
