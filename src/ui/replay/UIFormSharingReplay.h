/*
 * Declares a form that raises one event for each place to share to and sends nothing itself. The
 * click handlers check neither account nor greyness before they raise their event.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class ZO_Btn;

class UIFormSharingReplay : public UIForm { // It offers the places to which a replay can go.
public:
    void OnEnable() override;

    // The events carry no replay, so the subscriber has to know which one is being shared.
    UIAction<> CloseEvent, ShareToSquadEvent, ShareToFacebookEvent, ShareToGoogleEvent, ShareToTwitterEvent,
        ShareToTelegramEvent;
    Handle<ZO_Btn> SquadButton, FacebookButton, GoogleButton, TwitterButton, TelegramButton;
    Handle<Image> DeduvaIcon; // A quest pays for sharing.

    void Init();
    void PlaceButtons();
    // Static, as it reads configuration and quest state but no widget.
    static bool IsFBMessageQuestsActive();
    void SetSquadButtonGray(bool gray);

    void Close() { InvokeUIAction(CloseEvent); }
    void ToSquadClick() { InvokeUIAction(ShareToSquadEvent); }
    void ToFacebookClick() { InvokeUIAction(ShareToFacebookEvent); }
    void ToGoogleClick() { InvokeUIAction(ShareToGoogleEvent); }
    void ToTwitterClick() { InvokeUIAction(ShareToTwitterEvent); }
    void ToTelegramClick() { InvokeUIAction(ShareToTelegramEvent); }

private:
    // The callers don't wait for the task, so the Google button may change after they have
    // returned.
    Task<> RefreshAccounts(CancellationToken token); // Only who is signed in can share there.

    BOOST_DESCRIBE_CLASS(UIFormSharingReplay, (UIForm),
                         (SquadButton, FacebookButton, GoogleButton, TwitterButton, TelegramButton, DeduvaIcon, Close,
                          ToSquadClick, ToFacebookClick, ToGoogleClick, ToTwitterClick, ToTelegramClick),
                         (), ())
};

} // namespace orvanta
