/*
 * Runs a small application without a window and checks that SDL events reach Input in the form the
 * program reads. A component in its scene first writes what Input shows in this frame into a
 * shared string, then sends the next events, so their effect appears in the string a frame later.
 * After the last step it quits the application, and the test compares the whole string.
 */
#include "engine/scene/Application.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/Screen.h"
#include "engine/ui/input/InputFeed.h"

#include <SDL.h>

namespace orvanta {

namespace {

std::string seen;

// Does what the system does: one event after the other, each read in the frame after it.
class SystemEventSender : public Component {
public:
    void OnFrame() override {
        for (const Touch& touch : Input::Touches())
            seen += Format("touch{0}:{1}@{2},{3} ", touch.FingerId, int32_t(touch.Phase), touch.Position.x,
                           touch.Position.y);
        if (Input::MouseButton(2)) seen += "held ";
        for (const Input::Keystroke& stroke : Input::Typing()) seen += Told(stroke) + " ";
        // Zeroed, so what a step leaves out is 0: the fingers come without pressure, and the
        // button is not one made from a touch.
        SDL_Event event{};
        switch (++_frame) {
        case 1:
            event.type = SDL_FINGERDOWN;
            event.tfinger.fingerId = 123456789012; // any number
            event.tfinger.x = 0.25f;
            // The share counts from the top.
            event.tfinger.y = 0.25f;
            return Application::SystemEvent(event);
        case 2:
            event.type = SDL_FINGERUP;
            event.tfinger.fingerId = 123456789012;
            event.tfinger.x = event.tfinger.y = 0.5f;
            return Application::SystemEvent(event);
        case 3:
            Strike(SDLK_a, SDL_SCANCODE_A);
            Write("\u00E4");
            Strike(SDLK_q, SDL_SCANCODE_A); // a French keyboard
            // This key gives no stroke at all, hence nothing stands between Q and D in the
            // expected text.
            Strike(SDLK_COMMA, SDL_SCANCODE_M);
            Strike(russianV, SDL_SCANCODE_D);
            Write("\u0432");
            Strike(SDLK_LCTRL, SDL_SCANCODE_LCTRL);
            Strike(russianV, SDL_SCANCODE_D);
            Write("\u0432"); // It would replace what Control and A have selected.
            // Control has not been let go, yet the strokes after the right Alt are expected
            // without its mark, and the letter is typed.
            Strike(SDLK_RALT, SDL_SCANCODE_RALT);
            Strike(SDLK_a, SDL_SCANCODE_A);
            return Write("\u0105"); // by the right Alt of a Polish one
        case 5:
            event.type = SDL_MOUSEBUTTONDOWN;
            event.button.button = SDL_BUTTON_MIDDLE;
            return Application::SystemEvent(event);
        // Frame 6 has read the button as held; frame 7 must not, so "held" is expected once.
        case 6: // The release goes to another window.
            event.type = SDL_WINDOWEVENT;
            event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
            return Application::SystemEvent(event);
        case 8:
            Application::Quit();
        }
    }

private:
    static constexpr SDL_Keycode russianV = 0x432;

    // Text is shown as it is, letters by name and other keys as a star; a "^" in front marks
    // Control, as in "^D".
    static std::string Told(const Input::Keystroke& stroke) {
        if (stroke.Key == KeyCode::None) return stroke.Text;
        const bool isLetter = stroke.Key >= KeyCode::A && stroke.Key <= KeyCode::Z;
        const char name = isLetter ? char('A' + int32_t(stroke.Key) - int32_t(KeyCode::A)) : '*';
        return (stroke.Control ? "^" : "") + std::string(1, name);
    }
    static void Strike(SDL_Keycode code, SDL_Scancode place) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = code;
        event.key.keysym.scancode = place;
        Application::SystemEvent(event);
    }
    static void Write(const char* text) {
        SDL_Event event{};
        event.type = SDL_TEXTINPUT;
        // The event holds a small fixed array; the letters written here take two bytes and a zero.
        std::strcpy(event.text.text, text);
        Application::SystemEvent(event);
    }
    int32_t _frame = 0;
};
const Registered<SystemEventSender> registered;

} // namespace

class SystemInputTest : public ContentTest {};

TEST_F(SystemInputTest, EventsOfTheWindowReachTheInput) {
    seen.clear();
    InputFeed::Clear();
    // The scene names the sender as text, so a new class name must be changed here too.
    Write("scenes/Sender.json",
          R"({ "Roots": [{ "Name": "Sender", "Components": [{ "Class": "SystemEventSender" }] }] })");
    ApplicationOptions options;
    options.Headless = true;
    options.Width = 800;
    options.Height = 400;
    options.DataFolder = Folder() + "/data";
    options.ContentFolder = Folder();
    EXPECT_EQ(Application(options).Run("Sender"), 0);
    // With 800 by 400 pixels the shares 0.25, 0.25 become 200, 300, counted from the bottom. The
    // system's long finger number has become 0.
    EXPECT_EQ(seen, "touch0:0@200,300 touch0:3@400,200 A \u00E4 Q D \u0432 ^* ^D * A \u0105 held ");
}

} // namespace orvanta
