#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UIBase;
class UIForm;
class UIScrollItem;
class UITrigger;

// What an element sounds like when it is tapped.
enum class SoundTags : int32_t { Button = 0, AutoButton = 1, CheckBox = 2, Form = 3, Icon = 4, None = 5 };
BOOST_DESCRIBE_ENUM(SoundTags, Button, AutoButton, CheckBox, Form, Icon, None)

// Turns what happens in the interface into its short sounds. One in the scene listens; the static half plays.
class GuiSoundController : public Component {
public:
    ~GuiSoundController() override;
    static inline bool PlayGuiSounds = false; // off while the game synchronises
    static constexpr std::string_view SoundFormat = "{0}.{1}";

    static void PlaySound(SoundTags tag);
    static void PlaySoundByTag(SoundTags tag); // also while sounds are off
    static void PlaySound(std::string_view soundName);
    static void PlayOpenFormSound();
    static void PlayCloseFormSound();
    static void PlayUIBaseSound(const UIBase& item);
    static bool PlaySounds() { return PlayGuiSounds; }

    void OnEnable() override;
    void OnDisable() override;

private:
    void ButtonClicked(const std::string& soundName);
    void FormOpened(UIForm& form);
    void FormClosed(UIForm& form);
    void ItemClicked(UIScrollItem& item);
    void TriggerClicked(UITrigger& trigger);
};

} // namespace orvanta
