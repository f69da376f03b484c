/*
 * Shows one message in a row that the list uses again for others. Refresh stores the type, then
 * sets the button, the texts and one kind of picture: a friend's photo, a squad's badge or an
 * image. Photos and images may arrive late, so each checks that it is still wanted before it is
 * shown. Hide plays the leaving animation and keeps a callback, which the animation's event or the
 * disabling of the row sets off.
 */
#include "ui/inbox/UIInboxItemWidget.h"

#include "assets/remote/TextureDownloadHelper.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/inbox/InboxHelper.h"
#include "localisation/L10N.h"
#include "platform/friends/FriendPictureLoader.h"
#include "sync/records/InboxMessage.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using enum InboxMessageType;

static const Registered<UIInboxItemWidget> registered;

UIInboxItemWidget::~UIInboxItemWidget() = default;

void UIInboxItemWidget::OnDisable() {
    // A row taken away in the middle of its animation gets no event any more, so the waiting
    // callback runs here.
    HideAnimationComplete();
    UIScrollItem::OnDisable();
}

void UIInboxItemWidget::SetTitle(std::string title) {
    _title = std::move(title);
    ShowText(TitleTextSprite, _title, !_title.empty());
}

void UIInboxItemWidget::SetMessage(std::string message) {
    _message = std::move(message);
    ShowText(MessageTextSprite, _message, !_message.empty());
}

void UIInboxItemWidget::SetSelected(bool selected) {
    _selected = selected;
    SetShown(SelectedBackground, selected);
}

void UIInboxItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<InboxMessage> message = As<InboxMessage>(data);
    // Data of another kind leaves the row as it is.
    if (!message) return;
    // Stored first, since ShowPicture chooses by it.
    _type = message->type;
    ShowButton(*message);
    ShowTexts(*message);
    ShowPicture(*message);
}

void UIInboxItemWidget::ShowButton(const InboxMessage& message) {
    SetShown(InboxButton, message.show_button);
    if (!message.show_button) return;
    InboxButton->SetText(L10N::GetLocalizedOrInputValue(message.button_text));
    const bool isBlue = message.button_color == ColorsValues::Blue, isRed = message.button_color == ColorsValues::Red;
    // Any colour other than blue and red gives the green style.
    InboxButton->SetStyle(isBlue ? BlueButtonStyle : isRed ? RedButtonStyle : GreenButtonStyle);
}

void UIInboxItemWidget::ShowTexts(const InboxMessage& message) {
    InboxHelper& inbox = *StaticDependenciesHolder::InboxHelper;
    // The texts are for the future and the past. There may be none.
    const std::vector<std::string> times = inbox.GetInfoTimeInPastFutureText(&message);
    if (times.empty())
        MessageTextSprite->SetEmptyTimeFormatStrings();
    else
        MessageTextSprite->SetTimeStrings(times[0], times[1]);
    MessageTextSprite->TimeFormat = inbox.GetInfoTimeFormat(&message);
    SetTitle(inbox.GetTitle(&message));
    SetMessage(inbox.GetInfo(&message));
    // Comes after the setters, whose stored texts it reads. With both texts the title sits low and
    // the message high, so they meet in the middle; a text that is alone is centred in height.
    TitleTextSprite->SetAlignment(_message.empty() ? TextAnchor::MiddleLeft : TextAnchor::LowerLeft);
    MessageTextSprite->SetAlignment(_title.empty() ? TextAnchor::MiddleLeft : TextAnchor::UpperLeft);
}

// ---- Its picture: a friend's, a squad's badge, or an image

