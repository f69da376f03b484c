#pragma once

namespace orvanta {

class GraphicSettingsMgr;
class LaunchOptions;
class PlayerPrefsManager;

enum class ModeState : int32_t { Manual = 0, Auto = 1 };
BOOST_DESCRIBE_ENUM(ModeState, Manual, Auto)

enum class ShadowValue : int32_t { Off = 0, Simple = 1, Good = 2, Excellent = 3 };
BOOST_DESCRIBE_ENUM(ShadowValue, Off, Simple, Good, Excellent)

// The player's choice of frame rate, shadows, debris and surfaces; "Auto" is what the server advises for the device.
class QualityManager {
public:
    static constexpr std::string_view FpsSettingsTypeKey = "fps_settings_type_key", FpsValueKey = "fps_value_key",
                                      ShadowsSettingsTypeKey = "shadows_settings_type_key",
                                      ShadowValueKey = "shadow_value_key", PhysicsValueKey = "physics_value_key",
                                      MetallicValueKey = "metallic_value_key", OldWallValueKey = "old_wall_value_key";

    QualityManager(PlayerPrefsManager& playerPrefsManager, GraphicSettingsMgr& graphicSettingsMgr,
                   LaunchOptions& launchOptions);
    void Init();

    int32_t AutoFpsValue() const { return _autoFpsValue; }
    void SetAutoFpsValue(int32_t value); // applied at once
    int32_t AutoShadowsValue() const { return _autoShadowsValue; }
    void SetAutoShadowsValue(int32_t value);
    void SetTargetFrameRate();
    void SetupShadowsQuality();

    ModeState GetFpsSettingsType();
    ModeState GetShadowsSettingsType();
    void SetFpsSettingsType(ModeState type);
    void SetShadowsSettingsType(ModeState type);
    ModeState ToggleFpsSettingType();
    ModeState ToggleShadowsSettingsType();
    int32_t GetFpsValue();
    void SetFpsValue(int32_t value); // saved with the next change of a mode
    int32_t GetShadowsValue();
    void SetShadowsValue(int32_t value);
    bool HasSavedShadowType();
    bool IsAutoShadows();

    bool PhysicsEnabled = true;
    void LoadPhysicsSavedVak();
    bool IsPhysicsOn() const { return PhysicsEnabled; }
    void SetPhysics(bool isOn);
    bool IsMetallicOn();
    void SetMetallic(bool isOn);
    bool HasOldWalls();
    void SetOldWalls(bool isOn);

    void SetApplicationPauseStatus(bool pauseStatus); // out of focus: one frame a second, no sound
    bool IsMuted() const { return _isMuted; }         // by that
    void SetVolumes(float music, float sounds);       // 0 to 1; out of focus they count from his return

private:
    void SetTargetFrameRateInternal(int32_t value);

    PlayerPrefsManager& _playerPrefsManager;
    GraphicSettingsMgr& _graphicSettingsMgr;
    LaunchOptions& _launchOptions;
    int32_t _autoFpsValue = 60, _autoShadowsValue = 3;
    std::optional<int32_t> _fpsBeforeLimit; // while the player limits it
    bool _pauseStatus = false, _isMuted = false;
    int32_t _fpsWas = 60;
    float _musicWas = 1, _sfxWas = 1;
};

} // namespace orvanta
