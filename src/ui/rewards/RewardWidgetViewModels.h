#pragma once

#include "features/rewards/OfferRewardWidgetModel.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/rewards/AnimationData.h"

namespace orvanta {

// Each kind of reward has a view model and a holder. OfferRewardWidget shows the one that its reward needs.

template <class Record> class RewardWidgetViewModel : public ViewModel<Record>, public IAnimationViewModel {
public:
    Property<std::string> Icon;
    Property<Ref<orvanta::AnimationData>> AnimationData;
    void StartAnimation(Ref<orvanta::AnimationData> data) override { AnimationData.SetValue(std::move(data)); }
    BOOST_DESCRIBE_CLASS(RewardWidgetViewModel, (), (Icon, AnimationData), (), ())
};

class BoxRewardWidgetViewModel : public RewardWidgetViewModel<BoxRewardWidgetModel> {
public:
    explicit BoxRewardWidgetViewModel(BoxRewardWidgetModel model) { SetModel(std::move(model)); }
    Property<std::string> Name, Count;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(BoxRewardWidgetViewModel, (RewardWidgetViewModel), (Name, Count), (), ())
};

class ResourceRewardWidgetViewModel : public RewardWidgetViewModel<ResourceRewardWidgetModel> {
public:
    explicit ResourceRewardWidgetViewModel(ResourceRewardWidgetModel model, std::string overrideIcon = {});
    Property<std::string> Count;
    void UpdateStaticData() override;

private:
    std::string _overrideIcon;
    BOOST_DESCRIBE_CLASS(ResourceRewardWidgetViewModel, (RewardWidgetViewModel), (Count), (), ())
};

using CrystalRewardWidgetViewModel = ResourceRewardWidgetViewModel;

class RarityRewardWidgetViewModel : public RewardWidgetViewModel<RarityRewardWidgetModel> {
public:
    explicit RarityRewardWidgetViewModel(RarityRewardWidgetModel model) { SetModel(std::move(model)); }
    Property<std::string> Name, Count, ActionIcon;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(RarityRewardWidgetViewModel, (RewardWidgetViewModel), (Name, Count, ActionIcon), (), ())
};

class PseudoRewardWidgetViewModel : public RewardWidgetViewModel<PseudoRewardWidgetModel> {
public:
    explicit PseudoRewardWidgetViewModel(PseudoRewardWidgetModel model) { SetModel(std::move(model)); }
    Property<std::string> Name, Count;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(PseudoRewardWidgetViewModel, (RewardWidgetViewModel), (Name, Count), (), ())
};

class CardRewardWidgetViewModel : public RewardWidgetViewModel<CardRewardWidgetModel> {
public:
    explicit CardRewardWidgetViewModel(CardRewardWidgetModel model) { SetModel(std::move(model)); }
    Property<std::string> Rarity;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(CardRewardWidgetViewModel, (RewardWidgetViewModel), (Rarity), (), ())
};

class UnlockerRewardWidgetViewModel : public RewardWidgetViewModel<UnlockerRewardWidgetModel> {
public:
    explicit UnlockerRewardWidgetViewModel(UnlockerRewardWidgetModel model) { SetModel(std::move(model)); }
    Property<std::string> Name, Cooldown, BackIcon;
    Property<bool> ShowBackIcon;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(UnlockerRewardWidgetViewModel, (RewardWidgetViewModel),
                         (Name, Cooldown, BackIcon, ShowBackIcon), (), ())
};

class BoxRewardWidget : public ViewModelHolder<BoxRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(BoxRewardWidget, (ViewModelHolderBase), (), (), ())
};

class ResourceRewardWidget : public ViewModelHolder<ResourceRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(ResourceRewardWidget, (ViewModelHolderBase), (), (), ())
};

class CrystalRewardWidget : public ViewModelHolder<CrystalRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(CrystalRewardWidget, (ViewModelHolderBase), (), (), ())
};

class RarityRewardWidget : public ViewModelHolder<RarityRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(RarityRewardWidget, (ViewModelHolderBase), (), (), ())
};

class PseudoRewardWidget : public ViewModelHolder<PseudoRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(PseudoRewardWidget, (ViewModelHolderBase), (), (), ())
};

class CardRewardWidget : public ViewModelHolder<CardRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(CardRewardWidget, (ViewModelHolderBase), (), (), ())
};

class UnlockerRewardWidget : public ViewModelHolder<UnlockerRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UnlockerRewardWidget, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
