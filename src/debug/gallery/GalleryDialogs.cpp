/*
 * Puts example errors, questions, messages and notices into the dialog forms for the gallery. The
 * static GallerySample objects at the end register one function for each form, and the gallery
 * runs it once the form has been attached and activated. Both popup forms are fed from the same
 * made-up record. Some forms receive texts already looked up through L10N, others receive records
 * that still hold the keys.
 */
#include "config/texts/DialogStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "debug/gallery/Gallery.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "sync/records/InboxMessage.h"
#include "sync/records/PopupParameters.h"
#include "ui/dialogs/UIFormBlurScreen.h"
#include "ui/dialogs/UIFormHouston.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/dialogs/UIFormMessages.h"
#include "ui/dialogs/UIFormPopup.h"
#include "ui/dialogs/UIFormPopupWarning.h"
#include "ui/inbox/UINewItemNotification.h"

namespace orvanta {

using GlobalConstants::DialogStrings;

// Serves both UIFormPopup and UIFormPopupWarning, so it carries a button and a warning parameter
// at once. Each call builds a new record, so nothing one form does to it reaches the other.
static Ref<PopupParameters> SamplePopup() {
    auto popup = New<PopupParameters>();
    popup->error = true;
    // Title, description and button text stay keys here, while Ask looks its texts up first.
    popup->title = "network_error_title";
    popup->description = "network_error_message";
    popup->buttons = {New<PopupButton>()};
    popup->buttons.front()->text = "restart";
    popup->warning_param = New<PopupWarningParam>();
    popup->warning_param->total_time = 3600;
    popup->warning_param->current_time = 1500;
    return popup;
}

static void Ask(UIFormMessageBox& box) {
    const std::string title = L10N::GetLocalizedL10NInfo("fprr_form_title");
    const std::string message = L10N::GetLocalizedL10NInfo("fprr_message");
    // The message and the set of buttons come first, since the cost below belongs to the yes
    // button that this set includes.
    box.SetMessage(ButtonsSetup::YesNoClose, title, message, {}, {}, UIFormMessageBox::WindowMode::Normal,
                   ResourceType::minerals);
    box.SetupYesButtonCost("250", ResourceType::minerals, true, TextAnchor::MiddleCenter, false);
    box.SetupSmoothCounters(DialogStrings::Next, false,
                            {New<CostValueType>(1250, ResourceType::minerals, 40),
                             New<CostValueType>(700, ResourceType::uranium),
                             New<CostValueType>(12, ResourceType::spice)});
}

// Turns on everything the form can show side by side, both spinners and the lost connection icon
// included, so that overlaps are seen. The game need not ever have them all on together.
static void Speak(UIFormMessages& messages) {
    for (const char* key : {"fprr_form_title", "network_error_message"})
        messages.AddMessage(L10N::GetLocalizedL10NInfo(key), MessageDetailsType::Normal);
    messages.AddMessage(L10N::GetLocalizedL10NInfo("network_error_title"), MessageDetailsType::Critical);
    messages.ShowSpinner();
    messages.SetActiveConnectionLostIcon(true);
    messages.ShowDownloadSpinner();
    messages.UpdateDownloadsCounter({100, 42});
}

static void Announce(UINewItemNotification& banner) {
    auto message = New<InboxMessage>();
    message->type = InboxMessageType::MessageFromSquad;
    message->squad_badge = Badge::GetDefaultBage();
    message->title = "fprr_form_title";
    message->text = "network_error_message";
    // The message is filled in before the view model is made from it, so the view model can read
    // it at once.
    banner.Refresh(New<NewInboxItemNotificationViewModel>(message));
}

static void Cover(UIFormBlurScreen& cover) {
    cover.SetText(GlobalConstants::LoadingTextStrings::ReturningHome);
    cover.ShowButton();
}

static const GallerySample<UIFormMessageBox> box(Ask);
static const GallerySample<UIFormMessages> messages(Speak);
// The temporary Ref holds the record until InitializePopup has returned, so the reference passed
// in is valid for the whole call.
static const GallerySample<UIFormPopup> popup([](UIFormPopup& form) { form.InitializePopup(*SamplePopup()); });
static const GallerySample<UIFormPopupWarning> warning([](auto& form) { form.InitializePopup(*SamplePopup()); });
static const GallerySample<UIFormHouston> report([](UIFormHouston& form) { form.InitDefaultError(); });
static const GallerySample<UINewItemNotification> banner(Announce);
static const GallerySample<UIFormBlurScreen> cover(Cover);

} // namespace orvanta