void UIInboxItemWidget::ShowPicture(const InboxMessage& message) {
    // An invitation with a sender's name shows the photo, one without it the badge. A default
    // message shows the badge only if it has one, otherwise the image.
    const bool hasFriend = _type == InviteToSquadMessage && !message.sender_name.empty();
    const bool hasBadge = _type == MessageFromSquad || (_type == InviteToSquadMessage && !hasFriend) ||
                          (_type == DefaultMessage && message.squad_badge);
    SetShown(FriendsPhotoGroup, hasFriend);
    SetShown(ImageGroup, (_type == DefaultMessage || _type == ShopInventory) && !message.squad_badge);
    SetShown(BadgeGroup, hasBadge);
    if (hasFriend) {
        // Hidden until the loader answers, so the photo of the message before is not seen
        // meanwhile.
        SetShown(FriendsPhoto, false);
        FriendPictureLoader::SetupFriendsPhoto(message.sender_name, FriendsPhoto.Get(),
                                               [self = Handle(this), shown = Ref(&message)](bool found) {
                                                   // The captured Ref keeps the message alive, so its
                                                   // address cannot be taken by another one and the
                                                   // comparison holds.
                                                   if (!self || self->ScrollItemData != shown)
                                                       return; // It shows another message by now.
                                                   if (!found) self->FriendsPhoto->SetTexture(self->DefaultIcon);
                                                   SetShown(self->FriendsPhoto, true);
                                               });
    } else if (hasBadge) {
        const Ref<Badge> badge = StaticDependenciesHolder::InboxHelper->GetBadge(&message);
        BadgeWidgetHelper::SetupBadge(badge, ConfigConstants::badge_inbox_scale, *badgeWidget);
        SetShown(badgeWidget, true);
    } else {
        SetupImage(message);
    }
}

void UIInboxItemWidget::SetupImage(const InboxMessage& message) {
    // Otherwise a slow picture of the message before could still appear over this one.
    _download.Cancel();
    SetShown(TexureImage, false);
    SetShown(AtlasImage, false);
    if (!message.image_id.empty() && InboxHelper::ShouldLoadTexture2DImage(&message))
        return DownloadImage(message.image_id, _download.Restart({DestroyToken()})).Forget();
    if (message.image_preserve_aspect) AtlasImage->SetPreserveAspect(true);
    // The sprite is set only if an atlas has it; if either step fails, the default icon is shown
    // below.
    const bool found = FormUtility::HasSpriteInAtlases(message.image_id) &&
                       FormUtility::SetImageFromAtlas(AtlasImage.Get(), message.image_id);
    SetShown(AtlasImage, found);
    if (found) return;
    TexureImage->SetTexture(DefaultIcon);
    SetShown(TexureImage, true);
}

// An address in the web, or a resource of the game: both are loaded once for all rows.
Task<> UIInboxItemWidget::DownloadImage(std::string address, CancellationToken token) {
    // The address is taken by value because the coroutine outlives the call, and a reference into
    // the message might not.
    const Rect room = TexureImage->Rectangle().LocalRect();
    const Handle<Texture> picture = co_await StaticDependenciesHolder::TextureDownloadHelper->LoadTexture2D(
        address, {room.width, room.height}, token);
    // While the picture was loading, the row may have got another message or been destroyed.
    if (token.IsCancelled() || !TexureImage) co_return;
    if (!picture)
        co_return zoLog::Warn("UIInboxItemWidget::DownloadImage", "Failed to load texture for inbox item " + address);
    TexureImage->SetTexture(picture);
    SetShown(TexureImage, true);
}

// ---- A message that is dealt with

void UIInboxItemWidget::Hide(Callback<void()> complete) {
    _hidden = std::move(complete);
    // Without a working animator no event would come, so the callback runs at once.
    if (!HideController || !HideController->IsActiveAndEnabled()) return HideAnimationComplete();
    HideController->SetSpeed(HideAnimatorSpeed);
    HideController->SetTrigger("Hide");
}

void UIInboxItemWidget::HideAnimationComplete() {
    // Emptied before it is called, so the event followed by OnDisable runs it only once, and a
    // callback may call Hide again.
    std::exchange(_hidden, {})();
}

void UIInboxItemWidget::RestoreWidgetHeight() {
    if (!Layout) return;
    Layout->SetEnabled(true);
    // Undoes the collapse: the width is kept, the height goes back to the layout's minimum.
    rectTransform().SetSizeDelta({rectTransform().SizeDelta().x, Layout->MinHeight()});
}

} // namespace orvanta
