/*
 * Draws one squad as a row in a list. Refresh lets the base class take the item, reads it back as
 * a squad through SquadInfo and rewrites the texts and marks. The badge alone is remembered
 * between refreshes, so that an equal one is not set up again.
 */
#include "ui/squad/UISquadInfoItemWidget.h"

#include "config/ConfigConstants.h"
#include "config/texts/SquadItemWidgetConstants.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadType.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::SquadItemWidgetConstants;

static const Registered<UISquadInfoItemWidget> registered;

UISquadInfoItemWidget::~UISquadInfoItemWidget() = default;

// The class needs its orvanta:: prefix, because inside this widget the plain name finds the
// method. The result is null when the item is not a squad.
orvanta::SquadInfo* UISquadInfoItemWidget::SquadInfo() const {
    return dynamic_cast<orvanta::SquadInfo*>(ScrollItemData.get());
}

void UISquadInfoItemWidget::OnEnable() {
    UIScrollItem::OnEnable();
    if (OptionalButton) OptionalButton->SetText(Texts::OptionalButtonText.Text());
}

void UISquadInfoItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Reads ScrollItemData and not the argument, so the base Refresh has to come first.
    const orvanta::SquadInfo* squad = SquadInfo();
    if (!squad) return;
    ShowText(InfoMessageText, squad->info_message, !squad->info_message.empty());
    // Our own squad is highlighted even when it is not selected.
    SetShown(SelectedBackground, squad->selected || squad->IsOurSquad());
    ShowText(SquadNameText, squad->name);
    ShowText(SquadTypeText, L10N::GetLocalizedEnumTypeValueSquadType(SquadType(squad->type)));
    ShowText(UpTextSpriteRight,
             std::to_string(squad->members_count) + "/" + std::to_string(ConfigConstants::squad_max_members));
    ShowText(DownTextSpriteRight, Texts::MembersText.Text());
    ShowText(SquadLevelCounter, std::to_string(squad->lvl));
    SetShown(SquadLevelCounterBack, ConfigConstants::show_squads_level == 1);
    ShowText(CounterFameSprite, TextHelper::ToDigitNumber(squad->total_fame));
    // A squad without a badge never counts as drawn, so it goes on to SetupBadge.
    const bool isDrawn = squad->badge && squad->badge->Equals(_previousLeftSquadBadge.get());
    if (isDrawn || !SquadIcon) return;
    BadgeWidgetHelper::SetupBadge(squad->badge, ConfigConstants::badge_scroll_scale, *SquadIcon);
    // Remembered only after drawing, so the comparison is made with what the icon really shows.
    _previousLeftSquadBadge = squad->badge;
}

} // namespace orvanta
