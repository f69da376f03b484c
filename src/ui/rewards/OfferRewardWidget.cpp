/*
 * Fills a reward cell from its model and passes its info clicks on to listeners. UpdateStaticData
 * turns the model's optional records into view models, and the widget follows the view model it
 * was last refreshed with. A click then runs from the view model's InfoButtonClicked to
 * OnInfoClicked, which raises one of the widget's static events or none.
 */
#include "ui/rewards/OfferRewardWidget.h"

#include "core/collections/IScrollItemData.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "features/rewards/OfferRewardWidgetModel.h"
#include "ui/controls/UITrigger.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<OfferRewardWidgetViewModel> members;
static const Registered<OfferRewardWidgetViewModelHolder> holder;
static const Registered<OfferRewardWidget> widget;

template <class Shown, class Record>
static void Fill(Property<Ref<Shown>>& property, const std::optional<Record>& record) {
    // A missing record sets null, which clears the kind shown before when the model changes.
    property.SetValue(record ? New<Shown>(*record) : nullptr);
}

OfferRewardWidgetViewModel::~OfferRewardWidgetViewModel() = default;

void OfferRewardWidgetViewModel::UpdateStaticData() {
    if (!Model) Model = New<OfferRewardWidgetModel>(); // A script that has failed leaves an empty cell.
    Fill(RarityViewModel, Model->RarityReward);
    Fill(CrystalViewModel, Model->CrystalReward);
    Fill(BoxViewModel, Model->BoxReward);
    Fill(ResourceViewModel, Model->ResourceReward);
    Fill(PseudoViewModel, Model->PseudoReward);
    Fill(CardViewModel, Model->CardReward);
    Fill(UnlockerViewModel, Model->UnlockerReward);
    const std::string count = Model->GetCountText();
    // A count text of 25 becomes x25; an empty one stays empty, with no lone x.
    Count.SetValue(count.empty() ? "" : "x" + count);
}

Ref<IAnimationViewModel> OfferRewardWidgetViewModel::GetActiveRewardViewModel() const {
    const Ref<IAnimationViewModel> kinds[] = {
        RarityViewModel.Value(), CrystalViewModel.Value(), BoxViewModel.Value(),     ResourceViewModel.Value(),
        PseudoViewModel.Value(), CardViewModel.Value(),    UnlockerViewModel.Value()};
    // The order of the array decides if more than one is set.
    for (const Ref<IAnimationViewModel>& kind : kinds)
        if (kind) return kind;
    return nullptr;
}

OfferRewardWidget::~OfferRewardWidget() = default;

void OfferRewardWidget::Refresh(const Ref<IScrollItemData>& data) {
    if (auto viewModel = As<OfferRewardWidgetViewModel>(data)) Follow(std::move(viewModel));
    UIViewModelScrollItem::Refresh(data);
}

void OfferRewardWidget::Follow(Ref<OfferRewardWidgetViewModel> viewModel) {
    // Leaves the old view model first, so following the same one again doesn't subscribe twice.
    if (_viewModel) _viewModel->InfoButtonClicked.Remove(this, &OfferRewardWidget::OnInfoClicked);
    _viewModel = std::move(viewModel);
    if (_viewModel) _viewModel->InfoButtonClicked.Add(this, &OfferRewardWidget::OnInfoClicked);
}

void OfferRewardWidget::OnInfoClicked() {
    const Ref<OfferRewardWidgetModel> reward = _viewModel->Model;
    // A box goes by its id and ends here; its info text isn't asked for.
    if (reward->BoxReward) return BoxInfoButtonClicked(reward->BoxReward->BoxId);
    if (const std::string text = reward->GetRewardInfo(); !text.empty()) InfoButtonClicked(text, _infoButton.Get());
}

} // namespace orvanta
