/*
 * Gathers what the devices report and makes of it the state that holds for one frame. The
 * InputFeed functions queue reports as they come; Input::Step clears the changes of the last frame
 * and lets a Reader apply the queue in order. A report that would hide an earlier change of the
 * same finger, key or button stays queued for a later Step, so quick strokes aren't lost in slow
 * frames. If the mouse acts as touches, AddMouseTouches then adds the fingers it makes. All of it
 * lies in one static Devices, which the getters of Input read.
 */
#include "engine/ui/input/Input.h"

#include "engine/base/text/Strings.h"
#include "engine/ui/input/InputFeed.h"

namespace orvanta {
namespace {

struct Report { // what a device said
    enum class Kind : uint8_t { TouchDown, TouchMove, TouchUp, MouseMove, MouseButton, Wheel, Key };
    Kind Is;
    int32_t Id = 0; // finger, button or key
    bool Down = false;
    // Pixels, or the notches for a wheel report.
    Vector2 Place;
    float Pressure = 1;
    // A release that the user didn't make. It turns the left button's finger to Canceled and not
    // Ended, so it can't click.
    bool IsLost = false;
};

// Held lasts until the opposite report; WentDown and WentUp hold for one frame, until Settle.
struct Switch { // a key or mouse button in this frame
    bool Held = false, WentDown = false, WentUp = false, IsLost = false;
    bool Changed() const { return WentDown || WentUp; }
    void Set(bool down) {
        Held = down;
        (down ? WentDown : WentUp) = true;
    }
    void Settle() { WentDown = WentUp = false; }
};

// Rests on Control being the last of KeyCode: a key added after it would lie outside the arrays.
constexpr int32_t KeyCount = int32_t(KeyCode::Control) + 1;

struct Devices {
    // In order of arrival, with those that an earlier Step held back at the front.
    std::vector<Report> Coming;
    // Fingers are the real ones, which reports change; Shown has the mouse's fingers as well and
    // is what Touches gives out.
    std::vector<Touch> Fingers, Shown;
    Vector2 Mouse, Wheel;
    std::array<Switch, 3> Buttons;
    std::array<Switch, KeyCount> Keys;
    std::array<bool, KeyCount> Pressed{};               // as last reported: slow frames show a stroke later
    std::vector<Input::Keystroke> TypingToCome, Typing; // The second is of this frame.
    bool PressureSupported = false, MouseAsTouches = true, PressedByMouse = false;
    // Two fingers that the mouse makes: a pinch by the wheel, or a pair held side by side by the right button, which
    // turns as the mouse goes sideways.
    std::optional<TouchPhase> Pair;
    // PinchToCome gathers the pixels that the wheel has asked for and no pinch has shown yet.
    float PairDistance = 0, PairTurn = 0, PinchToCome = 0; // the turn is in degrees
    bool PairIsPinch = false;
    Vector2 PairPlace;
    // The phase of finger 0, which the left button makes; none while there is no such finger.
    std::optional<TouchPhase> LeftFinger;
    Vector2 LeftPlace;
};

Devices& State() {
    static Devices devices;
    return devices;
}

constexpr int32_t PairFingers[2] = {1, 2};

bool IsKey(const Devices& state, KeyCode key) {
    return state.Keys[size_t(key)].Held;
}

// Some systems tell of the right Alt, which writes signs, as of both.
bool IsCommand(const Devices& state) {
    // Asks Pressed and not Held: typing is judged as the report comes, before any Step has shown
    // the key.
    const auto isPressed = [&](KeyCode key) { return state.Pressed[size_t(key)]; };
    return isPressed(KeyCode::Control) && !isPressed(KeyCode::LeftAlt) && !isPressed(KeyCode::RightAlt);
}

// Applies a report, or gives false when this frame already shows a change of the same thing: one phase a frame.
class Reader {
public:
    // Made anew in each Step. Its waiting marks go with it, so what was held back gets another try
    // in the next frame.
    explicit Reader(Devices& state) : _state(state) {}

