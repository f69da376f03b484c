/*
 * Fills the rows of the friends list, two friends to a row. The row's widget hands each half of a
 * pair to a UIFriend, which writes the texts and the badge at once and the picture when it is
 * there. A picture not yet held is asked for by name and arrives in ShowPicture.
 */
#include "ui/friends/UIFriend.h"

#include "config/ConfigConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TextHelper.h"
#include "platform/friends/FriendPictureLoader.h"
#include "ui/forms/Shown.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFriend> registered;
static const Registered<UIFriendItemWidget> registeredRow;

UIFriend::~UIFriend() = default;

void UIFriend::Refresh(const Ref<orvanta::Friend>& shown) {
    // Nobody in this place: the whole cell is hidden and its old contents stay untouched.
    SetShown(root, bool(shown));
    if (!shown) return;
    Friend = shown;
    const bool hasSquad = shown->SquadId != 0;
    SetShown(badgeWithPlayerGroup, hasSquad);
    // The name has two places, and the one beside the badge appears with its group. This one is
    // for friends without a squad.
    ShowText(playerName, shown->Name, !hasSquad);
    playerNameWithBadge->SetText(shown->Name);
    BadgeWidgetHelper::SetupBadge(shown->SquadBadge, ConfigConstants::badge_scroll_scale, *badge);
    squadName->SetText(shown->SquadName);
    levelCounter->SetText(TextHelper::ToDigitNumber(shown->Level));
    fameCounter->SetText(TextHelper::ToDigitNumber(shown->Fame));
    squadLvl->SetText(TextHelper::ToDigitNumber(shown->SquadLvl));
    UpdateFriendPic(/*force=*/false);
}

void UIFriend::UpdateFriendPic(bool force) {
    // A picture already held is reused, unless a fresh one is forced.
    if (Friend->PicTexture && !force) return photo->SetTexture(Friend->PicTexture);
    // The picture is requested in the size of its place, cut to whole units: 96.8 becomes 96.
    const Rect place = photo->Rectangle().LocalRect();
    FriendPictureLoader::UpdateFriendPic(Friend->Name, int32_t(place.width), int32_t(place.height),
                                         {this, &UIFriend::ShowPicture});
}

// Meanwhile the row may show another friend.
void UIFriend::ShowPicture(Handle<Texture> picture, const std::string& name) {
    if (!photo || name != Friend->Name) return;
    if (picture || defaultImage) photo->SetTexture(picture ? picture : defaultImage);
}

void UIFriendItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<PairOfFriends> pair = As<PairOfFriends>(data);
    // Data of another kind leaves both halves as they are.
    if (!pair) return;
    friend1->Refresh(pair->Friend1);
    friend2->Refresh(pair->Friend2);
}

} // namespace orvanta
