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
    // Gives the enabled one, or none.
    static EventSystem* Current();
    int32_t DragThreshold() const { return _dragThreshold; }
    void SetDragThreshold(int32_t pixels) { _dragThreshold = pixels; }
    // Finds an element or a collider that hears pointer events.
    bool IsPointerOver(int32_t pointerId) const;
    bool AnyTouchOver() const;

    void Step();
    void EngineSwitched(bool on) override;

private:
    struct Pointer;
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
    std::vector<std::shared_ptr<Pointer>> _pointers;
    std::vector<int32_t> _over;
};

} // namespace orvanta
