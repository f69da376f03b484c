// The window's events, as SDL tells them, and the cursor's picture.
#include "engine/draw/Texture.h"
#include "engine/scene/Application.h"
#include "engine/scene/Screen.h"
#include "engine/ui/input/InputFeed.h"

#include <SDL.h>

namespace orvanta {
namespace {

struct SystemKey {
    SDL_Keycode Code;
    KeyCode Key;
};
// Several system keys share one of ours: both Shifts, both Enters, and Ctrl with the Command or
// Windows key. The two Alts stay apart, since the right one writes letters on some keyboards.
constexpr SystemKey SystemKeys[] = {{SDLK_ESCAPE, KeyCode::Escape},
                                    {SDLK_AC_BACK, KeyCode::Escape},
                                    {SDLK_RETURN, KeyCode::Enter},
                                    {SDLK_KP_ENTER, KeyCode::Enter},
                                    {SDLK_SPACE, KeyCode::Space},
                                    {SDLK_LSHIFT, KeyCode::LeftShift},
                                    {SDLK_RSHIFT, KeyCode::LeftShift},
                                    {SDLK_LALT, KeyCode::LeftAlt},
                                    {SDLK_RALT, KeyCode::RightAlt},
                                    {SDLK_UP, KeyCode::Up},
                                    {SDLK_DOWN, KeyCode::Down},
                                    {SDLK_LEFT, KeyCode::Left},
                                    {SDLK_RIGHT, KeyCode::Right},
                                    {SDLK_LEFTBRACKET, KeyCode::LeftBracket},
                                    {SDLK_RIGHTBRACKET, KeyCode::RightBracket},
                                    {SDLK_BACKSPACE, KeyCode::Backspace},
                                    {SDLK_DELETE, KeyCode::Delete},
                                    {SDLK_HOME, KeyCode::Home},
                                    {SDLK_END, KeyCode::End},
                                    {SDLK_LCTRL, KeyCode::Control},
                                    {SDLK_RCTRL, KeyCode::Control},
                                    {SDLK_LGUI, KeyCode::Control},
                                    {SDLK_RGUI, KeyCode::Control}};

// By the letter that the key writes. A Russian keyboard has no Latin one: there the key's place counts.
KeyCode KeyOf(const SDL_Keysym& pressed) {
    // Codes below this are Latin letters and signs, which count as what they are. The Russian
    // letter 0x432 is above it; on the place of D it gives A + 3, which is D. A comma on the place
    // of M is 0x2C and stays None.
    constexpr SDL_Keycode endOfLatin = 0x250;
    const SDL_Keycode code = pressed.sym;
    for (const SystemKey& key : SystemKeys)
        if (key.Code == code) return key.Key;
    // These ranges work by counting on from the first key, so the digits, letters and F keys must
    // stand in unbroken order in KeyCode.
    if (code >= SDLK_0 && code <= SDLK_9) return KeyCode(int32_t(KeyCode::Digit0) + code - SDLK_0);
    if (code >= SDLK_a && code <= SDLK_z) return KeyCode(int32_t(KeyCode::A) + code - SDLK_a);
    if (code >= SDLK_F1 && code <= SDLK_F6) return KeyCode(int32_t(KeyCode::F1) + code - SDLK_F1);
    if (code >= endOfLatin && pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z)
        return KeyCode(int32_t(KeyCode::A) + pressed.scancode - SDL_SCANCODE_A);
    return KeyCode::None;
}

Vector2 FromWindow(float x, float y) { // window points, y down -> pixels, y up
    int width = 0, height = 0;
    if (SDL_Window* window = Application::NativeWindow()) SDL_GetWindowSize(window, &width, &height);
    const auto pixelsWide = float(Screen::Width()), pixelsHigh = float(Screen::Height());
    // Window points and pixels differ on dense screens. In a window of 400 by 200 with 800 by 400
    // pixels, the point (100, 50) becomes (200, 300). Without a window the size is 0, and the 1
    // keeps the division possible.
    return {x * pixelsWide / float(std::max(1, width)), pixelsHigh - y * pixelsHigh / float(std::max(1, height))};
}

// Call it once for an event, because an ending finger frees its place here, though its number is
// still returned.
int32_t FingerOf(SDL_FingerID id, bool ends) { // the system's numbers are any; ours count from 0
    static std::vector<std::optional<SDL_FingerID>> fingers;
    // A known finger is looked up first, or it would get a second number while moving. A new one
    // takes the lowest free place: with 0 and 1 down, lifting 0 lets the next finger be 0 again.
    auto place = std::find(fingers.begin(), fingers.end(), std::optional(id));
    if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), std::nullopt);
    if (place == fingers.end()) place = fingers.insert(fingers.end(), id);
    *place = ends ? std::nullopt : std::optional(id);
    return int32_t(place - fingers.begin());
}

