/*
 * Opens a dialog, listens to its buttons and reports how it ended. Free helpers turn a question
 * into MessageBoxOptions and hand it to the tool that asks; the tool creates the form, subscribes
 * to its events and lets SetUp fill it. A click records the chosen option, runs its handler and,
 * unless Yes is told to stay, goes through HideAndDestroy to Destroy, which passes the option to
 * Destroyed.
 */
#include "tools/dialogs/MessageBoxTool.h"

#include "config/texts/DialogStrings.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/widgets/UIDeckContentTextWidget.h"
#include "ui/widgets/UITextWidget.h"

namespace orvanta {

// The arguments are taken by value because the caller does not wait: the coroutine's own copies
// outlive the call.
static Task<> Fill(Handle<UIFormMessageBox> box, Ref<TextWidgetData> text, CancellationToken token) {
    const Handle<UIDeckContentTextWidget> content =
        co_await box->GetInvariantContentWidget<UIDeckContentTextWidget>(/*aboveButtons=*/true, token);
    // The wait may outlast the box or its token, so both are checked again before the text is set.
    if (content && !token.IsCancelled()) content->Refresh(text);
}

void SetScrollingMessage(UIFormMessageBox& form, std::string_view title, std::string text, TextAnchor alignment,
                         CancellationToken token) {
    // The message itself stays empty, since the text goes into the content widget above the
    // buttons.
    form.SetMessage(ButtonsSetup::YesClose, title, "", {}, {}, UIFormMessageBox::WindowMode::OnlyInvariantContent);
    const auto content = New<TextWidgetData>(std::move(text));
    content->AlignmentMode = alignment;
    content->SkipFramesCount = 2;
    Fill(&form, content, std::move(token)).Forget();
}

static void Ask(ToolBase& tool, std::string title, std::string text, Callback<void(UIFormMessageBox&)> setButtons,
                Callback<void()> yes) {
    // Everything is captured by copy, because the form asks for it after this function has
    // returned.
    const auto setUp = [=](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, title, text);
        // SetMessage chooses the buttons, so they are renamed or marked only after it.
        setButtons(form);
    };
    tool.AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = [yes](const UIEventArgs&) { yes(); }}).Forget();
}

void AskYesOrNo(ToolBase& tool, std::string title, std::string text, Callback<void()> yes, std::string yesText) {
    using Texts = GlobalConstants::DialogStrings;
    const auto nameButtons = [=](UIFormMessageBox& form) {
        form.SetupButtonsTexts(yesText.empty() ? Texts::Yes.Text() : yesText, Texts::No);
    };
    Ask(tool, std::move(title), std::move(text), nameButtons, std::move(yes));
}

void AskBeforeLoss(ToolBase& tool, std::string title, std::string text, Callback<void()> yes) {
    Ask(
        tool, std::move(title), std::move(text), [](UIFormMessageBox& form) { form.MarkYesAsDestructive(); },
        std::move(yes));
}

MessageBoxTool::MessageBoxTool(MapView* view, MessageBoxOptions options)
    : ToolBase(view, true)
    , _options(std::move(options)) {
    _supportOwnBackHandler = true;
}

MessageBoxTool::~MessageBoxTool() = default;

Task<> MessageBoxTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(std::move(token));
    // A tool that was ended during the wait has no form either, and that is no error.
    if (!co_await SetupUIFormAsync<UIFormMessageBox>() && !IsDestroying())
        zoLog::Error(this, "The message box has no form");
}

void MessageBoxTool::AddAllForms() {
    AddForm(ClassInfo::Of<UIFormMessageBox>().Name());
}

void MessageBoxTool::AddForm(std::string_view name) {
    if (name != ClassInfo::Of<UIFormMessageBox>().Name()) return;
    const Ref<UIFormProxy> proxy = CreateFormProxy<UIFormMessageBox>();
    // The set-up is handed over before the proxy shows the form.
    SetupUIForm<UIFormMessageBox>([this](UIFormMessageBox& form) { SetupFormMessageBox(form); });
    if (_options.Modal)
        proxy->ShowModal();
    else
        proxy->Show(_options.CanvasName);
}

