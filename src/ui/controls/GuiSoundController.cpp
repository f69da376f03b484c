/*
 * Plays a short sound when buttons, triggers, list items and forms report a tap, an opening or a
 * closing. The enabled component listens to their static events, and its handlers pass a name or
 * tag to the static functions. Most of these first check PlayGuiSounds, which starts as false, so
 * nothing is heard from the handlers until other code sets it.
 */
#include "ui/controls/GuiSoundController.h"

#include "config/ConfigConstants.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/controls/UITrigger.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

static const Registered<GuiSoundController> registered;

GuiSoundController::~GuiSoundController() = default;

// Builds the full name of the sound: "open" becomes "gui.open".
static void Play(std::string_view name) {
    MasterAudioHelper::Play2DSound(Format(GuiSoundController::SoundFormat, "gui", name));
}

void GuiSoundController::PlaySound(SoundTags tag) {
    if (PlayGuiSounds) PlaySoundByTag(tag);
}

// Four tags share one click; Form and None stay silent. PlayGuiSounds is not checked here, unlike
// in PlaySound.
void GuiSoundController::PlaySoundByTag(SoundTags tag) {
    if (tag == SoundTags::Button || tag == SoundTags::AutoButton || tag == SoundTags::CheckBox ||
        tag == SoundTags::Icon)
        Play("button_click");
}

void GuiSoundController::PlaySound(std::string_view soundName) {
    if (PlayGuiSounds) Play(soundName);
}

void GuiSoundController::PlayOpenFormSound() {
    PlaySound("open");
}

void GuiSoundController::PlayCloseFormSound() {
    PlaySound("close");
}

// Tags other than button and form make no sound.
void GuiSoundController::PlayUIBaseSound(const UIBase& item) {
    if (item.SoundTag == UISounds::button) PlaySound("button_click");
    if (item.SoundTag == UISounds::form) PlaySound("open");
}

// Each Add needs its Remove in OnDisable with the same method. A second enabled controller would
// play each sound twice.
void GuiSoundController::OnEnable() {
    ZO_Btn::OnBtnClickedSoundSender.Add(this, &GuiSoundController::ButtonClicked);
    UIForm::OnFormOpened.Add(this, &GuiSoundController::FormOpened);
    UIForm::OnFormClosed.Add(this, &GuiSoundController::FormClosed);
    UITrigger::OnClick.Add(this, &GuiSoundController::TriggerClicked);
    UIScrollItem::OnClick.Add(this, &GuiSoundController::ItemClicked);
}

void GuiSoundController::OnDisable() {
    ZO_Btn::OnBtnClickedSoundSender.Remove(this, &GuiSoundController::ButtonClicked);
    UIForm::OnFormOpened.Remove(this, &GuiSoundController::FormOpened);
    UIForm::OnFormClosed.Remove(this, &GuiSoundController::FormClosed);
    UITrigger::OnClick.Remove(this, &GuiSoundController::TriggerClicked);
    UIScrollItem::OnClick.Remove(this, &GuiSoundController::ItemClicked);
}

void GuiSoundController::ButtonClicked(const std::string& soundName) {
    PlaySound(soundName);
}

// Both the form's own tag and the setting for all forms must permit the sound, on opening and
// closing alike.
static bool HasFormSound(const UIForm& form) {
    return form.SoundTag != UISounds::none && ConfigConstants::play_ui_form_sounds != 0;
}

void GuiSoundController::FormOpened(UIForm& form) {
    if (HasFormSound(form)) PlayOpenFormSound();
}

void GuiSoundController::FormClosed(UIForm& form) {
    if (HasFormSound(form)) PlayCloseFormSound();
}

void GuiSoundController::TriggerClicked(UITrigger& trigger) {
    PlaySound(trigger.SoundTag);
}

void GuiSoundController::ItemClicked(UIScrollItem& item) {
    PlayUIBaseSound(item);
}

} // namespace orvanta
