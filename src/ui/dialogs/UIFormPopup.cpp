/*
 * Turns a PopupParameters into a title, a text, a button and a cross, and turns the player's
 * answer back into UIEventArgs. InitializePopup wipes what the last popup left and stores the
 * values of the first button in the fields from which Choice later builds the arguments. A click,
 * the cross and the timeout set by auto_handler_in all tell _onActionQuery first and a public
 * event, if one belongs to them, after it. The timeout job lives in _autoHandlerJob and is killed
 * when the form is disabled.
 */
#include "ui/dialogs/UIFormPopup.h"

#include "app/root/AppGlobalState.h"
#include "config/Icons.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "model/world/CrystalCost.h"
#include "platform/social/UwpHelper.h"
#include "sync/records/PopupParameters.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/PopupChoice.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormPopup> registered;

UIFormPopup::UIFormPopup() = default;
UIFormPopup::~UIFormPopup() = default;

static bool IsAtHome() {
    return StaticDependenciesHolder::AppGlobalState->AppState == AppState::Builder;
}

void UIFormPopup::OnEnable() {
    UIForm::OnEnable();
    // IsAtHome() already holds here, so the answer of IgnoreBackButton() hangs on the action
    // alone: an empty BottomButtonAction locks the button, a filled one passes false. The action
    // is read as it stands at this moment.
    if (PlatformHelper::IsWsaPlatformOrEditor() && IsAtHome())
        _uwpHelper->LockArmDevicesBackButton(!IgnoreBackButton());
}

void UIFormPopup::OnDisable() {
    UIForm::OnDisable();
    // The field is emptied before the kill, so whatever the kill sets off finds no job here any
    // more.
    JobHelper::kill_job(std::exchange(_autoHandlerJob, nullptr));
}

// ---- What it shows

void UIFormPopup::InitializePopup(const PopupParameters& param, UIAction<> onActionQuery) {
    // Must come first: it clears the query, the URL flag and the button's fields, all of which are
    // filled below.
    Reset();
    _onActionQuery = std::move(onActionQuery);
    _app_open_url = param.app_open_url;
    SetTitleVisibility(true);
    // Texts marked as localized are shown as they came; otherwise the getter supplies the text.
    // The message and the button's label follow the same rule.
    SetTitleText(param.localized ? param.title : param.GetTitle());
    SetError(param.error);
    UpdateMessageText(param);
    SetupButton(param);
    SetCloseButtonVisibility(!param.no_close);
    if (param.auto_handler_in > 0) {
        // A second call while a timeout still waits replaces it, so two timeouts do not press the
        // button one after the other.
        JobHelper::kill_job(_autoHandlerJob);
        _autoHandlerJob = Job::make(PressLater(this, param.auto_handler_in));
    }
    if (param.description_alignment && MessageTextSprite) MessageTextSprite->SetAlignment(*param.description_alignment);
}

void UIFormPopup::Reset() {
    _onActionQuery = {};
    _applyCallback = {};
    BottomButtonAction = BottomButtonUrl = MetaType = "";
    BottomButtonDisableBlurscreen = false;
    SetError(false);
    _app_open_url = false;
    // The counter is optional. Whatever has to be cleared without it must stand above this return.
    if (!CostCounter) return;
    CostCounter->ResetAll();
    CostCounter->Hide();
}

void UIFormPopup::UpdateMessageText(const PopupParameters& param) {
    SetMessageText(param.localized ? param.description : param.GetDescription());
}

void UIFormPopup::SetupButton(const PopupParameters& param) {
    SetBottomButtonVisibility(!param.buttons.empty());
    // Hidden before the return below, so a popup without buttons does not keep the picture of the
    // one before.
    SetShown(Subject, false);
    if (param.buttons.empty()) return;
    // Further buttons in the list are ignored, as the form has room for one.
    const PopupButton& button = *param.buttons.front();
    // The picture appears only if an icon was found for the button's resource type.
    SetShown(Subject, FormUtility::SetupImageToResourceIcon(button.icon_resource_type, Subject.Get(),
                                                            GlobalConstants::UIResourcesIconsBig));
    BottomButtonAction = button.action;
    MetaType = button.meta_type;
    BottomButtonUrl = button.url;
    BottomButtonDisableBlurscreen = button.disable_blurscreen;
    _applyCallback = button.clickCallback;
    const std::string text = param.localized ? button.text : button.GetButtonText();
    // A button shows either its text or the counter. For a content type other than Text the label
    // is blanked, and ShowPrice hands the text to the counter where it is needed.
    SetBottomButtonText(button.content_type == ContentType::Text ? text : "");
    if (button.content_type != ContentType::Text && CostCounter) ShowPrice(button, text);
}

