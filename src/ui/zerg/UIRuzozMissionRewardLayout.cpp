/*
 * Fills the row of rewards after a mission, or tells why it is empty. The layout hands one record
 * to each of its widgets and hides those left over, and each widget gets its name and icon from
 * RuzozHelper.
 */
#include "ui/zerg/UIRuzozMissionRewardLayout.h"

#include "config/texts/FormBattleResultConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "features/zerg/RuzozHelper.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormBattleResultConstants;

static const Registered<UIRuzozMissionRewardWidget> widget;
static const Registered<UIRuzozMissionRewardLayout> layout;
static const Registered<MissionRewardsView> view;

UIRuzozMissionRewardWidget::~UIRuzozMissionRewardWidget() = default;
UIRuzozMissionRewardLayout::~UIRuzozMissionRewardLayout() = default;

void UIRuzozMissionRewardWidget::Refresh(const MissionRewardData& data) {
    // Stored first, since the lines below and later Data() read it.
    _data = data.MissionType;
    name->SetText(RuzozHelper::GetMissionRewardName(_data));
    // The helper sets the icon and its result decides whether the icon is shown, so a reward for
    // which it gives false has its name alone.
    SetShown(icon, RuzozHelper::SetMissionRewardIcon(icon.Get(), _data));
}

void UIRuzozMissionRewardLayout::OnEnable() {
    gotNothingTitle->SetText(Texts::GotNothing);
}

void UIRuzozMissionRewardLayout::Refresh(const std::vector<MissionRewardData>& data, bool victory) {
    SetShown(gotNothingGroup, data.empty());
    // Set even when there are finds; it is then out of sight if it lies in the hidden group.
    gotNothingLabel->SetText(victory ? Texts::RuzozGotNothingThisMissionReason : Texts::RuzozGotNothingReason);
    // The number of widgets is fixed by the scene. With three widgets, one find hides the second
    // and third, and five finds show the first three.
    for (size_t i = 0; i < widgets.size(); ++i) {
        SetShown(widgets[i], i < data.size());
        if (i < data.size()) widgets[i]->Refresh(data[i]);
    }
}

} // namespace orvanta
