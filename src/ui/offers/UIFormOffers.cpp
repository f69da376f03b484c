/*
 * Fills the view models of the offers form and of the claimed rewards form, and animates the pack
 * cards and the HUD's offers button. Each UpdateStaticData copies the model's labels into
 * properties and rebuilds its lists, so offers become card view models and rewards become reward
 * view models. A scroll list hands such a card view model to OfferWidget::Refresh, which restarts
 * the card's endless sequences. Every sequence is kept in a field, so that the old one can be
 * killed before a new one moves the same parts.
 */
#include "ui/offers/UIFormOffers.h"

#include "core/collections/IScrollItemData.h"
#include "engine/base/text/Strings.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "features/rewards/OfferRewardWidgetModel.h"
#include "ui/motion/UIShiny.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/offers/OffersButtonWidget.h"
#include "ui/rewards/OfferRewardWidget.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

// This is the card of one pack. Its ribbon, its mark and its light move without end.
class OfferWidget : public UIViewModelScrollItem<OfferWidgetViewModel> {
public:
    Handle<CanvasGroup> bestProfitText, bestProfitValue, bestProfitLabel, bestProfitMark;
    Handle<RectTransform> backLight;

    void OnCreate() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    // Kills the sequence in the slot and puts a fresh endless one there, ready for its steps.
    TweenSequence& Restart(Ref<TweenSequence>& slot, float delay);
    void AnimateRibbon();
    void AnimateMark();
    void AnimateLight();

    Ref<TweenSequence> _ribbon, _mark, _light;
    // The height at which the profit value comes to rest, read once in OnCreate.
    float _restingY = 0;

    BOOST_DESCRIBE_CLASS(OfferWidget, (UIScrollItem),
                         (bestProfitText, bestProfitValue, bestProfitLabel, bestProfitMark, backLight), (), ())
};

