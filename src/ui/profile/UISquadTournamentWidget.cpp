/*
 * Draws the medals of a profile. The strip deals its medals out to a fixed set of slots in order,
 * and each slot's widget draws the medal it gets. The widget sets counters, icon and icon margins
 * anew on each refresh, so nothing of an earlier medal remains in them.
 */
#include "ui/profile/UISquadTournamentWidget.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/profile/UserProfileHelper.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UISquadTournamentMedalWidget> medalWidget;
static const Registered<UISquadTournamentWidget> strip;

void UISquadTournamentMedalWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<ProfileMedal> medal = Data();
    if (!medal) return;
    ShowText(CenterIconCounter, medal->CenterIconCounter);
    ShowText(LowerIconCounter, medal->LowerIconCounter);
    ShowText(BottomCounter, medal->BottomCounter);
    constexpr std::string_view times = "<size=85%><color=#00B6F3>X</color></size>{0}";
    // A count of "3" gives a smaller, coloured X followed by 3; without a count the X is left out
    // too.
    ShowText(XCount, medal->XCount.empty() ? "" : Format(times, medal->XCount));
    SetShown(Icon, FormUtility::SetImageFromAtlas(Icon.Get(), medal->IconId));
    // The margins are left, top, right and bottom.
    const Vector4 margins = UserProfileHelper::GetMedalIconOffset(medal->IconId);
    RectTransform& place = Icon->Rectangle();
    // The minimum corner takes left and bottom, the maximum takes right and top negated, since it
    // moves inwards. Margins of 4, 6, 8 and 10 give (4, 10) and (-8, -6).
    place.SetOffsetMin({margins.x, margins.w});
    place.SetOffsetMax({-margins.z, -margins.y});
    if (!TournamentSupported) return;
    const bool isOfTournament = medal->RewardType == UserProfileRewardType::TournamentScore;
    LowerIconCounter->SetZoFontStyle(isOfTournament ? TournamentCounterStyle : DefaultCounterStyle);
}

void UISquadTournamentWidget::Setup(const std::vector<Ref<ProfileMedal>>& medals) {
    if (Background) Background->SetEnabled(!medals.empty());
    // Runs over the slots, not the medals. With 3 slots, 5 medals show the first 3; with 5 slots,
    // 2 medals hide the last 3.
    for (size_t slot = 0; slot < Items.size(); ++slot) {
        SetShown(Items[slot], slot < medals.size());
        if (slot < medals.size()) Items[slot]->RefreshBase(medals[slot]);
    }
    if (medals.empty())
        DisableLogicalGroup("AchievementsGroup");
    else
        EnableLogicalGroup("AchievementsGroup");
}

} // namespace orvanta
