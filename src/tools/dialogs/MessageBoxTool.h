#pragma once

#include "engine/base/Value.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormMessageBox;
enum class TextAnchor : int32_t;

// What a message box does for the tool that opens it: ToolBase::AddMessageBoxTool({.Modal = true, .SetUp = ...}).
struct MessageBoxOptions {
    using Handler = Callback<void(const UIEventArgs&)>;
    bool Modal = false;
    // It names the canvas of a box that is not modal. When it is empty, the one in use is taken.
    std::string CanvasName;
    // It fills the form, beginning with SetMessage.
    Callback<void(UIFormMessageBox&)> SetUp;
    // They hear what SetMessage was given for them.
    Handler Yes, No, Close;
    // No and Close always end the box.
    bool DestroyOnYes = true;
    bool YesCallbackAfterToolDestroyed = false;
    // It hears that a moment which the message shows has come.
    Handler MessageTextTimeBecameInThePast;
    Handler Destroyed;
};

// For a box with Yes and Close: a long text scrolls in it.
void SetScrollingMessage(UIFormMessageBox& form, std::string_view title, std::string text, TextAnchor alignment,
                         CancellationToken token);
void AskYesOrNo(ToolBase& tool, std::string title, std::string text, Callback<void()> yes, std::string yesText = {});
// Its Yes is red.
void AskBeforeLoss(ToolBase& tool, std::string title, std::string text, Callback<void()> yes);

// Is the one dialog for questions and short messages.
class MessageBoxTool : public ToolBase {
public:
    enum class ChosenOption : int32_t { None = 0, Yes = 1, No = 2, Close = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(ChosenOption, None, Yes, No, Close)

    MessageBoxTool(MapView* view, MessageBoxOptions options);
    ~MessageBoxTool() override;

    // It ends when the form is there, or will never be.
    Task<> SetupTool(CancellationToken token) override;
    void Destroy(bool stopAllJobs) override;
    UIFormProxy* GetFormMessageBoxProxy() const;
    UIFormMessageBox* GetForm() const;

protected:
    void AddForm(std::string_view name) override;
    void AddAllForms() override;

private:
    void SetupFormMessageBox(UIFormMessageBox& form);
    void YesClicked(const UIEventArgs& args);
    void NoClicked(const UIEventArgs& args);
    void CloseClicked(const UIEventArgs& args);
    void TimeBecameInThePast(const UIEventArgs&);
    Task<> HideAndDestroy();

    MessageBoxOptions _options;
    ChosenOption _chosenOption = ChosenOption::None;
};

} // namespace orvanta
