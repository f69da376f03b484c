/*
 * Fills and drives three pass windows: the season start, the offer of premium lines and the
 * arrival of tokens. The first loads its logo in the background and turns a spinner until it
 * comes; the second hands rewards to a scroll and waits for that to populate. Clicks and an
 * expired season leave the forms as events. Subscriptions made while a form is filled are taken
 * back in OnRemoved or OnDisable, so both ends must be changed together.
 */
#include "ui/pass/PassForms.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/PassConstants.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/L10N.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/pass/OrvantaPassActivateModels.h"
#include "ui/pass/UIPassBaseItem.h"
#include "ui/pass/UIPassPremiumRewardInfoItem.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::PassConstants;
using Dialogs = GlobalConstants::DialogStrings;

static const Registered<UIFormPassSeasonStarted> seasonStarted;
static const Registered<UIFormBuyGoldPass> buyGoldPass;
static const Registered<UIFormGotPassTokenGift> gotToken;

// ---- A new season

using Season = UIFormPassSeasonStarted;

UIFormPassSeasonStarted::~UIFormPassSeasonStarted() = default;

void UIFormPassSeasonStarted::OnRemoved() {
    ZoText::TimeBecameInThePast.Remove(this, &Season::OnTimeBecameInThePast);
    UIForm::OnRemoved();
}

// Meant to run once per form, since each call adds another set of hints under HintsRoot. OnRemoved
// takes back the subscription made here.
void UIFormPassSeasonStarted::Setup() {
    ZoText::TimeBecameInThePast.Add(this, &Season::OnTimeBecameInThePast);
    const int32_t season = OrvantaPassHelper::GetSeasonId();
    TitleSprite->SetText(Texts::PassStartSeasonTitle.Text());
    SeasonNameSprite->SetText(OrvantaPassHelper::GetSeasonName(season));
    ParticipateButton->SetText(Texts::PassParticipateBtn.Text());
    SeasonTillSprite->SetEmptyTimeFormatStrings();
    // The time goes in as a tag: a season end of 1000 gives "#@1000##", which is then put into the
    // localised format.
    SeasonTillSprite->SetText(
        FormatOrAsIs(Texts::PassSeasonTillFormat.Text(), Format("#@{0}##", OrvantaPassHelper::GetSeasonTill())));
    ShowHints();
    ShowLogo(/*loaded=*/false);
    if (season <= 0) return;
    // The answer may come after the form is gone, so the callback holds a handle and tests it.
    OrvantaPassHelper::DownloadSeasonLogo(
        season, [self = Handle<Season>(this)](int32_t loaded, const Handle<Texture>& picture) {
            if (self) self->OnLogoLoaded(loaded, picture);
        });
}

void UIFormPassSeasonStarted::ShowHints() {
    for (const OrvantaPassHelper::Hint& hint : OrvantaPassHelper::HintsData) {
        UIPassPremiumRewardInfoItem* item = SceneObject::Instantiate(*Hint, *HintsRoot);
        item->Init(hint);
        // Activated last, once Init has filled the copy.
        item->GetSceneObject().SetActive(true);
    }
}

void UIFormPassSeasonStarted::ShowLogo(bool loaded) {
    _spins = !loaded;
    SetShown(Spinner, !loaded);
    SetShown(SeasonLogo, loaded);
    SetShown(SeasonLogoGlow, loaded);
}

void UIFormPassSeasonStarted::OnLogoLoaded(int32_t season, const Handle<Texture>& picture) {
    // A failed load leaves the spinner running. So does a picture for another season, which can
    // come if the season changes during the download.
    if (!picture || !SeasonLogo || season != OrvantaPassHelper::GetSeasonId()) return;
    ShowLogo(/*loaded=*/true);
    SeasonLogo->SetTexture(picture);
    SeasonLogo->Rectangle().SetSizeDelta(
        FormUtility::Adjust(SeasonLogo->Rectangle().SizeDelta(), {float(picture->Width()), float(picture->Height())}));
}

void UIFormPassSeasonStarted::OnFrame() {
    if (!_spins || Time::Real() < _nextSpinnerStep) return;
    // Counted from now and not from the last due time, so a long frame delays the next step
    // instead of causing several in a row. At -24 degrees a step, 15 steps make a full turn, in
    // 0.9 seconds at the quickest.
    _nextSpinnerStep = Time::Real() + SpinnerStepTime;
    Transform& spinner = Spinner->GetTransform();
    const Vector3 turn = spinner.LocalEuler();
    spinner.SetLocalEuler({turn.x, turn.y, turn.z + SpinnerStep});
}

void UIFormPassSeasonStarted::OnTimeBecameInThePast(ZoText& text) {
    // The event is shared by all ZoText objects, so other counters that run out arrive here too.
    if (&text != SeasonTillSprite.Get()) return;
    text.SetText("");
    InvokeUIAction(SeasonCompletedEvent);
}

// ---- What the premium lines would give

using Offer = UIFormBuyGoldPass;

UIFormBuyGoldPass::~UIFormBuyGoldPass() = default;

void UIFormBuyGoldPass::OnEnable() {
    UIForm::OnEnable();
    TitleSprite->SetText(Texts::PassActivateGoldPassTitle.Text());
    YourRewardsLabel->SetText(Texts::PassYourRewards.Text());
    LoadingTextSprite->SetText(Dialogs::Loading.Text());
    OkButton->SetText(Dialogs::Ok.Text());
}

