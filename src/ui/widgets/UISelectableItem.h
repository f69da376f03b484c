/*
 * Declares the component that takes pointer presses, releases, clicks, entries and exits for one
 * interface object and holds the settings for its answer in colour, clips, text style and sound.
 * The current state is kept beside that of the last clip asked for, so the choice of a clip can
 * depend on where the item comes from. Repeated clicks and clip playback are held as two separate
 * jobs. A click reaches its listeners through OnClickEvent, which carries the item itself, so a
 * handler can read the Content fields from it.
 */
#pragma once

#include "engine/scene/WiredEvent.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/input/PointerEvents.h"
#include "ui/controls/GuiSoundController.h"
#include "ui/text/ZoFontStyle.h"

namespace orvanta {

class Animation;
class Job;
class Routine;
class ZoText;

// Turns any piece of the interface into something to press: it tints, animates and sounds by its state.
class UISelectableItem : public UiBehaviour,
                         public IPointerDown,
                         public IPointerUp,
                         public IPointerClick,
                         public IPointerExit,
                         public IPointerEnter {
public:
    // An item is in one of these states at a time, so Disabled replaces Pressed or Highlighted and
    // does not join them. Where the pointer is and whether it is down are kept apart from this, in
    // _inside and _pointerDown.
    enum class SelectionState : int32_t { Normal = 0, Pressed = 1, Highlighted = 2, Disabled = 3 };
    using SelectableClickEvent = WiredEvent<Ref<UISelectableItem>>;

    UISelectableItem();
    ~UISelectableItem() override;

    std::vector<Handle<Graphic>> targetGraphic; // tinted by state
    bool ControlTargetGraphicColorByState = true;
    ColorBlock TintColors{
        {0.92f, 0.92f, 0.92f, 1}, {1, 1, 1, 1}, {0.78f, 0.78f, 0.78f, 1}, {0, 0, 0, 0}, {1, 1, 1, 1}, 0, 0};
    // Called on this object and those above.
    std::string OnPointerClickEventName, AutoClicksFinishedEventName;
    bool EnableAutoClicks = false;                                   // clicks on while it is held
    // Example with these defaults: a held item clicks at 1, 1.3 and 1.6 seconds after the press,
    // so a hold of 1.5 seconds covers two of them.
    float AutoClicksStartDelay = 1, AutoClicksRepeatInterval = 0.3f; // seconds
    Handle<Animation> RootAnimator;                                  // a clip for each state
    std::string NormalAnimationId, PressedAnimationId, HighlightedAnimationId, DisabledAnimationId;
    std::string ToNormalInstantlyAnimationId;    // in place of the normal one, when it is the very first
    std::string PressedToHighlightedAnimationId; // for what was released
    Handle<ZoText> TargetText;
    Handle<ZoFontStyle> EnabledTargetTextStyle, DisabledTargetTextStyle;
    SoundTags SoundTag = SoundTags::None;
    Handle<Component> ContentComponent; // what belongs to it, for handlers
    bool ContentBoolean = false;
    std::string ContentString;
    int32_t ContentInteger = 0;
    Handle<SceneObject> ContentObject;
    Handle<SceneObject> HolderToControlActivity; // shown and hidden in its place
    bool IgnoreGrayscaleByTargetText = false;
    SelectableClickEvent OnClickEvent;

    bool interactable() const { return _interactable; }
    // Changing the flag must also reach what is already running: switched off during a hold, the
    // item has to stop its automatic clicks at once, and the test relies on that.
    void Setinteractable(bool value);
    void DoStateTransition(SelectionState state);
    void ControlRootAnimatorStates(SelectionState state);
    bool RootAnimatorIsEnabled() const { return _rootAnimatorIsEnabled; }
    void SetRootAnimatorIsEnabled(bool value);
    bool AutoClickIsRunning() const;
    std::string Text() const;
    void SetText(std::string_view text);
    void UpdateTextStyle();
    void ResetContextData(); // the whole number stays
    bool Active() const;
    void SetActive(bool active);
    RectTransform& rectTransform() const { return Rectangle(); }
    bool SetSpriteToTargetGraphics(std::string_view spriteId);
    void SetGrayScale(bool gray);
    // This goes by the tag alone and does not look at interactable, so the caller decides whether
    // a sound is due.
    void PlayClickedSound() const { GuiSoundController::PlaySound(SoundTag); }

    void OnPointerDown(PointerData* data) override;
    void OnPointerUp(PointerData* data) override;
    void OnPointerClick(PointerData* data) override;
    void OnPointerEnter(PointerData* data) override;
    void OnPointerExit(PointerData* data) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;

private:
    // Being static, it has no object of its own; the item comes in as a counted reference, which
    // keeps it from being freed between two clicks.
    static Routine AutoClicks(Ref<UISelectableItem> self);
    // The clip name is passed as a copy and the item not at all, so changing one of the animation
    // ids later does not alter a clip that has been started.
    static Routine PlayClip(Handle<Animation> animation, std::string clip);
    void StopAutoClicks();
    void Tint();
    void TellEnabled(bool enabled);

    bool _interactable = true, _rootAnimatorIsEnabled = true, _pointerDown = false, _inside = false;
    SelectionState _currentSelectionState = SelectionState::Normal;
    // Empty is not the same as Normal here: it marks that no clip has been asked for yet, which is
    // how the very first normal state can be told from a later return to it.
    std::optional<SelectionState> _previousState; // of the last clip asked for
    Ref<Job> _autoClicksJob, _playJob;
    // Code that works through this list sees the private flag as interactable and Setinteractable,
    // so a change made that way goes through the setter.
    BOOST_DESCRIBE_CLASS(UISelectableItem, (UiBehaviour),
                         (targetGraphic, ControlTargetGraphicColorByState, TintColors, OnPointerClickEventName,
                          AutoClicksFinishedEventName, EnableAutoClicks, AutoClicksStartDelay, AutoClicksRepeatInterval,
                          RootAnimator, NormalAnimationId, PressedAnimationId, HighlightedAnimationId,
                          DisabledAnimationId, ToNormalInstantlyAnimationId, PressedToHighlightedAnimationId,
                          TargetText, EnabledTargetTextStyle, DisabledTargetTextStyle, SoundTag, ContentComponent,
                          ContentBoolean, ContentString, ContentInteger, ContentObject, HolderToControlActivity,
                          IgnoreGrayscaleByTargetText, OnClickEvent, interactable, Setinteractable, SetActive),
                         (), ())
};

} // namespace orvanta
