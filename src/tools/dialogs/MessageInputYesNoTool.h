#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormMessageInputYesNo;

struct MessageInputOptions {
    bool Modal = true;
    std::string CanvasName;                         // of a dialog that is not modal
    Callback<void(UIFormMessageInputYesNo&)> SetUp; // fills the form, beginning with SetupForm
    Callback<void(const std::string&)> Apply;
    Callback<void()> Cancel, Optional; // both always end the dialog
    bool DestroyOnYes = true;
};

class MessageInputYesNoTool : public ToolBase { // asks the player for a line of text
public:
    explicit MessageInputYesNoTool(MapView* view = nullptr) : ToolBase(view) { _supportOwnBackHandler = true; }
    ~MessageInputYesNoTool() override;
    void Init(MessageInputOptions options) { _options = std::move(options); } // before the set-up
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override { OnCancelled(); }

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormMessageInputYesNo& form);
    void OnApply(const UIEventArgs& args);
    void OnCancelled();
    void OnOptional();

    MessageInputOptions _options;
};

} // namespace orvanta