    bool Take(const Report& report) {
        switch (report.Is) {
        case Report::Kind::TouchDown:
        case Report::Kind::TouchMove:
        case Report::Kind::TouchUp:
            return TakeTouch(report);
        case Report::Kind::MouseMove:
            // A click counts where the mouse was, however slowly the frames come.
            _mouseWaits = _mouseWaits || std::ranges::any_of(_state.Buttons, &Switch::Changed);
            if (_mouseWaits) return false;
            _state.Mouse = report.Place;
            return true;
        case Report::Kind::MouseButton: {
            Switch& button = _state.Buttons[size_t(report.Id)];
            if (_mouseWaits || button.Changed()) {
                // What comes later happened after it.
                _mouseWaits = true;
                return false;
            }
            // A repeated state is no change: LoseMouse releases all three buttons, and those that
            // weren't held show nothing.
            if (button.Held != report.Down) button.Set(report.Down);
            button.IsLost = report.IsLost;
            _state.PressedByMouse = _state.PressedByMouse || report.Down;
            return true;
        }
        case Report::Kind::Wheel:
            // Turns add up within the frame and don't wait for anything.
            _state.Wheel += report.Place;
            return true;
        default:
            return TakeKey(report);
        }
    }

private:
    bool TakeTouch(const Report& report) {
        if (std::find(_waiting.begin(), _waiting.end(), report.Id) != _waiting.end()) return false;
        const auto touch = std::find_if(_state.Fingers.begin(), _state.Fingers.end(),
                                        [&](const Touch& finger) { return finger.FingerId == report.Id; });
        if (report.Is == Report::Kind::TouchDown) {
            // The finger shows Began for this whole frame; its moves and its lifting wait for the
            // next.
            _waiting.push_back(report.Id);
            if (touch != _state.Fingers.end()) return false; // still shown as ended
            _state.PressedByMouse = false;
            _state.Fingers.push_back({report.Id, TouchPhase::Began, report.Place, report.Pressure, 1});
            return true;
        }
        // Nobody saw this finger come.
        if (touch == _state.Fingers.end()) return true;
        touch->Position = report.Place;
        touch->Pressure = report.Pressure;
        // Several moves in a frame leave the last place. A lift after them turns Moved into Ended,
        // and then the finger's later reports wait.
        touch->Phase = report.Is == Report::Kind::TouchMove ? TouchPhase::Moved : TouchPhase::Ended;
        if (report.Is == Report::Kind::TouchUp) _waiting.push_back(report.Id);
        return true;
    }

    // Once a report waits, so do the later ones of its key: a release that overtook its press would leave the key held.
    bool TakeKey(const Report& report) {
        Switch& key = _state.Keys[size_t(report.Id)];
        // Repeats of a held key are no change: they are used up here without a new WentDown.
        const bool isChange = key.Held != report.Down;
        if (_waitingKeys[size_t(report.Id)] || (isChange && key.Changed())) {
            _waitingKeys[size_t(report.Id)] = true;
            return false;
        }
        if (isChange) key.Set(report.Down);
        return true;
    }

