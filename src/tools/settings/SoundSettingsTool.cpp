/*
 * Lets the player set the music and effects volumes. The stored values are loaded into a view
 * model for the form, each change then goes straight to MasterAudioHelper, and Destroy has
 * MusicManager save the result.
 */
#include "tools/settings/SoundSettingsTool.h"

#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/settings/UIFormSoundSettings.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

SoundSettingsTool::SoundSettingsTool(MapView* view, PlayerPrefsManager& playerPrefsManager)
    : ToolBase(view)
    , _playerPrefsManager(playerPrefsManager) {}

void SoundSettingsTool::AddAllForms() {
    ShowFormModal<UIFormSoundSettings>([this](UIFormSoundSettings& form) { SetupFormSoundSettings(form); });
}

void SoundSettingsTool::SetupFormSoundSettings(UIFormSoundSettings& form) {
    // A volume that was not stored yet counts as 1.
    const UIFormSoundSettingsDataModel volumes{_playerPrefsManager.GetFloat(MusicManager::MUSIC_VOLUME_KEY, 1),
                                               _playerPrefsManager.GetFloat(MusicManager::SFX_VOLUME_KEY, 1)};
    zoLog::Debug(this, Format("SetupFormSoundSettings -> dataModel: {0}",
                              DictionaryUtils::ToZoJson(Value(WriteFields(volumes)))));
    const auto viewModel = New<UIFormSoundSettingsViewModel>();
    // Loaded before the subscriptions, so that filling in stored values cannot reach the handlers
    // as if the player had changed them.
    viewModel->SetModel(volumes);
    Subscribe(viewModel->OnCloseEvent, &SoundSettingsTool::CloseEventHandler);
    Subscribe(viewModel->OnMusicSettingsChangeEvent, &SoundSettingsTool::MusicVolumeChangedHandler);
    Subscribe(viewModel->OnSfxSettingsChangeEvent, &SoundSettingsTool::SFXVolumeChangedHandler);
    form.SetViewModel(viewModel);
}

void SoundSettingsTool::MusicVolumeChangedHandler(const UIEventArgs& args) {
    float volume = 0;
    // Arguments without a float leave the volume alone instead of setting it to the initial 0.
    if (UIEventArgsWithObj::GetParamFloat(args, volume)) MasterAudioHelper::SetMusicVolume(volume);
}

void SoundSettingsTool::SFXVolumeChangedHandler(const UIEventArgs& args) {
    float volume = 0;
    if (UIEventArgsWithObj::GetParamFloat(args, volume)) MasterAudioHelper::SetGlobalSFXValue(volume);
}

void SoundSettingsTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    // Saved here and not at each change, so moving a slider does not write to storage over and
    // over.
    MusicManager::SaveVolume();
}

} // namespace orvanta
