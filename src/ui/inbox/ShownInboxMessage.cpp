/*
 * Turns a message into values that views are bound to. The texts come straight from InboxHelper;
 * for the picture, its icon type first selects the active group, then the one property that
 * belongs to this type is filled. Pictures that must be loaded pass the completion on to their
 * view, while badges and atlas images complete here.
 */
#include "ui/inbox/ShownInboxMessage.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "features/inbox/InboxHelper.h"
#include "sync/records/InboxMessage.h"
#include "ui/mvvm/views/ImageViews.h"

namespace orvanta {

ShownInboxMessage::~ShownInboxMessage() = default;

void ShownInboxMessage::ShowTexts(const InboxMessage& message) {
    InboxHelper& inbox = *StaticDependenciesHolder::InboxHelper;
    // Set before Message, so that the times are in place when the text that may hold them changes.
    MessageTimeInPastFutureStrings.SetValue(inbox.GetInfoTimeInPastFutureText(&message));
    Title.SetValue(inbox.GetTitle(&message));
    Message.SetValue(inbox.GetInfo(&message));
}

static void ShowPicture(Property<Ref<MvvmParam<std::string, bool>>>& property, const std::string& name,
                        const Callback<void()>& completed) {
    if (property.Value() && property.Value()->Value == name) return;
    // Whether the picture was found is ignored: the completion runs either way.
    property.SetValue(New<MvvmParam<std::string, bool>>(name, [completed](bool) { completed(); }));
}

void ShownInboxMessage::ShowIcon(const InboxMessage& message, int32_t badgeScale, const Callback<void()>& completed) {
    using enum InboxHelper::InboxIconType;
    InboxHelper& inbox = *StaticDependenciesHolder::InboxHelper;
    const InboxHelper::InboxIconType kind = inbox.GetIconSetupType(&message);
    // The message is a letter, for which nothing has to come.
    if (kind == Texture2dImage && message.image_id.empty()) {
        ActiveLogicalGroupId.SetValue(std::string(NameOf(None)));
        return completed();
    }
    // The group id is the enumerator's own name, so renaming one changes what the views are given.
    ActiveLogicalGroupId.SetValue(std::string(NameOf(kind)));
    if (kind == FriendsPhoto) return ShowPicture(FriendName, message.sender_name, completed);
    if (kind == Texture2dImage) return ShowPicture(Texture2dUrl, message.image_id, completed);
    if (kind == SquadBadge) {
        const Ref<orvanta::Badge> badge = inbox.GetBadge(&message);
        // The same badge is not set anew, which spares its view a rebuild.
        if (Badge.Value() && Badge.Value()->Value1 == badge) return;
        Badge.SetValue(New<Mvvm2Param<Ref<orvanta::Badge>, int32_t>>(badge, badgeScale));
        completed();
    } else if (kind == ImageFromAtlas) {
        const InboxHelper::AtlasImage image = inbox.GetImageFromAtlas(&message);
        const auto icon = New<ImageFromAtlasParams>();
        icon->IconId = image.IconId;
        icon->SetNativeSize = image.SetNativeSize;
        AtlasIconId.SetValue(icon);
        // Nothing is awaited for an atlas image, so it completes as soon as it is set.
        completed();
    }
}

} // namespace orvanta
