/*
 * Asks for a coupon in a modal input form and sends it to the server as a CheckCouponAction.
 * AddAllForms opens the form and SetupCouponForm wires its buttons; OK leads through OkHandler to
 * Redeem, which waits for the answer and then either closes the tool or leaves the form open.
 * _awaitsAnswer ties the two together, so that only one request is under way at a time.
 */
#include "tools/shop/TStoreCouponTool.h"

#include "config/Feature.h"
#include "config/texts/FormSettingsConstants.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "sync/commands/PlayerActions.h"
#include "sync/queue/ActionEventListener.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/InputProxy.h"

namespace orvanta {

using Texts = GlobalConstants::FormSettingsConstants;

void TStoreCouponTool::AddAllForms() {
    ShowFormModal<UIFormMessageInputYesNo>([this](UIFormMessageInputYesNo& form) { SetupCouponForm(form); });
}

void TStoreCouponTool::SetupCouponForm(UIFormMessageInputYesNo& form) {
    UIFormMessageInputYesNo::Setup setup;
    setup.TitleText = Texts::TstoreFormCouponTitleText;
    setup.ApplyButtonText = Texts::TstoreOkText;
    setup.MaxMessageSymbolsCount = 20;
    setup.StartInputOnEnabled = true;
    form.SetupForm(setup);
    Subscribe(form.OnApplyCallback, &TStoreCouponTool::OkHandler);
    Subscribe(form.OnCancelCallback, &TStoreCouponTool::CloseHandler);
    // Without the feature the optional button is neither shown nor wired, so anything every player
    // needs must be set up above this line.
    if (!Feature::TStoreClipboardEnabled()) return;
    form.ShowOptionalButton(Texts::TstoreClipboardText, /*grayscale=*/false);
    Subscribe(form.OnOptionalCallback, &TStoreCouponTool::ClipboardHandler);
}

Task<> TStoreCouponTool::OnClipboard() {
    const std::string text = co_await Application::ClipboardText();
    if (text.empty()) co_return;
    // The cut counts units, not bytes: of 60 units the first 50 are kept, while 12 pass whole,
    // since substr stops at the end.
    SetupUIForm<UIFormMessageInputYesNo>(
        [shown = Strings::FromUnits(Strings::Units(text).substr(0, MAX_CLIPBOARD_SIMBOLS))](auto& form) {
            form.input->SetMessage(shown);
        });
}

void TStoreCouponTool::OkHandler(const UIEventArgs& args) {
    std::string coupon;
    UIEventArgsWithObj::GetParamString(args, coupon);
    // A second press while an answer is pending is dropped, not queued.
    if (!_awaitsAnswer) Redeem(std::move(coupon)).Forget();
}

Task<> TStoreCouponTool::Redeem(std::string coupon) { // What is refused stays there to be mended.
    using States = ActionEventListener::ActionStates;
    const auto action = New<CheckCouponAction>(coupon);
    // The listener is taken and the flag raised before RealRun, so both are in place once the
    // action starts.
    const Ref<ActionEventListener> listener = action->GetListener();
    _awaitsAnswer = true;
    action->RealRun();
    const ActionEventListener::State end =
        co_await listener->Wait(States::ReceivedFromServerExecutionSuccess, ToolCancellationToken());
    _awaitsAnswer = false;
    // The tool may have been closed during the wait, and then the form must not be touched.
    if (IsDestroying()) co_return;
    // Only an explicit failure from the server keeps the form open; any other end state closes the
    // tool.
    if (end.ActionState != States::ReceivedFromServerExecutionFailed) co_return Destroy(false);
    GetUIForm<UIFormMessageInputYesNo>(&UIFormMessageInputYesNo::OnInputBoxClicked);
}

} // namespace orvanta
