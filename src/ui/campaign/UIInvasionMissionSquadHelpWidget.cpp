/*
 * Shows one squad member as a row of a scroll list and, when its button is pressed, sends the name
 * and uid of the member bound last through the static ClickEvent, which all rows share.
 */
#include "ui/campaign/UIInvasionMissionSquadHelpWidget.h"

#include "core/collections/IScrollItemData.h"
#include "engine/scene/Fields.h"
#include "localisation/TextHelper.h"
#include "sync/records/SquadMember.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIInvasionMissionSquadHelpWidget> registered;

UIInvasionMissionSquadHelpWidget::UIInvasionMissionSquadHelpWidget() = default;
UIInvasionMissionSquadHelpWidget::~UIInvasionMissionSquadHelpWidget() = default;

void UIInvasionMissionSquadHelpWidget::OnEnable() {
    _joinButton->OnClick.Add(this, &UIInvasionMissionSquadHelpWidget::OnJoinClick);
}

void UIInvasionMissionSquadHelpWidget::OnDisable() {
    if (_joinButton) _joinButton->OnClick.Remove(this, &UIInvasionMissionSquadHelpWidget::OnJoinClick);
}

void UIInvasionMissionSquadHelpWidget::Refresh(const Ref<IScrollItemData>& item) {
    UIScrollItem::Refresh(item);
    // An item of another type leaves _data null: the texts are then not touched, and OnJoinClick
    // sends nothing.
    _data = As<SquadMember>(item);
    if (!_data) return;
    _nameText->SetText(_data->GetDisplayName());
    _levelText->SetText(TextHelper::ToDigitNumber(_data->level));
}

void UIInvasionMissionSquadHelpWidget::OnJoinClick() {
    if (_data)
        InvokeUIAction(ClickEvent, New<UIEventArgsWithObjects>(this, std::vector<Value>{_data->name, _data->uid}));
}

} // namespace orvanta
