/*
 * Keeps a counted reference to one asteroid while a yes/no input form is open for it; cancelling
 * destroys the tool without stopping all jobs.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class Asteroid;
class UIFormMessageInputYesNo;

class RenameAsteroidTool : public ToolBase { // asks for an asteroid's new name
public:
    RenameAsteroidTool(MapView* view, Ref<Asteroid> asteroid);
    ~RenameAsteroidTool() override;

protected:
    void AddAllForms() override;

private:
    void SetupFormMessageInput(UIFormMessageInputYesNo& form);
    void ApplyButtonHandler(const UIEventArgs& args);
    void CancelButtonHandler() { Destroy(/*stopAllJobs=*/false); }

    Ref<Asteroid> _asteroid;
};

} // namespace orvanta