// Picks the icon and the content separately. A resource type wins over a crystal type; with
// neither, the counter is shown but gets no content here. With ContentType::Cost, a cost_value of
// 50 and a resource set, the counter gets a cost of 50 in that resource; with another content type
// it gets the text beside the same icon.
void UIFormPopup::ShowPrice(const PopupButton& button, std::string_view text) {
    constexpr bool iconFromRight = true;
    constexpr TextAnchor alignment = TextAnchor::MiddleCenter;
    const bool isCost = button.content_type == ContentType::Cost;
    CostCounter->Show();
    if (button.icon_resource_type != ResourceType::none) {
        if (isCost)
            CostCounter->SetupCost(New<CostValueType>(button.cost_value, button.icon_resource_type), {}, iconFromRight,
                                   alignment);
        else
            CostCounter->SetupTextAndIcon(text, button.icon_resource_type, {}, iconFromRight, alignment);
    } else if (button.icon_crystal_type != CrystalType::none) {
        if (isCost)
            CostCounter->SetupCost(New<CrystalCost>(button.cost_value, button.icon_crystal_type), {}, iconFromRight,
                                   alignment);
        else
            CostCounter->SetupTextAndIcon(text, button.icon_crystal_type, {}, iconFromRight, alignment);
    }
}

// Switches the two title backgrounds and the font style together, so that they agree with what
// Error() reports.
void UIFormPopup::SetError(bool error) {
    _error = error;
    SetShown(TitleError, error);
    SetShown(TitleNormal, !error);
    if (TitleTextSprite) TitleTextSprite->SetZoFontStyle(error ? TitleErrorFontStyle : TitleNormalFontStyle);
}

void UIFormPopup::SetTitleText(std::string_view text) {
    if (TitleTextSprite) TitleTextSprite->SetText(text);
}

void UIFormPopup::SetMessageText(std::string_view text) {
    if (MessageTextSprite) MessageTextSprite->SetText(text);
}

void UIFormPopup::SetBottomButtonText(std::string_view text) {
    if (ButtonBottom) ButtonBottom->SetText(text);
}

void UIFormPopup::SetTitleVisibility(bool visible) {
    SetShown(Title, visible);
}

void UIFormPopup::SetBottomButtonVisibility(bool visible) {
    SetShown(ButtonBottom, visible);
}

void UIFormPopup::SetCloseButtonVisibility(bool visible) {
    SetShown(ButtonClose, visible);
}

// ---- What the player does

bool UIFormPopup::IgnoreBackButton() const {
    return !BottomButtonAction.empty() || !IsAtHome();
}

Ref<UIEventArgs> UIFormPopup::Choice() const {
    const PopupChoice choice{BottomButtonAction, BottomButtonUrl, BottomButtonDisableBlurscreen, _app_open_url,
                             MetaType};
    // ToArgs takes a sender that is not const, hence the cast; this method itself changes nothing.
    return choice.ToArgs(const_cast<UIFormPopup*>(this));
}

void UIFormPopup::RaiseBottomButton() {
    // Built once before anyone is told, so both listeners get the same values even if the first of
    // them fills the popup anew.
    const Ref<UIEventArgs> choice = Choice();
    InvokeUIAction(_onActionQuery, choice);
    InvokeUIAction(OnBottomButtonClickedEvent, choice);
}

void UIFormPopup::BottomButtonClicked() {
    // Keeps the form alive until the end of the method, as a listener may drop the last reference
    // to it.
    const Ref self(this);
    RaiseBottomButton();
    // The callback is taken out of the field before it runs, so a second click does not run it
    // again.
    std::exchange(_applyCallback, {})();
}

void UIFormPopup::CloseClicked() {
    const Ref self(this);
    // The close event carries no action, address or kind, just the flag for opening outside, while
    // the query below still gets the values of the bottom button.
    const PopupChoice nothing{.OpenOutside = _app_open_url};
    InvokeUIAction(_onActionQuery, Choice());
    InvokeUIAction(OnCloseClickedEvent, nothing.ToArgs(this));
}

Routine UIFormPopup::PressLater(Handle<UIFormPopup> self, int32_t seconds) {
    co_yield Step::Seconds(static_cast<float>(seconds), TimeKind::Real);
    if (!self) co_return;
    // Cleared before the listeners run: if one of them disables the form, OnDisable must not kill
    // the job that is running this very code. The timeout raises the button's events but does not
    // run _applyCallback.
    self->_autoHandlerJob = nullptr;
    self->RaiseBottomButton();
}

} // namespace orvanta