void UIFormBuyGoldPass::OnDisable() {
    if (ItemsScroll) ItemsScroll->ScrollPopulated.Remove(this, &Offer::OnPopulated);
    UIForm::OnDisable();
}

void UIFormBuyGoldPass::SetupForm(const Ref<PassRewardData>& baseItemToClaim, const ScrollItems& goldPassItems,
                                  const Passes& passes) {
    // The item is drawn with the status BuyGoldPassInfo, but the caller holds the same record, so
    // the true status is put back right after the refresh.
    const PassRewardState state = std::exchange(baseItemToClaim->status, PassRewardState::BuyGoldPassInfo);
    ItemToClaim->RefreshItem(baseItemToClaim, /*hasGoldPass=*/false);
    baseItemToClaim->status = state;
    ShowRewards(goldPassItems);
    ShowTokens(passes);
    ActivateGoldenPassLabel->SetText(Describe(passes));
}

void UIFormBuyGoldPass::ShowHideLoadingMessage(bool show) {
    SetShown(LoadingTextSprite, show);
}

void UIFormBuyGoldPass::OnOkButtonClicked() {
    InvokeUIAction(OnOkClickedEvent, ItemToClaim.Get());
}

void UIFormBuyGoldPass::ShowRewards(const ScrollItems& rewards) {
    if (rewards.empty()) {
        ItemsScroll->Clear();
        return ShowHideLoadingMessage(false);
    }
    // Taken off before it is added, so two refreshes in a row leave one subscription.
    ItemsScroll->ScrollPopulated.Remove(this, &Offer::OnPopulated);
    ItemsScroll->ScrollPopulated.Add(this, &Offer::OnPopulated);
    // Whether the content overflows is not known until OnPopulated; up to then the shadows stay
    // hidden.
    SetShown(ShadowsScrollButtonsGroup, false);
    ItemsScroll->Refresh(rewards);
}

void UIFormBuyGoldPass::OnPopulated(UIScrollList& scroll) {
    scroll.ScrollPopulated.Remove(this, &Offer::OnPopulated);
    const bool fits = scroll.ContentSizeLessThenScrollSize();
    if (fits)
        scroll.Lock();
    else
        scroll.Unlock();
    SetShown(ShadowsScrollButtonsGroup, !fits);
    ShowHideLoadingMessage(false);
}

void UIFormBuyGoldPass::ShowTokens(const Passes& passes) {
    const auto golden = std::ranges::find(passes, PassItemType::Golden, &OrvantaPassActivateWidgetModel::PassType);
    // The test against end() must stay first, as the others dereference the iterator.
    const bool byTokens = golden != passes.end() && !(*golden)->HasBought && (*golden)->ByTokens;
    SetShown(GoldActivateWithTokenButton, byTokens);
    SetShown(HaveTokensButtonText, byTokens);
    if (!byTokens) return;
    GoldActivateWithTokenButton->SetText(Texts::ActivateBtn.Text());
    HaveTokensButtonText->SetText(L10N::Format("shiw_have_orvanta_pass_token_label",
                                               {std::to_string(OrvantaPassHelper::GetBoughtTokensCount())}));
}

// Wraps the name in a colour tag, #Y for golden and #B for diamond; another type gives an empty
// string.
static std::string ColouredName(PassItemType pass) {
    if (pass == PassItemType::Golden) return Format("#Y{0}##", Texts::PassGoldButton.Text());
    if (pass == PassItemType::Diamond) return Format("#B{0}##", Texts::PassDiamondButton.Text());
    return "";
}

// Names the lines not yet bought, in the order of passes, whose entries must not be null. With
// golden bought and diamond not, the diamond name goes into the text for one; with neither bought,
// both names go into the text for two; with all bought the label is empty.
std::string UIFormBuyGoldPass::Describe(const Passes& passes) {
    std::vector<std::string> missing;
    for (const Ref<OrvantaPassActivateWidgetModel>& pass : passes)
        if (!pass->HasBought) missing.push_back(ColouredName(pass->PassType));
    if (missing.empty()) return "";
    if (missing.size() == 1) return FormatOrAsIs(Texts::PassClaimRewardOne.Text(), missing[0]);
    return FormatOrAsIs(Texts::PassClaimRewardTwo.Text(), missing[0], missing[1]);
}

// ---- Tokens

UIFormGotPassTokenGift::~UIFormGotPassTokenGift() = default;

void UIFormGotPassTokenGift::OnEnable() {
    UIForm::OnEnable();
    TitleText->SetText(L10N::GetLocalizedL10NInfo("pc_pass_activated_title"));
    UpLabel->SetText(Texts::FormLevelUnlockedUpLabel.Text());
    ButtonOk->SetText(L10N::GetLocalizedL10NInfo("ds_you_got_pass_token_gift_button"));
}

void UIFormGotPassTokenGift::SetYouGotGiftFromText(std::string_view userName) {
    BottomLabel->SetText(L10N::Format("ds_you_got_pass_token_gift_msg", {std::string(userName)}));
}

void UIFormGotPassTokenGift::SetYouBoughtTokensText(int32_t count, int32_t totalCount) {
    // The order matters: the number just bought is the first argument of the message, the total
    // the second.
    BottomLabel->SetText(
        L10N::Format("ds_you_bought_pass_token_msg", {std::to_string(count), std::to_string(totalCount)}));
}

} // namespace orvanta
