#include "ui/squadevents/UIFormSquadEventRewardInfo.h"

#include "config/texts/FormSquadControlConstants.h"
#include "engine/scene/Fields.h"
#include "ui/forms/Shown.h"
#include "ui/squadevents/UITrophyFundInfoWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormSquadEventRewardInfo> form;

UIFormSquadEventRewardInfo::~UIFormSquadEventRewardInfo() = default;

void UIFormSquadEventRewardInfo::OnEnable() {
    UIForm::OnEnable();
    ShowText(Title, GlobalConstants::FormSquadControlConstants::SquadEventPointsRewardFormTitle.Text());
}

} // namespace orvanta
