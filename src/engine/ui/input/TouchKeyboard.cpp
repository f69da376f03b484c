/*
 * Keeps track of the one keyboard that is in use and shows or hides the phone's own to match.
 * Opening one ends the one before; ending it, by call or by destruction, hides the system's again.
 * On other platforms the states change just the same, but nothing is shown.
 */
#include "engine/ui/input/TouchKeyboard.h"

#include "engine/scene/Application.h"

#include <SDL.h>

namespace orvanta {
namespace {

// A bare pointer that keeps nothing alive, so the destructor has to clear it.
TouchKeyboard*& Last() {
    static TouchKeyboard* last = nullptr;
    return last;
}

// A phone shows its keyboard while the program takes typed text.
void ShowSystemKeyboard(bool shown) {
    if (!Application::IsMobile() || !Application::NativeWindow()) return;
    if (shown)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

} // namespace

Ref<TouchKeyboard> TouchKeyboard::Open(std::string_view text, KeyboardOptions) {
    if (Last()) Last()->End(false);
    const Ref<TouchKeyboard> keyboard = New<TouchKeyboard>();
    keyboard->_text = text;
    Last() = keyboard.get();
    ShowSystemKeyboard(true);
    return keyboard;
}

TouchKeyboard::~TouchKeyboard() {
    // An older keyboard may be destroyed after a newer one has opened, and must not hide that one.
    if (Last() != this) return;
    Last() = nullptr;
    if (_active) ShowSystemKeyboard(false);
}

TouchKeyboard* TouchKeyboard::Latest() {
    return Last();
}

bool TouchKeyboard::Visible() {
    return Application::IsMobile() && Last() && Last()->_active;
}

void TouchKeyboard::SetHideInput(bool) {} // the field itself shows the text; there is no second input line

void TouchKeyboard::SetActive(bool value) {
    if (value == _active) return;
    if (!value) return End(false);
    _active = true;
    _done = _canceled = false;
    ShowSystemKeyboard(true);
}

void TouchKeyboard::End(bool canceled) {
    // A second end changes nothing, so the first result, done or canceled, stands.
    if (!_active) return;
    _active = false;
    _done = !canceled;
    _canceled = canceled;
    ShowSystemKeyboard(false);
}

} // namespace orvanta