    Devices& _state;
    std::vector<int32_t> _waiting; // fingers whose further reports belong to the next frame
    std::array<bool, KeyCount> _waitingKeys{};
    bool _mouseWaits = false;
};

// Carries the left button through the phases of a touch: Began, then Moved or Stationary, then
// Ended or Canceled for one frame, after which the finger is gone. The comparison with Ended rests
// on Canceled standing after it in TouchPhase.
void StepLeftFinger(Devices& state) {
    const Switch& left = state.Buttons[0];
    if (left.WentDown) {
        state.LeftFinger = TouchPhase::Began;
    } else if (state.LeftFinger && (*state.LeftFinger >= TouchPhase::Ended || !left.Held)) {
        if (*state.LeftFinger >= TouchPhase::Ended)
            state.LeftFinger.reset();
        else
            state.LeftFinger = left.IsLost ? TouchPhase::Canceled : TouchPhase::Ended;
    } else if (state.LeftFinger) {
        state.LeftFinger = Length(state.Mouse - state.LeftPlace) > 0 ? TouchPhase::Moved : TouchPhase::Stationary;
    }
    // Noted even without a finger, as the next Step measures its movement from here.
    state.LeftPlace = state.Mouse;
}

void StepPair(Devices& state) {
    // The fingers of a pinch begin far apart, or they would run out of room.
    constexpr float startDistance = 10000, pinchOfNotch = 50, sideBySide = 80, turnOfPixel = 0.3f;
    const Switch &left = state.Buttons[0], &right = state.Buttons[1];
    // One notch is 50 pixels of pinch; turns made while the left or right button is held don't
    // count.
    if (!right.Held && !left.Held) state.PinchToCome += state.Wheel.y * pinchOfNotch;
    if (state.PairIsPinch && (left.WentDown || right.WentDown)) { // Beside the wheel's fingers its click would be lost.
        state.Pair.reset();
        state.PinchToCome = 0;
    }
    // Ended has been shown for a frame. A new pair may begin in this same step.
    if (state.Pair == TouchPhase::Ended) state.Pair.reset();
    if (!state.Pair) {
        // The right button begins a pair at once. The wheel has to wait while the left finger is
        // there, but its way is kept in PinchToCome.
        if (!right.WentDown && (state.PinchToCome == 0 || state.LeftFinger)) return;
        state.Pair = TouchPhase::Began;
        state.PairIsPinch = !right.WentDown;
        state.PairPlace = state.Mouse;
        state.PairTurn = 0;
        state.PairDistance = state.PairIsPinch ? startDistance : sideBySide;
        // Began shows the starting distance alone. One notch thus takes three frames: Began at
        // 10000, Moved at 10050, and Ended when no more has come.
        return;
    }
    if (state.PairIsPinch) {
        state.Pair = state.PinchToCome == 0 ? TouchPhase::Ended : TouchPhase::Moved;
        // At zero the fingers meet; below it they would change sides and spread again.
        state.PairDistance = std::max(0.0f, state.PairDistance + state.PinchToCome);
        state.PinchToCome = 0;
        return;
    }
    const bool moved = Length(state.Mouse - state.PairPlace) > 0;
    // 100 pixels to the right turn the pair by 30 degrees. As PairPlace follows the mouse, the
    // pair also travels with it.
    state.PairTurn += (state.Mouse.x - state.PairPlace.x) * turnOfPixel;
    state.PairPlace = state.Mouse;
    state.Pair = !right.Held ? TouchPhase::Ended : moved ? TouchPhase::Moved : TouchPhase::Stationary;
}

void AddMouseTouches(Devices& state) {
    StepLeftFinger(state);
    StepPair(state);
    if (state.LeftFinger) state.Shown.push_back({0, *state.LeftFinger, state.LeftPlace, 1, 1});
    if (!state.Pair) return;
    const float turn = state.PairTurn * Maths::ToRadians;
    const Vector2 across = Vector2{std::cos(turn), std::sin(turn)} * state.PairDistance;
    // A pinch has its first finger at the mouse, while a pair has the mouse in its middle. At
    // (500, 300) without a turn, the pair lies at x 460 and 540, the pinch at 500 and 10500.
    const Vector2 first = state.PairPlace - across * (state.PairIsPinch ? 0 : 0.5f);
    state.Shown.push_back({PairFingers[0], *state.Pair, first, 1, 1});
    state.Shown.push_back({PairFingers[1], *state.Pair, first + across, 1, 1});
}

} // namespace

std::span<const Touch> Input::Touches() {
    // A view into the state: the next Step writes over it, so copy what must last longer.
    return State().Shown;
}

bool Input::TouchPressureSupported() {
    return State().PressureSupported;
}

Vector2 Input::MousePosition() {
    return State().Mouse;
}

bool Input::MouseButton(int32_t button) {
    return button >= 0 && button < 3 && State().Buttons[size_t(button)].Held;
}

bool Input::MouseButtonDown(int32_t button) {
    // Here and in MouseButtonUp the caller must keep the button within 0 to 2; MouseButton gives
    // false for others.
    return State().Buttons[size_t(button)].WentDown;
}

bool Input::MouseButtonUp(int32_t button) {
    return State().Buttons[size_t(button)].WentUp;
}

bool Input::PressedByMouse() {
    return State().PressedByMouse;
}

Vector2 Input::WheelNotches() {
    return State().Wheel;
}

float Input::AxisValue(std::string_view name) {
    const Devices& state = State();
    // Gives -1, 0 or 1: opposite keys cancel out, and two keys of one side count as one.
    const auto axis = [&](KeyCode more, KeyCode alsoMore, KeyCode less, KeyCode alsoLess) {
        return float(IsKey(state, more) || IsKey(state, alsoMore)) -
               float(IsKey(state, less) || IsKey(state, alsoLess));
    };
    if (name == "Horizontal") return axis(KeyCode::Right, KeyCode::D, KeyCode::Left, KeyCode::A);
    if (name == "Vertical") return axis(KeyCode::Up, KeyCode::W, KeyCode::Down, KeyCode::S);
    // One notch gives 0.1.
    if (name == "Mouse ScrollWheel") return state.Wheel.y * 0.1f;
    return 0;
}

bool Input::Key(KeyCode key) {
    return IsKey(State(), key);
}

bool Input::KeyDown(KeyCode key) {
    return State().Keys[size_t(key)].WentDown;
}

bool Input::AnyKey() {
    const auto held = [](const Switch& one) { return one.Held; };
    const Devices& state = State();
    return std::any_of(state.Keys.begin(), state.Keys.end(), held) ||
           std::any_of(state.Buttons.begin(), state.Buttons.end(), held);
}

bool Input::AnyKeyDown() {
    const auto down = [](const Switch& one) { return one.WentDown; };
    const Devices& state = State();
    return std::any_of(state.Keys.begin(), state.Keys.end(), down) ||
           std::any_of(state.Buttons.begin(), state.Buttons.end(), down);
}

// Forgets what is held, without showing a release. A key that is still down and reports again
// counts as a new press.
void Input::ResetAxes() {
    Devices& state = State();
    state.Keys.fill({});
    state.Buttons.fill({});
    state.Wheel = {};
}

bool Input::MouseAsTouches() {
    return State().MouseAsTouches;
}

void Input::SetMouseAsTouches(bool value) {
    State().MouseAsTouches = value;
}

bool Input::IsMadeUp(int32_t fingerId) {
    // Without a pair, 1 and 2 are the ids of real fingers. Finger 0 of the left button isn't
    // counted here, as it presses like a real one.
    return State().Pair && (fingerId == PairFingers[0] || fingerId == PairFingers[1]);
}

std::span<const Input::Keystroke> Input::Typing() {
    return State().Typing;
}

void Input::UseUp(KeyCode key) {
    // Held stays, so Key still gives true.
    State().Keys[size_t(key)].WentDown = false;
}

void Input::Step() {
    Devices& state = State();
    // Ended touches have been shown for one frame. They must go before the reports are read, or a
    // new contact with the same id would have to wait.
    std::erase_if(state.Fingers, [](const Touch& touch) {
        return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled;
    });
    // The phase of a finger that reports nothing; the reports read below replace it.
    for (Touch& touch : state.Fingers) touch.Phase = TouchPhase::Stationary;
    for (Switch& button : state.Buttons) button.Settle();
    for (Switch& key : state.Keys) key.Settle();
    state.Wheel = {};
    // The whole batch at once: unlike key changes, keystrokes aren't held back, so two strokes of
    // one key can come in the same frame.
    state.Typing = std::exchange(state.TypingToCome, {});
    Reader reader(state);
    // The test does the work: Take applies the report, and one that it refuses stays in the queue
    // in its order.
    std::erase_if(state.Coming, [&](const Report& report) { return reader.Take(report); });
    state.Shown = state.Fingers;
    // Also runs after MouseAsTouches is turned off, so that fingers already shown still come to
    // their end.
    if (state.MouseAsTouches || state.LeftFinger || state.Pair) AddMouseTouches(state);
}

void InputFeed::TouchDown(int32_t finger, Vector2 pixels, float pressure) {
    // Any pressure other than 1 shows that the device measures it, and that stays known.
    State().PressureSupported = State().PressureSupported || pressure != 1;
    State().Coming.push_back({Report::Kind::TouchDown, finger, true, pixels, pressure});
}

void InputFeed::TouchMove(int32_t finger, Vector2 pixels, float pressure) {
    State().Coming.push_back({Report::Kind::TouchMove, finger, true, pixels, pressure});
}

void InputFeed::TouchUp(int32_t finger, Vector2 pixels) {
    State().Coming.push_back({Report::Kind::TouchUp, finger, false, pixels, 1});
}

void InputFeed::MouseMove(Vector2 pixels) {
    State().Coming.push_back({Report::Kind::MouseMove, 0, false, pixels, 1});
}

void InputFeed::MouseButton(int32_t button, bool down) {
    // Other buttons are dropped here, since the Reader uses the number as an index unchecked.
    if (button >= 0 && button < 3) State().Coming.push_back({Report::Kind::MouseButton, button, down, {}, 1});
}

void InputFeed::LoseMouse() {
    // Down stays false, so these are releases, told apart from real ones by IsLost.
    for (int32_t button = 0; button < 3; ++button)
        State().Coming.push_back({.Is = Report::Kind::MouseButton, .Id = button, .IsLost = true});
}

void InputFeed::Wheel(Vector2 notches) {
    State().Coming.push_back({Report::Kind::Wheel, 0, false, notches, 1});
}

void InputFeed::Key(KeyCode key, bool down) {
    if (key == KeyCode::None) return;
    Devices& state = State();
    // Noted before the keystroke is made, which asks for Control and Shift as they are now. Each
    // report of a key down adds a keystroke, repeats included.
    state.Pressed[size_t(key)] = down;
    if (down) state.TypingToCome.push_back({key, IsCommand(state), state.Pressed[size_t(KeyCode::LeftShift)], {}});
    state.Coming.push_back({Report::Kind::Key, int32_t(key), down});
}

void InputFeed::Text(std::string_view typed) {
    if (IsCommand(State())) return; // Other keyboards than the Latin ones write their letter, too.
    State().TypingToCome.push_back({KeyCode::None, false, false, Strings::Repaired(typed)});
}

void InputFeed::Clear() {
    // Drops queued reports too and sets MouseAsTouches back to true. Touches vanish without an
    // Ended.
    State() = {};
}

} // namespace orvanta
