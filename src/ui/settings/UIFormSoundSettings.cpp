/*
 * Carries the volumes between the data model and the sliders. UpdateStaticData copies them from
 * Model into the properties, and the handlers send each new value out as an event without writing
 * it into Model.
 */
#include "ui/settings/UIFormSoundSettings.h"

#include "engine/scene/Fields.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<UIFormSoundSettingsViewModel> members;
static const Registered<UIFormSoundSettings> form;
static const Registered<UIFormSoundSettingsViewViewModelHolder> holder;

void UIFormSoundSettingsViewModel::UpdateStaticData() {
    MusicSliderValue.SetValue(Model.MusicSliderValue);
    SfxSliderValue.SetValue(Model.SfxSliderValue);
}

void UIFormSoundSettingsViewModel::OnMusicSettingsChange(float value) {
    // The arguments are a temporary that ends with this statement, unlike the counted ones made
    // with New elsewhere.
    OnMusicSettingsChangeEvent.ActionReference()(UIEventArgsWithObj(this, Value(value)));
}

void UIFormSoundSettingsViewModel::OnSfxSettingsChange(float value) {
    OnSfxSettingsChangeEvent.ActionReference()(UIEventArgsWithObj(this, Value(value)));
}

void UIFormSoundSettingsViewModel::OnCloseClick() {
    OnCloseEvent.ActionReference()(UIEventArgs(this));
}

} // namespace orvanta
