/*
 * Keeps the two volumes of a sound form apart from its widgets. The data model holds the values
 * that the owner supplies, the properties offer them to the view, and the events bring the
 * player's changes back.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

struct UIFormSoundSettingsDataModel {
    // Both start at the top of the range, so a model left as it is shows full volume.
    float MusicSliderValue = 1, SfxSliderValue = 1; // 0 to 1
    BOOST_DESCRIBE_CLASS(UIFormSoundSettingsDataModel, (), (MusicSliderValue, SfxSliderValue), (), ())
};

class UIFormSoundSettingsViewModel : public ViewModel<UIFormSoundSettingsDataModel> {
public:
    UIAction<> OnCloseEvent;
    UIAction<> OnMusicSettingsChangeEvent, OnSfxSettingsChangeEvent; // with the new volume
    // They have the names of the model's fields but are separate copies.
    Property<float> MusicSliderValue, SfxSliderValue;

    // A change to Model reaches the properties only when this runs.
    void UpdateStaticData() override;

private:
    void OnMusicSettingsChange(float value);
    void OnSfxSettingsChange(float value);
    void OnCloseClick();

    BOOST_DESCRIBE_CLASS(UIFormSoundSettingsViewModel, (), (MusicSliderValue, SfxSliderValue), (),
                         (OnMusicSettingsChange, OnSfxSettingsChange, OnCloseClick))
};

class UIFormSoundSettingsViewViewModelHolder : public ViewModelHolder<UIFormSoundSettingsViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSoundSettingsViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSoundSettings : public UIForm { // It has a slider each for music and for sounds.
    BOOST_DESCRIBE_CLASS(UIFormSoundSettings, (UIForm), (), (), ())
};

} // namespace orvanta
