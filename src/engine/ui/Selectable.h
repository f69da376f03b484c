/*
 * Declares the base of controls that react to a pointer, with the looks they can take. Pointer
 * events, the interactable flag and the groups above decide the state, and the chosen transition
 * decides which of the colour, sprite or trigger settings is used. Derived classes change the
 * state's inputs, call Refresh, and may override DoStateTransition to show it in another way.
 */
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiBehaviour.h"
#include "engine/ui/input/PointerEvents.h"

namespace orvanta {

// The numbers are used as indices when a look is picked, so a new or moved state needs the same
// change in DoStateTransition.
enum class SelectionState : int32_t { Normal = 0, Highlighted = 1, Pressed = 2, Selected = 3, Disabled = 4 };
enum class StateTransition : int32_t { None = 0, ColorTint = 1, SpriteSwap = 2, Animation = 3 };
BOOST_DESCRIBE_ENUM(SelectionState, Normal, Highlighted, Pressed, Selected, Disabled)
BOOST_DESCRIBE_ENUM(StateTransition, None, ColorTint, SpriteSwap, Animation)

struct ColorBlock {
    // These are multiplied by ColorMultiplier before they reach the target graphic; with 1 they
    // are used as they stand.
    Color Normal{1, 1, 1, 1}, Highlighted{0.96f, 0.96f, 0.96f, 1}, Pressed{0.78f, 0.78f, 0.78f, 1};
    Color Selected{0.96f, 0.96f, 0.96f, 1}, Disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float ColorMultiplier = 1;
    float FadeDuration = 0.1f;
};
// There is no sprite for Normal: the image's own sprite serves, and an empty entry also leaves
// that one showing.
struct StateSprites {
    Handle<Sprite> Highlighted, Pressed, Selected, Disabled;
};
struct StateTriggers {
    std::string Normal = "Normal", Highlighted = "Highlighted", Pressed = "Pressed";
    std::string Selected = "Selected", Disabled = "Disabled";
};
BOOST_DESCRIBE_STRUCT(ColorBlock, (), (Normal, Highlighted, Pressed, Selected, Disabled, ColorMultiplier, FadeDuration))
BOOST_DESCRIBE_STRUCT(StateSprites, (), (Highlighted, Pressed, Selected, Disabled))
BOOST_DESCRIBE_STRUCT(StateTriggers, (), (Normal, Highlighted, Pressed, Selected, Disabled))

class Selectable : public UiBehaviour,
                   public IPointerEnter,
                   public IPointerExit,
                   public IPointerDown,
                   public IPointerUp {
public:
    bool Interactable() const { return _interactable; } // the own flag
    void SetInteractable(bool value);
    bool IsInteractable() const; // the own flag and all groups above
    StateTransition Transition() const { return _transition; }
    void SetTransition(StateTransition value);
    Handle<Graphic> TargetGraphic() const { return _target; }
    void SetTargetGraphic(const Handle<Graphic>& graphic);
    // These three are plain fields, so a change to them shows only at the next transition.
    ColorBlock Colors;
    StateSprites Sprites;
    StateTriggers Triggers;
    void OnPointerEnter(PointerData* data) override;
    void OnPointerExit(PointerData* data) override;
    void OnPointerDown(PointerData* data) override;
    void OnPointerUp(PointerData* data) override;

    static void GroupsChanged(const Transform& below); // a group's Interactable may have changed their state
    void EngineSwitched(bool on) override;
    void OnEnable() override; // derived classes call it from theirs

protected:
    SelectionState CurrentState() const;
    virtual void DoStateTransition(SelectionState state, bool instant);
    // Does nothing while switched off. With instant set, the state is shown again even if it is
    // the same.
    void Refresh(bool instant = false);
    void SetSelected(bool selected); // input fields alone

private:
    bool _interactable = true, _isPressed = false, _isInside = false, _isUnderMouse = false, _isSelected = false;
    StateTransition _transition = StateTransition::ColorTint;
    Handle<Graphic> _target;
    // An empty optional means that nothing is swapped; an empty handle inside it means that the
    // image had no sprite of its own.
    std::optional<Handle<Sprite>> _ownSprite; // what a sprite swap put aside
    std::optional<SelectionState> _shown;
};
BOOST_DESCRIBE_STRUCT(Selectable, (UiBehaviour),
                      (Interactable, SetInteractable, Transition, SetTransition, TargetGraphic, SetTargetGraphic,
                       Colors, Sprites, Triggers))

} // namespace orvanta
