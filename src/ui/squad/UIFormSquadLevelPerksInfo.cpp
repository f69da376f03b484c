/*
 * Fills a form with a squad's figures and its progress through the levels, and draws the rows of
 * its perk list. OnEnable writes the fixed labels, while everything that depends on the squad
 * waits for UpdateForm. That method hands the perk records to the scroll list, and a row's Refresh
 * casts its record back to SquadLevelPerkData to draw it. The form's bar and the rows' sliders
 * both get their fill from Share.
 */
#include "ui/squad/UIFormSquadLevelPerksInfo.h"

#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/Image.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadType.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadControlConstants;

// Nothing refers to these objects by name; they matter through their construction, which runs
// during static initialisation.
static const Registered<UISquadLevelPerkWidget> registeredRow;
static const Registered<UIFormSquadLevelPerksInfo> registeredForm;

// A whole below 1 gives 0 and so avoids dividing by zero. The casts keep the fraction: 30 of 120
// gives 0.25, where integer division would give 0. The result is not clamped, so 150 of 100 gives
// 1.5.
static float Share(int32_t part, int32_t whole) {
    return whole < 1 ? 0 : static_cast<float>(part) / static_cast<float>(whole);
}

void UISquadLevelPerkWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto* level = dynamic_cast<const SquadLevelPerkData*>(data.get());
    // A record of another type ends the refresh here, with the row's own widgets left as they
    // were.
    if (!level) return;
    SetShown(HeaderGroup, !level->HeaderText.empty());
    ShowText(HeaderText, level->HeaderText);
    ShowText(LevelText,
             FormatOrAsIs(GlobalConstants::FormBuildingUpgradeConstants::CounterLevelText.Text(), level->Level));
    ShowText(AchievementText, level->GetDescription());
    UpdateFinishedIcon(level->Completed);
    // The slider gets its values for a completed level too, although UpdateFinishedIcon has just
    // hidden its group.
    UpdateSlider(level->CurrentExp(), level->NextExp);
}

// The icon and the slider are opposites, and both are set on each call, so a row refilled with
// another level keeps nothing from the last one.
void UISquadLevelPerkWidget::UpdateFinishedIcon(bool finished) {
    SetShown(FinishedIcon, finished);
    ShowText(GotText, GlobalConstants::DialogStrings::GotText.Text(), finished);
    SetShown(SliderGroup, !finished);
}

// With 30 and 120 the bar is filled to 0.25 and the counter reads 30/120. A maximum of 0 leaves
// the bar empty.
void UISquadLevelPerkWidget::UpdateSlider(int32_t currentValue, int32_t maxValue) {
    if (SliderProgress) SliderProgress->SetFillAmount(Share(currentValue, maxValue));
    ShowText(SliderCounter, TextHelper::ToDigitNumber(currentValue) + "/" + TextHelper::ToDigitNumber(maxValue));
}

UIFormSquadLevelPerksInfo::~UIFormSquadLevelPerksInfo() = default;

void UIFormSquadLevelPerksInfo::OnEnable() {
    UIForm::OnEnable();
    ShowText(RequiredFameSpriteLabel, Texts::SquadMinFameLable.Text());
    ShowText(TypeSpriteLabel, Texts::SquadInfoTitlesType.Text());
}

void UIFormSquadLevelPerksInfo::UpdateForm(const Ref<SquadInfo>& data,
                                           const std::vector<Ref<SquadLevelPerkData>>& perksData) {
    // Without a squad nothing is touched, not even the perk list, so the form keeps what it showed
    // before.
    if (!data) return;
    ShowText(FormTitleSprite, data->name);
    ShowText(SquadLevel, std::to_string(data->lvl));
    ShowText(MembersSpriteCounter, TextHelper::ToDigitNumber(data->members_count) + "/" +
                                       TextHelper::ToDigitNumber(ConfigConstants::squad_max_members));
    ShowText(FameSpriteCounter, TextHelper::ToDigitNumber(data->total_fame));
    ShowText(RequiredFameSpriteCounter, TextHelper::ToDigitNumber(data->min_fame));
    ShowText(TypeSpriteCounter, L10N::GetLocalizedEnumTypeValueSquadType(SquadType(data->type)));
    if (Badge) BadgeWidgetHelper::SetupBadge(data->badge, ConfigConstants::badge_scroll_scale, *Badge);
    const auto [exp, needed] = SquadLevelsHelper::GetSquadExpCountForNextLevel(*data);
    ShowText(SquadExpLabel, L10N::GetLocalizedL10NInfo("ftfc_squad_exp_label"));
    ShowText(SquadExpValue, std::to_string(exp) + "/" + std::to_string(needed));
    // With exp 50 and needed 200 the fill is 0.25. When needed is not positive the bar is not
    // touched, though the text above still shows both numbers.
    if (ProgressSliderImage && needed > 0) ProgressSliderImage->SetFillAmount(Share(exp, needed));
    // The range constructor turns the typed records into the list's general item type and keeps
    // their order. The list handle is used unchecked, so it must be set.
    SquadLevelPerksScrollList->Refresh(ScrollItems(perksData.begin(), perksData.end()));
    constexpr std::string_view SquadExpCounter = "SquadExpCounter", SquadFameCounter = "SquadFameCounter";
    const bool hasExperience = SquadWarHelper::IsSquadWarV2(); // The older wars show fame in its place.
    // The two conditions mirror each other, so one group goes off and the other comes on,
    // whichever way the war version falls.
    DisableLogicalGroup(hasExperience ? SquadFameCounter : SquadExpCounter);
    EnableLogicalGroup(hasExperience ? SquadExpCounter : SquadFameCounter);
    if (TournamentSupported) ShowTournamentScore(*data);
}

// Needs Construct to have run, since the helper is used unchecked. The score is written even while
// the layout is hidden, and a squad without a score gets 0.
void UIFormSquadLevelPerksInfo::ShowTournamentScore(const SquadInfo& squad) {
    const bool isShown = _squadEventHelper->ShouldShowTournamentScoreGuiInfo(
        nullptr, /*evenIfNotParticipatesInTournament=*/false, /*onlyForCurrentTournament=*/true);
    SetShown(TournamentLayout, isShown);
    ShowText(TournamentScoreCounter, TextHelper::ToDigitNumber(squad.tournament_score.value_or(0)));
}

} // namespace orvanta
