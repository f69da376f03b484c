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
        if (Input::KeyDown(KeyCode::A)) seen += "a ";
        if (Input::MouseButton(2)) seen += " held";
        for (const Input::Keystroke& stroke : Input::Typing()) seen += stroke.Text;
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
            event.type = SDL_KEYDOWN;
            event.key.keysym.sym = SDLK_a;
            Application::SystemEvent(event);
            event = {};
            event.type = SDL_TEXTINPUT;
            std::strcpy(event.text.text, "\u00E4");
            return Application::SystemEvent(event);
        case 5:
            event.type = SDL_MOUSEBUTTONDOWN;
            event.button.button = SDL_BUTTON_MIDDLE;
            return Application::SystemEvent(event);
        case 6: // The release goes to another window.
            event.type = SDL_WINDOWEVENT;
            event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
            return Application::SystemEvent(event);
        case 8:
            Application::Quit();
        }
    }

private:
    int32_t _frame = 0;
};
const Registered<SystemEventSender> registered;

} // namespace

class SystemInputTest : public ContentTest {};

TEST_F(SystemInputTest, EventsOfTheWindowReachTheInput) {
    seen.clear();
    InputFeed::Clear();
    Write("scenes/Sender.json",
          R"({ "Roots": [{ "Name": "Sender", "Components": [{ "Class": "SystemEventSender" }] }] })");
    ApplicationOptions options;
    options.Headless = true;
    options.Width = 800;
    options.Height = 400;
    options.DataFolder = Folder() + "/data";
    options.ContentFolder = Folder();
    EXPECT_EQ(Application(options).Run("Sender"), 0);
    EXPECT_EQ(seen, "touch0:0@200,300 touch0:3@400,200 a \u00E4 held");
}

} // namespace orvanta