void MessageBoxTool::SetupFormMessageBox(UIFormMessageBox& form) {
    Subscribe(form.YesClickEvent, UIAction<>::Handler(this, &MessageBoxTool::YesClicked), true);
    Subscribe(form.NoClickEvent, UIAction<>::Handler(this, &MessageBoxTool::NoClicked), true);
    Subscribe(form.CloseClickEvent, UIAction<>::Handler(this, &MessageBoxTool::CloseClicked), true);
    Subscribe(form.MessageTextTimeBecameInThePastEvent, UIAction<>::Handler(this, &MessageBoxTool::TimeBecameInThePast),
              true);
    // The form is filled now, so that nobody sees an empty one.
    std::exchange(_options.SetUp, {})(form);
}

UIFormProxy* MessageBoxTool::GetFormMessageBoxProxy() const {
    return GetFormProxy<UIFormMessageBox>();
}

UIFormMessageBox* MessageBoxTool::GetForm() const {
    return ToolBase::GetForm<UIFormMessageBox>();
}

// ---- The buttons. Their callbacks may end this tool.

void MessageBoxTool::YesClicked(const UIEventArgs& args) {
    if (_isHiding) return;
    // Recorded before the handler runs: if that ends the tool, Destroy already reports the right
    // option.
    _chosenOption = ChosenOption::Yes;
    // The handler is copied because Destroy forgets it.
    const MessageBoxOptions::Handler yes = _options.Yes;
    // Read before any callback, like the handler. It only swaps the order: the hiding is then
    // started first, but not awaited here.
    const bool isLast = _options.YesCallbackAfterToolDestroyed;
    if (!isLast) yes(args);
    if (_options.DestroyOnYes) HideAndDestroy().Forget();
    if (isLast) yes(args);
}

void MessageBoxTool::NoClicked(const UIEventArgs& args) {
    if (_isHiding) return;
    _chosenOption = ChosenOption::No;
    _options.No(args);
    // If the handler has already ended the tool, HideAndDestroy returns at once.
    HideAndDestroy().Forget();
}

void MessageBoxTool::CloseClicked(const UIEventArgs& args) {
    if (_isHiding) return;
    _chosenOption = ChosenOption::Close;
    _options.Close(args);
    HideAndDestroy().Forget();
}

void MessageBoxTool::BackHandler() {
    UIFormMessageBox* form = GetForm();
    // The form may deal with the step back itself. Otherwise the tool ends without hiding, and
    // Destroyed hears None if no button was chosen before.
    if (!form || !form->Dismiss()) Destroy(false);
}

void MessageBoxTool::TimeBecameInThePast(const UIEventArgs&) {
    _options.MessageTextTimeBecameInThePast(UIEventArgs(this));
}

Task<> MessageBoxTool::HideAndDestroy() {
    // The reference keeps the proxy alive during the wait below.
    const Ref<UIFormProxy> proxy(GetFormMessageBoxProxy());
    if (IsDestroying() || !proxy) co_return;
    _isHiding = true; // A second tap on the box that leaves must not pay again.
    co_await proxy->Hide(ToolCancellationToken());
    // Does nothing if the tool was ended while the form was hiding.
    Destroy(false);
}

void MessageBoxTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    // Destroyed is kept, since it is still to be called below.
    _options.Yes = _options.No = _options.Close = {};
    ToolBase::Destroy(stopAllJobs);
    // The program ends here.
    if (!IsDestroying()) return;
    // Taken out before the call, so that it runs once. After a click on No it gets
    // ChosenOption::No, which is 2.
    std::exchange(_options.Destroyed, {})(UIEventArgsWithObj(this, Value(_chosenOption)));
    _chosenOption = ChosenOption::None;
}

} // namespace orvanta
