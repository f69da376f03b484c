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
    std::string CanvasName;                  // of one that is not modal; "": the one in use
    Callback<void(UIFormMessageBox&)> SetUp; // fills the form, beginning with SetMessage
    Handler Yes, No, Close;                  // hear what SetMessage was given for them
    bool DestroyOnYes = true;                // No and Close always end it
    bool YesCallbackAfterToolDestroyed = false;
    Handler MessageTextTimeBecameInThePast; // a moment that the message shows has come
    Handler Destroyed;                      // once, with the option chosen last: see MessageBoxTool::ChosenOption
};

// For a box with Yes and Close: a long text scrolls in it.
void SetScrollingMessage(UIFormMessageBox& form, std::string_view title, std::string text, TextAnchor alignment,
                         CancellationToken token);
void AskYesOrNo(ToolBase& tool, std::string title, std::string text, Callback<void()> yes, std::string yesText = {});
// Its Yes is red.
void AskBeforeLoss(ToolBase& tool, std::string title, std::string text, Callback<void()> yes);

class MessageBoxTool : public ToolBase { // the one dialog for questions and short messages
public:
    enum class ChosenOption : int32_t { None = 0, Yes = 1, No = 2, Close = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(ChosenOption, None, Yes, No, Close)

    MessageBoxTool(MapView* view, MessageBoxOptions options);
    ~MessageBoxTool() override;

    Task<> SetupTool(CancellationToken token) override; // ends when the form is there, or will never be
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override; // Whoever asked hears the answer.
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
    bool _isHiding = false;
};

} // namespace orvanta