class OfferWidgetViewModelHolder : public ViewModelHolder<OfferWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(OfferWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class OffersViewModelHolder : public ViewModelHolder<OffersViewModel> {
    BOOST_DESCRIBE_CLASS(OffersViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class OfferClaimedRewardsViewModelHolder : public ViewModelHolder<OfferClaimedRewardsViewModel> {
    BOOST_DESCRIBE_CLASS(OfferClaimedRewardsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

static const BindableViewModel<OffersViewModel> bindableOffers;
static const BindableViewModel<OfferWidgetViewModel> bindableCard;
static const BindableViewModel<OfferClaimedRewardsViewModel> bindableRewards;
static const BindableViewModel<OffersButtonViewModel> bindableButton;
static const Registered<OfferWidget> card;
static const Registered<OfferWidgetViewModelHolder> cardHolder;
static const Registered<OffersViewModelHolder> offersHolder;
static const Registered<OfferClaimedRewardsViewModelHolder> rewardsHolder;
static const Registered<OffersButtonWidget> offersButton;
static const Registered<UIFormOffers> offersForm;
static const Registered<UIFormOfferClaimedRewards> rewardsForm;

static void ShowRewards(ScrollItemDataViewList<OfferRewardWidgetViewModel>& list,
                        const std::vector<Ref<OfferRewardWidgetModel>>& rewards) {
    // The list is rebuilt from nothing, so a second update doesn't double the rewards.
    list.Clear();
    for (const Ref<OfferRewardWidgetModel>& reward : rewards) list.Add(New<OfferRewardWidgetViewModel>(reward));
}

// A missing model is replaced by an empty one, so the property always gets a button view model.
static Ref<UIButtonViewModel> ButtonOf(const Ref<UIButtonModel>& model) {
    return New<UIButtonViewModel>(model ? model : New<UIButtonModel>());
}

void OfferWidgetViewModel::UpdateStaticData() {
    OfferName.SetValue(Model.Name.Text());
    Description.SetValue(Model.Description.Text());
    Info.SetValue(Model.Info.Text());
    ProfitValue.SetValue(Model.ProfitValue.Text());
    ProfitDesc.SetValue(Model.ProfitDesc.Text());
    BestProfitDesc.SetValue(Strings::Upper(Model.BestProfitDesc.Text()));
    ChooseLabelText.SetValue(Model.ChooseLabelText.Text());
    Background.SetValue(Model.Background);
    ShowChooseLabel.SetValue(Model.ShowChooseLabel);
    BuyButton.SetValue(ButtonOf(Model.BuyButton));
    ShowRewards(Rewards, Model.Rewards);
}

void OffersViewModel::UpdateStaticData() {
    Name.SetValue(Model.Name.Text());
    Description.SetValue(Model.Description.Text());
    CooldownText.SetValue(Model.CooldownText.Text());
    Offers.Clear();
    for (const OfferWidgetModel& pack : Model.OfferWidgetModels) {
        const auto offer = New<OfferWidgetViewModel>();
        // The model is set before the card joins the list, so the list receives it already filled.
        offer->SetModel(pack);
        Offers.Add(offer);
    }
}

void OfferClaimedRewardsViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title.Text());
    Description.SetValue(Model.Description.Text());
    BuyButton.SetValue(ButtonOf(Model.ActionButton));
    ShowRewards(Rewards, Model.Rewards);
}

// ---- What moves

static RectTransform& PlaceOf(const Handle<CanvasGroup>& group) {
    // The group's object must have a RectTransform, as the result is dereferenced at once.
    return *group->GetComponent<RectTransform>();
}

void OfferWidget::OnCreate() {
    UIScrollItem::OnCreate();
    // This has to be read before the first AnimateMark, which lifts the value above its place.
    // Read later, the lifted height would be taken for the resting one.
    _restingY = PlaceOf(bestProfitValue).AnchoredPosition().y;
}

void OfferWidget::Refresh(const Ref<IScrollItemData>& data) {
    // The base class goes first to take the new data; the animations then start on top of it.
    UIViewModelScrollItem::Refresh(data);
    const auto offer = As<OfferWidgetViewModel>(data);
    // Data of another kind leaves the ribbon, mark and light as they are.
    if (!offer) return;
    // The ribbon depends on the property that UpdateStaticData has filled, so an empty description
    // hides it.
    const bool hasRibbon = !offer->BestProfitDesc.Value().empty();
    bestProfitText->GetSceneObject().SetActive(hasRibbon);
    if (hasRibbon) AnimateRibbon();
    AnimateMark();
    AnimateLight();
}

TweenSequence& OfferWidget::Restart(Ref<TweenSequence>& slot, float delay) {
    // Two sequences on the same parts would pull against each other.
    if (slot) slot->Kill();
    slot = TweenSequence::Create();
    // The repeat count of -1 means no end, and unscaled time keeps the card moving when the game's
    // time is slowed or stopped. The card's object owns the sequence.
    slot->SetDelay(delay)->SetRepeats(-1)->SetUnscaled()->SetOwner(GetSceneObject());
    return *slot;
}

// Slides the ribbon in from the left, holds it and slides it out to the right. With a width of 200
// it goes from x -200 to 0 in one second, rests for three, then goes on to 200 in one more, fading
// in and out on the way.
void OfferWidget::AnimateRibbon() {
    RectTransform& ribbon = PlaceOf(bestProfitText);
    const float width = ribbon.LocalRect().width;
    // The starting pose is set by hand, because the ribbon would otherwise stay in view during the
    // delay before its first move.
    ribbon.SetAnchoredPosition({-width, ribbon.AnchoredPosition().y});
    bestProfitText->SetAlpha(0);
    Restart(_ribbon, 3)
        .Append(Tweens::AnchoredMoveX(ribbon, 0, 1)->SetEase(Ease::Linear))
        .Join(Tweens::Fade(*bestProfitText, 1, 1)->SetEase(Ease::Linear))
        .Wait(3)
        .Append(Tweens::AnchoredMoveX(ribbon, width, 1)->SetEase(Ease::Linear))
        .Join(Tweens::Fade(*bestProfitText, 0, 1)->SetEase(Ease::Linear));
}

// Brings in the best-profit mark. The mark fades in from second 0 to 1, and the value and the
// label follow from 0.5 to 1.5. After a hold of four seconds all three fade out together.
void OfferWidget::AnimateMark() {
    RectTransform &value = PlaceOf(bestProfitValue), &label = PlaceOf(bestProfitLabel);
    for (const auto& part : {bestProfitValue, bestProfitLabel, bestProfitMark}) part->SetAlpha(0);
    // Measured from _restingY and not from the present height, since a refresh can come in
    // mid-fall. With a rest of 10 and a height of 40 the value starts at 50 and drops back to 10.
    value.SetAnchoredPosition({value.AnchoredPosition().x, _restingY + value.LocalRect().height});
    // The label starts one width to the right and slides to x 0.
    label.SetAnchoredPosition({label.LocalRect().width, label.AnchoredPosition().y});
    Restart(_mark, 1.5f)
        .Append(Tweens::Fade(*bestProfitMark, 1, 1))
        .Insert(0.5f, Tweens::AnchoredMoveY(value, _restingY, 1)->SetEase(Ease::OutBounce))
        .Insert(0.5f, Tweens::Fade(*bestProfitValue, 1, 1))
        .Insert(0.5f, Tweens::AnchoredMoveX(label, 0, 1)->SetEase(Ease::Linear))
        .Insert(0.5f, Tweens::Fade(*bestProfitLabel, 1, 1)->SetEase(Ease::Linear))
        .Wait(4)
        .Append(Tweens::Fade(*bestProfitValue, 0, 1))
        .Join(Tweens::Fade(*bestProfitMark, 0, 1))
        .Join(Tweens::Fade(*bestProfitLabel, 0, 1));
}

void OfferWidget::AnimateLight() {
    // A full turn ends at the angle where it began, so the rounds join without a jump. The two
    // scalings of three seconds each fill the same six seconds: up to 2, then back to 1.
    Restart(_light, 0)
        .Append(Tweens::LocalTurn(*backLight, {0, 0, -360}, 6, TurnMode::Full)->SetEase(Ease::Linear))
        .Insert(0, Tweens::Scale(*backLight, 2.0f, 3))
        .Insert(3, Tweens::Scale(*backLight, 1.0f, 3));
}

// Defined here, where TweenSequence is a full type; the widget's header only forward-declares it.
OffersButtonWidget::~OffersButtonWidget() = default;

void OffersButtonWidget::StartAnimation() {
    // Stopping first ends an earlier sequence and resets the scale. It also hides the button, so
    // the button must be switched on after it.
    StopAnimation();
    button->GetSceneObject().SetActive(true);
    _sequence = TweenSequence::Create();
    _sequence->SetRepeats(-1)->SetUnscaled()->SetOwner(GetSceneObject());
    // With the default values a round takes 4.4 seconds: 4 of waiting, then the shine starts
    // together with a punch of 0.4.
    _sequence->Wait(punchInterval)
        .Call([light = shiny] {
            if (light) light->Play();
        })
        .Append(
            Tweens::Punch(*button, {punchForce, punchForce, punchForce}, punchDuration, 0, 1)->SetEase(Ease::Linear));
}

void OffersButtonWidget::StopAnimation() {
    // The field is emptied before the kill, so it never holds a killed sequence.
    if (_sequence) std::exchange(_sequence, nullptr)->Kill();
    // A punch cut off halfway would leave the button at a wrong size.
    button->SetLocalScale({1, 1, 1});
    button->GetSceneObject().SetActive(false);
}

} // namespace orvanta
