/*
 * Reads and changes the player's battle screen switches, each under its own key in the
 * preferences. Getters go through IsOn and setters through Switch, and nothing is cached, so a
 * change shows at the next read. Only a reference is held, so the preferences must outlive this
 * object.
 */
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class PlayerPrefsManager;

class DeploySettingsHelper { // what the player has chosen for the battle screen
public:
    // These strings are the storage keys; with a changed one, the choice saved under the old one
    // is no longer found.
    static constexpr std::string_view SeparateDeployControlPrefsKey = "separate_deploy_control",
                                      RuzozContainerModePrefsKey = "ruzoz_container_mode",
                                      CanReceiveEmoticonsPrefsKey = "emoticons_activity_mode",
                                      CanChangeShipSkinPrefsKey = "change_skin_mode";

    explicit DeploySettingsHelper(PlayerPrefsManager& prefs) : _prefs(prefs) {}

    // Tells a stored "off" from no choice yet, which IsSeparateDeployControl both reads as false.
    bool IsSeparateDeployControlPrefsKey() const; // whether the player has made that choice
    bool IsSeparateDeployControl() const { return IsOn(SeparateDeployControlPrefsKey, /*atFirst=*/false); }
    bool IsRuzozContainerMode() const { return IsOn(RuzozContainerModePrefsKey, /*atFirst=*/false); }
    bool CanReceiveEmoticons() const { return IsOn(CanReceiveEmoticonsPrefsKey, /*atFirst=*/true); }
    bool CanChangeShipSkin() const { return IsOn(CanChangeShipSkinPrefsKey, /*atFirst=*/false); }
    void SetSeparateDeployControl(bool on) { Switch(SeparateDeployControlPrefsKey, on); }
    void SetRuzozContainerMode(bool on) { Switch(RuzozContainerModePrefsKey, on); }
    void SetCanReceiveEmoticons(bool on) { Switch(CanReceiveEmoticonsPrefsKey, on); }
    void SetShipSkinChangeMode(bool on) { Switch(CanChangeShipSkinPrefsKey, on); }

private:
    bool IsOn(std::string_view key, bool atFirst) const;
    void Switch(std::string_view key, bool on);

    PlayerPrefsManager& _prefs;
};

} // namespace orvanta
