/*
 * Fills two reward forms with their texts and, for the first place, with a list of rewards. Fixed
 * texts are set on each enabling; the rewards come separately through SetupForm, which wraps each
 * in a view model and replaces the rows of the list. Explain opens or closes one popup that the
 * rewards share.
 */
#include "ui/squadevents/UIFormSquadEventRewardInfo.h"

#include "config/texts/FormSquadControlConstants.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/pass/PassRewardItemViewModel.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squadevents/UITrophyFundInfoWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using FirstPlace = UIFormSquadEventFirstPlaceRewardInfo;

static const Registered<UIFormSquadEventRewardInfo> form;
static const Registered<FirstPlace> firstPlace;

UIFormSquadEventRewardInfo::~UIFormSquadEventRewardInfo() = default;

void UIFormSquadEventRewardInfo::OnEnable() {
    UIForm::OnEnable();
    ShowText(Title, GlobalConstants::FormSquadControlConstants::SquadEventPointsRewardFormTitle.Text());
}

// ---- The first place

UIFormSquadEventFirstPlaceRewardInfo::~UIFormSquadEventFirstPlaceRewardInfo() = default;

void UIFormSquadEventFirstPlaceRewardInfo::OnEnable() {
    UIFormWithInfoPopup::OnEnable();
    ShowText(titleSprite, L10N::GetLocalizedL10NInfo("fstr_first_place_reward_title_text"));
    ShowText(yourRewardsLabel, L10N::GetLocalizedL10NInfo("fstr_first_place_reward_label"));
    okButton->SetText(L10N::GetLocalizedL10NInfo("ds_ok"));
}

void UIFormSquadEventFirstPlaceRewardInfo::SetupForm(const std::vector<Ref<PassRewardDataItem>>& rewards) {
    ScrollItems rows;
    for (const Ref<PassRewardDataItem>& reward : rewards) {
        const auto row = New<PassRewardItemViewModel>();
        row->SetModel(reward);
        rows.push_back(row);
    }
    // The text is meant for an empty list only, so the last argument hides it once there is a row.
    ShowText(loadingTextSprite, L10N::GetLocalizedL10NInfo("fst_no_data"), rows.empty());
    itemsScroll->Refresh(rows);
}

void UIFormSquadEventFirstPlaceRewardInfo::Explain(std::string text, RectTransform* reward) {
    // An open popup is closed whichever reward was tapped, so moving to another reward takes two
    // taps.
    if (InfoPopupIsShown() || !reward) return HideInfoPopup();
    // The pivot is worked out from where this reward stands, so it can't be a constant.
    ShowInfoPopup(std::move(text), *reward, orvanta::InfoPopup::LookFor(*reward).Pivot, ArrowPosition::bottom);
}

} // namespace orvanta
