#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"
#include "engine/ui/Fwd.h"

namespace orvanta {

// Makes pointer events from touches and the mouse. Disabling it locks the interface for pointers and keys.
class EventSystem : public Component {
public:
    EventSystem();
    ~EventSystem() override;
    static EventSystem* Current(); // the enabled one, or none
    int32_t DragThreshold() const { return _dragThreshold; }
    void SetDragThreshold(int32_t pixels) { _dragThreshold = pixels; }
    bool IsPointerOver(int32_t pointerId) const; // an element or a collider that hears pointer events
    bool AnyTouchOver() const;                   // the same, for any touch of this frame
    // Whether a tap there can't be meant for what lies there now: that has come or changed under the finger. `hit` may
    // be none, and the map takes the tap. Such a press ends in nothing.
    bool IsSurprised(Vector2 place, SceneObject* hit) const;
    static void Surprise(const SceneObject& window); // that opens now

    void Step(); // for Ui::StepInput
    void EngineSwitched(bool on) override;

private:
    struct Pointer;
    struct Tap {
        Vector2 Place;
        float Time = -1; // real seconds
        Handle<SceneObject> Taker;
    };
    std::shared_ptr<Pointer> PointerOf(int32_t id, Vector2 position);
    bool MayHaveMoved(Pointer& pointer, Vector2 place) const;
    void StepTouches();
    void StepMouse();
    void Move(Pointer& pointer, Vector2 position);
    void Hover(Pointer& pointer, SceneObject* hit);
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer, bool mayClick);
    void Leave(Pointer& pointer);
    void StopAll();

    int32_t _dragThreshold = 10;
    Tap _lastTap;
    std::vector<std::shared_ptr<Pointer>> _pointers; // a handler may end them all
    std::vector<int32_t> _over;                      // pointer ids, of this frame
};

} // namespace orvanta
