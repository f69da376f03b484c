#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

// Tells what a refused command lacks, and takes the player to the building, or to the page of the shop, that helps.
class MessageForBeginnersTool : public ToolBase {
public:
    using ToolBase::ToolBase;
    ~MessageForBeginnersTool() override;

    Task<> SetupTool(CancellationToken token) override;
    void Destroy(bool stopAllJobs) override;
    void ShowBeginnersHelpMessage();

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;

private:
    void SetupMessageBox(UIFormMessageBox& form) const;
    void GoThere();
    void OpenShop(ToolBase& root);
    void Close();
};

} // namespace orvanta
