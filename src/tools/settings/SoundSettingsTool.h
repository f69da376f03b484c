#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class PlayerPrefsManager;
class UIFormSoundSettings;

class SoundSettingsTool : public ToolBase { // sets both volumes at once, and stores them when it ends
public:
    SoundSettingsTool(MapView* view, PlayerPrefsManager& playerPrefsManager);
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void SetupFormSoundSettings(UIFormSoundSettings& form);
    void MusicVolumeChangedHandler(const UIEventArgs& args);
    void SFXVolumeChangedHandler(const UIEventArgs& args);
    void CloseEventHandler() { Destroy(false); }

    PlayerPrefsManager& _playerPrefsManager;
};

} // namespace orvanta
