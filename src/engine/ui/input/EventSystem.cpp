/*
 * Turns the touches and mouse state of a frame into calls of the pointer interfaces on scene
 * objects. Step empties the list of pointers over the interface and then walks the touches and the
 * mouse. A pointer goes through Move, which finds the hit and tells of exits and enters, then
 * Press, Drag and Release, and Leave when it goes away. Between frames its state lives in a
 * Pointer record, one for a finger or mouse button. Handlers run in the midst of this and may
 * disable the system, so records are held by shared pointers and the active state is asked again
 * between pointers.
 */
#include "engine/ui/input/EventSystem.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Gui.h"
#include "engine/ui/InputField.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/input/PointerEvents.h"
#include "engine/ui/input/PointerHits.h"

namespace orvanta {

static const Registered<EventSystem> registered;

namespace {

// Enabled systems, the latest at the back. The pointers are bare, so both switching off and the
// destructor must take them out.
std::vector<EventSystem*>& Systems() {
    static std::vector<EventSystem*> systems;
    return systems;
}

struct Newcomer { // a window that nobody can have seen yet
    Handle<const SceneObject> Window;
    float CameAt; // real seconds

    bool IsNew() const {
        constexpr float timeToSee = 0.25f;
        return Time::Real() - CameAt < timeToSee;
    }
    // Climbs from the object to the root; the window itself counts as held, and no object gives
    // false.
    bool Holds(const SceneObject* object) const {
        const Transform* at = object ? &object->GetTransform() : nullptr;
        while (at && &at->GetSceneObject() != Window.Get()) at = at->Parent();
        return at != nullptr;
    }
};

// Shared by all systems, since Surprise is static. Old entries go when the next window opens.
std::vector<Newcomer>& Newcomers() {
    static std::vector<Newcomer> newcomers;
    return newcomers;
}

// To every active component with the interface; an error ends the call of that one alone.
template <class Interface>
void Send(const Handle<SceneObject>& object, void (Interface::*event)(PointerData*), PointerData& data) {
    const Ref<SceneObject> target = object.Lock();
    if (!target || target->IsEnding()) return;
    const std::vector<Component*> components = target->GetComponents<Component>();
    // Strong references, taken before the first call: a handler may remove or destroy components
    // of this very object.
    const std::vector<Ref<Component>> hearers(components.begin(), components.end());
    for (const Ref<Component>& hearer : hearers) {
        auto* interface = static_cast<Interface*>(CastComponent<Interface>(*hearer));
        // Asked right before the call, as an earlier hearer may have destroyed or disabled this
        // one.
        if (!interface || hearer->IsDestroyed() || !hearer->IsActiveAndEnabled()) continue;
        try {
            (interface->*event)(&data);
        } catch (...) {
            Log::Write(
                std::make_exception_ptr(Error(target->Path() + ": a pointer event failed", std::current_exception())),
                hearer.get());
        }
    }
}

// For the click: OnPointerUp goes out just before it and may have ended or hidden the object.
bool IsAlive(const Handle<SceneObject>& object) {
    return object && !object->IsEnding() && object->ActiveInHierarchy();
}

} // namespace

// Fingers keep their own ids; the mouse buttons are -1 left, -2 right and -3 middle.
struct EventSystem::Pointer {
    int32_t Id = 0;
    Ref<PointerData> Data = New<PointerData>();
    std::vector<Handle<SceneObject>> Entered; // outermost first
    // Found when the press begins. Each is emptied once its event is sent or can't come any more,
    // so nothing is told twice.
    Handle<SceneObject> Down, Click, Drag;
    Vector3 HitPoint;
    uint32_t SeenCanvases = 0;
    bool IsPressed = false, IsTaken = false; // taken: by a debug panel, or by nobody
};

// A still mouse over still canvases costs nothing.
bool EventSystem::MayHaveMoved(Pointer& pointer, Vector2 place) const {
    const uint32_t canvases = CanvasTree::Revision();
    // The exchange stands first so that it always runs; behind another test that is true, the new
    // revision would go unnoted and count again.
    return std::exchange(pointer.SeenCanvases, canvases) != canvases || pointer.Data->Hovered.IsLost() ||
           pointer.Data->Position.x != place.x || pointer.Data->Position.y != place.y;
}

EventSystem::EventSystem() = default;
EventSystem::~EventSystem() {
    std::erase(Systems(), this);
}

EventSystem* EventSystem::Current() {
    return Systems().empty() ? nullptr : Systems().back();
}

void EventSystem::EngineSwitched(bool on) {
    // It leaves the list before StopAll, so handlers called from there no longer get it from
    // Current. When switched on, the same line keeps it from standing in the list twice.
    std::erase(Systems(), this);
    if (on) return Systems().push_back(this);
    StopAll();
    if (InputField* field = InputField::Focused()) field->Deactivate(false);
}

bool EventSystem::IsPointerOver(int32_t pointerId) const {
    // Any negative id asks for the mouse, which is noted as -1: -2 and -3 get the same answer.
    return std::find(_over.begin(), _over.end(), pointerId < 0 ? -1 : pointerId) != _over.end();
}

bool EventSystem::AnyTouchOver() const {
    return std::any_of(_over.begin(), _over.end(), [](int32_t id) { return id >= 0; });
}

std::shared_ptr<EventSystem::Pointer> EventSystem::PointerOf(int32_t id, Vector2 position) {
    for (const std::shared_ptr<Pointer>& pointer : _pointers)
        if (pointer->Id == id) return pointer;
    const auto made = std::make_shared<Pointer>();
    made->Id = id;
    made->Data->PointerId = id;
    // Starting at the place itself makes the first Delta zero, not a leap from elsewhere.
    made->Data->Position = position;
    _pointers.push_back(made);
    return made;
}

void EventSystem::Step() {
    // A handler may destroy it.
    const Ref<EventSystem> self(this);
    _over.clear();
    StepTouches();
    // A touch handler may have disabled the system.
    if (IsActiveAndEnabled()) StepMouse();
}

void EventSystem::StepTouches() {
    const std::vector<Touch> touches(Input::Touches().begin(), Input::Touches().end());
    for (const Touch& touch : touches) {
        if (!IsActiveAndEnabled()) return;
        const bool ends = touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled;
        // The touch only tells the map whether the mouse is over the interface.
        if (Input::IsMadeUp(touch.FingerId)) {
            CanvasHit hit;
            // Asked at the mouse and not at the touch: the second finger of a pinch begins 10000
            // pixels away.
            if (PointerHits::Find(Input::MousePosition(), hit)) _over.push_back(touch.FingerId);
            continue;
        }
        // Keeps the record alive for this pass, as a handler that disables the system empties
        // _pointers.
        const std::shared_ptr<Pointer> held = PointerOf(touch.FingerId, touch.Position);
        Pointer& pointer = *held;
        if (touch.Phase != TouchPhase::Stationary || pointer.Data->Hovered.IsLost()) Move(pointer, touch.Position);
        // After Move, since the press takes its target from Hovered. Drag comes before Release, so
        // the last stretch of a drag is still told.
        if (touch.Phase == TouchPhase::Began) Press(pointer);
        if (pointer.IsPressed) Drag(pointer);
        if (pointer.Data->Hovered || pointer.IsTaken) _over.push_back(touch.FingerId);
        if (!ends) continue;
        // A canceled touch gets its up and end of drag, but no click.
        Release(pointer, touch.Phase == TouchPhase::Ended);
        Leave(pointer);
        std::erase(_pointers, held);
    }
}

// Each button is a pointer of its own; where the mouse is, the left one tells.
void EventSystem::StepMouse() {
    const Vector2 place = Input::MousePosition(), notches = Input::WheelNotches();
    if (!Input::MouseAsTouches()) {
        for (int32_t button = 0; button < 3; ++button) {
            if (!IsActiveAndEnabled()) return;
            const bool isHeld =
                Input::MouseButton(button) || Input::MouseButtonDown(button) || Input::MouseButtonUp(button);
            // The right and middle buttons are followed only while in use; the left one always, as
            // it also carries the hovering.
            if (button > 0 && !isHeld) continue;
            const std::shared_ptr<Pointer> held = PointerOf(-1 - button, place);
            Pointer& pointer = *held;
            pointer.Data->Button = PointerButton(button);
            // A held button moves even at rest: that brings Delta back to zero, and Drag then has
            // nothing to tell.
            if (isHeld || MayHaveMoved(pointer, place)) Move(pointer, place);
            if (Input::MouseButtonDown(button)) Press(pointer);
            if (pointer.IsPressed) Drag(pointer);
            if (Input::MouseButtonUp(button)) Release(pointer, true);
            if (button == 0 && (pointer.Data->Hovered || pointer.IsTaken)) _over.push_back(-1);
            if (button > 0 && !Input::MouseButton(button)) Leave(pointer);
        }
    } else if (std::any_of(_pointers.begin(), _pointers.end(), [](const auto& pointer) { return pointer->Id < 0; })) {
        // Ends finger presses too, without clicks. The mouse's records are gone afterwards, so
        // this doesn't repeat in the next frame.
        StopAll(); // the mouse became a finger
    }
    if (notches.x == 0 && notches.y == 0) return;
    CanvasHit hit;
    if (!PointerHits::Find(place, hit)) return;
    // A record of its own, so the wheel leaves the state of a running press alone.
    const Ref<PointerData> data = New<PointerData>();
    data->Position = place;
    data->WheelDelta = notches;
    data->Hovered = hit.Object;
    Send(PointerHits::Hearer<IWheel>(hit.Object.Get()), &IWheel::OnWheel, *data);
}

void EventSystem::Move(Pointer& pointer, Vector2 position) {
    const Ref<PointerData> data = pointer.Data;
    data->Delta = position - data->Position;
    data->Position = position;
    CanvasHit hit;
    // Settled only between presses: a panel that appears under a held pointer doesn't take it, and
    // a press refused by Press stays refused until it ends.
    if (!pointer.IsPressed) pointer.IsTaken = Gui::TakesPress(position);
    if (!pointer.IsTaken) PointerHits::Find(position, hit);
    pointer.HitPoint = hit.Point;
    Hover(pointer, hit.Object.Get());
}

// An object is entered while the hit is itself or anything below it.
void EventSystem::Hover(Pointer& pointer, SceneObject* hit) {
    const Ref<PointerData> data = pointer.Data;
    data->Hovered = hit;
    std::vector<Handle<SceneObject>> chain;
    for (Transform* at = hit ? &hit->GetTransform() : nullptr; at; at = at->Parent())
        chain.insert(chain.begin(), &at->GetSceneObject());
    // From A/B/C to A/D the common part is 1: C and B are left, innermost first, then D is
    // entered. A stays entered and hears nothing.
    size_t common = 0;
    while (common < chain.size() && common < pointer.Entered.size() && chain[common] == pointer.Entered[common])
        ++common;
    // Stored before any event goes out, as a handler that disables the system comes back into this
    // method through StopAll.
    const std::vector<Handle<SceneObject>> former = std::exchange(pointer.Entered, chain);
    for (size_t i = former.size(); i > common; --i) Send(former[i - 1], &IPointerExit::OnPointerExit, *data);
    for (size_t i = common; i < chain.size(); ++i) Send(chain[i], &IPointerEnter::OnPointerEnter, *data);
}

void EventSystem::Surprise(const SceneObject& window) {
    std::erase_if(Newcomers(), [](const Newcomer& one) { return !one.IsNew(); });
    Newcomers().push_back({Handle<const SceneObject>(&window), Time::Real()});
}

bool EventSystem::IsSurprised(Vector2 place, SceneObject* hit) const {
    constexpr float doubleTap = 0.4f;
    const auto holdsHit = [hit](const Newcomer& one) { return one.IsNew() && one.Window && one.Holds(hit); };
    if (std::ranges::any_of(Newcomers(), holdsHit)) return true;
    // A Time of -1 means no tap yet. With a threshold of 10, a second tap counts as a repeat
    // within 0.4 seconds and less than 20 pixels away.
    const bool repeats = _lastTap.Time >= 0 && Time::Real() - _lastTap.Time < doubleTap &&
                         Length(place - _lastTap.Place) < float(2 * std::max(1, _dragThreshold));
    // A repeat is refused if its first taker is gone or another would take it now, such as a
    // button that the first tap brought up. A first tap that nobody took counts as well.
    return repeats && (_lastTap.Taker.IsLost() || _lastTap.Taker != PointerHits::Hearer<IPointerClick>(hit));
}

void EventSystem::Press(Pointer& pointer) {
    if (!pointer.IsTaken && IsSurprised(pointer.Data->Position, pointer.Data->Hovered.Get())) {
        pointer.IsTaken = true;
        // Without a hovered object the new record has no hit, so the press finds no hearers, yet
        // it lasts until the release.
        Hover(pointer, nullptr);
    }
    // A record for each press: hearers may keep it.
    const Ref<PointerData> data = New<PointerData>();
    data->PointerId = pointer.Id;
    data->Button = pointer.Data->Button;
    data->Position = data->PressPosition = pointer.Data->Position;
    data->Hovered = data->PressHit = pointer.Data->Hovered;
    data->PressWorldPosition = pointer.HitPoint;
    pointer.Data = data;
    pointer.IsPressed = true;
    // All hearers are looked up before the first event, since OnPointerDown may change what lies
    // there.
    SceneObject* hit = data->PressHit.Get();
    pointer.Down = PointerHits::Hearer<IPointerDown>(hit);
    pointer.Click = PointerHits::Hearer<IPointerClick>(hit);
    pointer.Drag = PointerHits::Hearer<IDrag>(hit);
    if (!pointer.Drag) pointer.Drag = PointerHits::Hearer<IBeginDrag>(hit);
    const Handle<SceneObject> mayDrag = PointerHits::Hearer<IPotentialDrag>(hit);
    Send(pointer.Down, &IPointerDown::OnPointerDown, *data);
    if (!pointer.IsPressed) return; // the interface was locked meanwhile
    Send(mayDrag, &IPotentialDrag::OnPotentialDrag, *data);
}

void EventSystem::Drag(Pointer& pointer) {
    const Ref<PointerData> data = pointer.Data;
    if (!pointer.Drag) return;
    if (!data->Dragging) {
        const Vector2 place = data->Position, way = place - data->PressPosition;
        const auto threshold = float(std::max(1, _dragThreshold));
        if (Length(way) < threshold) return;
        // A drag takes the press over: the pressed object gets its up now, and no click can
        // follow.
        Send(std::exchange(pointer.Down, {}), &IPointerUp::OnPointerUp, *data);
        pointer.Click = {};
        data->Dragging = true;
        // It begins where the finger passed the threshold: a slow frame comes long after.
        data->Delta = way * (threshold / Length(way));
        data->Position = data->PressPosition + data->Delta;
        Send(pointer.Drag, &IBeginDrag::OnBeginDrag, *data);
        data->Delta = place - data->Position;
        data->Position = place;
    } else if (data->Delta.x == 0 && data->Delta.y == 0) {
        return;
    }
    // If OnBeginDrag ended the press, Release has emptied Drag and this reaches nobody.
    Send(pointer.Drag, &IDrag::OnDrag, *data);
}

void EventSystem::Release(Pointer& pointer, bool mayClick) {
    // A second call for the same press does nothing, also when a handler below causes it through
    // StopAll.
    if (!std::exchange(pointer.IsPressed, false)) return;
    const Ref<PointerData> data = pointer.Data;
    const Handle<SceneObject> click = std::exchange(pointer.Click, {}), drag = std::exchange(pointer.Drag, {});
    const Handle<SceneObject> hearer = PointerHits::Hearer<IPointerClick>(data->Hovered.Get());
    // Noted before the events: if the click destroys its taker, IsSurprised finds it lost at the
    // next tap.
    if (mayClick && !data->Dragging && !pointer.IsTaken) _lastTap = {data->Position, Time::Real(), click};
    Send(std::exchange(pointer.Down, {}), &IPointerUp::OnPointerUp, *data);
    // A click needs the same hearer at press and release: whoever slides off a button before
    // lifting doesn't click it.
    if (mayClick && IsAlive(click) && click == hearer) Send(click, &IPointerClick::OnPointerClick, *data);
    if (data->Dragging) {
        Send(drag, &IEndDrag::OnEndDrag, *data);
        // Still true during OnEndDrag, so its hearer can see that a drag was on.
        data->Dragging = false;
    }
    InputField::PressEnded(data->PressHit.Get());
}

void EventSystem::Leave(Pointer& pointer) {
    Hover(pointer, nullptr);
}

void EventSystem::StopAll() {
    // Emptied first, so that a nested call finds nothing left to end.
    const std::vector<std::shared_ptr<Pointer>> pointers = std::exchange(_pointers, {});
    for (const std::shared_ptr<Pointer>& pointer : pointers) {
        Release(*pointer, false);
        Leave(*pointer);
    }
}

} // namespace orvanta
