#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SkipTutorialTool : public ToolBase { // It offers to skip the tutorial, and tells what the player answers.
public:
    SkipTutorialTool() : ToolBase(nullptr) {}
    ~SkipTutorialTool() override;

    // Each hears only what is pressed from now on; the token ends it quietly.
    Task<> WaitSkipButtonClick(CancellationToken token) { return WaitFor(_buttonClicked, std::move(token)); }
    Task<> WaitClickNo(CancellationToken token) { return WaitFor(_noClicked, std::move(token)); }
    Task<> WaitClickYes(CancellationToken token) { return WaitFor(_yesClicked, std::move(token)); }

protected:
    void AddAllForms() override;

private:
    Task<> WaitFor(bool& flag, CancellationToken token);
    void SkipTutorialClickedHandler();

    bool _buttonClicked = false, _noClicked = false, _yesClicked = false;
};

} // namespace orvanta
