#pragma once

#include "engine/base/Ref.h"
#include "features/profile/UserProfileData.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/widgets/ProgressBarViewModel.h"

namespace orvanta {

// How strong a player's attack and his defences are for the level of his command center. Everything is read of his own
// world, within one call: the worlds of the game never change hands over a wait.
class ProfileCommandCenterViewModel : public ViewModel<Ref<UserProfileData>> {
public:
    UIAction<> OnCloseEvent, OnClickedEvent;

    Property<std::string> CommandCenterTitle, AttackProgressLabel, DefenceProgressLabel, AttackProgress;
    Property<std::string> DefenceProgress, Description, CommandCenterLevel, CommandCenterLabel, CommandCenterIcon;
    Property<float> AttackLevel, DefenceLevel; // how far towards the next level, 0 to 1
    Property<Ref<ProgressBarChangeArgs>> AttackProgressLevel, DefenceProgressLevel; // the same in per cent
    Property<bool> LowAttackLevelActivity, LowDefenceLevelActivity;
    Property<std::string> CommandCenterModelData; // the path of his command center's model
    int32_t CommandCenterCode = 0;

    void UpdateStaticData() override;
    void OnClicked() { OnClickedEvent.ActionReference()(UIEventArgs(this)); }
    void OnCloseClicked() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    static std::string GetCommandCenterIcon(int32_t level);
    static float GetProgressLevel(int32_t level, int32_t rating) { return static_cast<float>(rating) / 100 - level; }

private:
    struct Rating {
        Property<std::string>& Text;
        Property<float>& Fill;
        Property<Ref<ProgressBarChangeArgs>>& Progress;
        Property<bool>& IsLow;
    };
    void ShowRating(int32_t rating, const Rating& shown, Ref<ProgressBarViewModel>& bar);
    Ref<ProgressBarViewModel> _attackBar, _defenceBar;
    BOOST_DESCRIBE_CLASS(ProfileCommandCenterViewModel, (),
                         (CommandCenterTitle, AttackProgressLabel, DefenceProgressLabel, AttackProgress,
                          DefenceProgress, Description, CommandCenterLevel, CommandCenterLabel, CommandCenterIcon,
                          AttackLevel, DefenceLevel, AttackProgressLevel, DefenceProgressLevel, LowAttackLevelActivity,
                          LowDefenceLevelActivity, CommandCenterModelData, OnClicked, OnCloseClicked),
                         (), ())
};

class ProfileCommandCenterViewModelHolder : public ViewModelHolder<ProfileCommandCenterViewModel> {
    BOOST_DESCRIBE_CLASS(ProfileCommandCenterViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