void TakeFinger(const SDL_TouchFingerEvent& event) {
    // SDL gives fingers as shares of the window from its top left corner, so no window size is
    // needed: 0.25 down in 400 pixels is 300 from the bottom.
    const Vector2 place{event.x * float(Screen::Width()), (1 - event.y) * float(Screen::Height())};
    const int32_t finger = FingerOf(event.fingerId, event.type == SDL_FINGERUP);
    // A pressure of 0 is taken as a full press.
    const float pressure = event.pressure > 0 ? event.pressure : 1;
    if (event.type == SDL_FINGERDOWN) InputFeed::TouchDown(finger, place, pressure);
    if (event.type == SDL_FINGERMOTION) InputFeed::TouchMove(finger, place, pressure);
    if (event.type == SDL_FINGERUP) InputFeed::TouchUp(finger, place);
}

void TakeButton(const SDL_MouseButtonEvent& event) {
    const int32_t button = event.button == SDL_BUTTON_LEFT     ? 0
                           : event.button == SDL_BUTTON_RIGHT  ? 1
                           : event.button == SDL_BUTTON_MIDDLE ? 2
                                                               : -1;
    // A finger tells for itself.
    if (event.which == SDL_TOUCH_MOUSEID || button < 0) return;
    // The place goes in first, so the button acts where this event happened even if no motion was
    // told before it.
    InputFeed::MouseMove(FromWindow(float(event.x), float(event.y)));
    InputFeed::MouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
}

void TakeEvent(const SDL_Event& event) {
    switch (event.type) {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        return TakeFinger(event.tfinger);
    case SDL_MOUSEMOTION:
        // SDL also makes mouse motion out of touches; passed on, one finger would count twice.
        if (event.motion.which != SDL_TOUCH_MOUSEID)
            InputFeed::MouseMove(FromWindow(float(event.motion.x), float(event.motion.y)));
        return;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        return TakeButton(event.button);
    case SDL_MOUSEWHEEL:
        // The precise values carry parts of a notch, as touchpads send them.
        return InputFeed::Wheel({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        // Unknown keys are passed on as None, and the repeats of a held key as further presses.
        return InputFeed::Key(KeyOf(event.key.keysym), event.type == SDL_KEYDOWN);
    case SDL_TEXTINPUT:
        return InputFeed::Text(event.text.text);
    case SDL_WINDOWEVENT: // Another window hears of the release.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) InputFeed::LoseMouse();
        return;
    default:
        return;
    }
}

void Listen() {
    Application::SystemEvent.Add(&TakeEvent);
}
// The other code here never calls Listen; this object takes it while the program's statics are
// being set up.
const RunAtLoad listening(&Listen);

} // namespace

void Input::SetCursor(const Handle<Texture>& picture, Vector2 hotSpot) {
    static SDL_Cursor* own = nullptr;
    // The cursor in use is kept until another has been set, and freed at the very end. A null,
    // unreadable or other kind of texture leaves own empty, which brings back the system's cursor.
    SDL_Cursor* former = std::exchange(own, nullptr);
    const auto* texture = dynamic_cast<const Texture2D*>(picture.Get());
    if (Application::NativeWindow() && texture && texture->IsReadable()) {
        const int32_t width = texture->Width(), height = texture->Height();
        // The bottom row comes first.
        const std::vector<Color> pixels = texture->Pixels();
        std::vector<Color32> rows;
        // SDL wants the top row first, so the rows are turned over: with a height of 2, row 1 is
        // written before row 0.
        rows.reserve(pixels.size());
        for (int32_t y = height - 1; y >= 0; --y)
            for (int32_t x = 0; x < width; ++x) rows.push_back(ToColor32(pixels[size_t(y) * width + x]));
        // The surface only borrows the memory of rows, which must therefore live until it is
        // freed. Four bytes a pixel, red first, is the layout expected of Color32.
        SDL_Surface* surface =
            SDL_CreateRGBSurfaceWithFormatFrom(rows.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
        own = SDL_CreateColorCursor(surface, Maths::ToInt(hotSpot.x), Maths::ToInt(hotSpot.y));
        // The cursor has its own copy of the picture by now, so the surface can go.
        SDL_FreeSurface(surface);
    }
    if (Application::NativeWindow()) SDL_SetCursor(own ? own : SDL_GetDefaultCursor());
    if (former) SDL_FreeCursor(former);
}

} // namespace orvanta
