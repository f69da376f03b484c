#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

struct KeyboardOptions {
    bool Autocorrection = false, MultiLine = false, Secure = false;
};

// The keyboard that a phone shows. On desktops a plain record that the focused field drives.
class TouchKeyboard : public RefCounted {
public:
    static Ref<TouchKeyboard> Open(std::string_view text, KeyboardOptions options = {});
    static bool Visible();
    static void SetHideInput(bool hidden); // its own input line
    std::string GetText() const { return _text; }
    void SetText(std::string_view text) { _text = text; }
    bool Active() const { return _active; }
    void SetActive(bool value);
    bool Done() const { return _done; }
    bool WasCanceled() const { return _canceled; }

    // For this folder.
    static TouchKeyboard* Latest(); // the one opened last, while somebody holds it
    void End(bool canceled);
    ~TouchKeyboard() override;

private:
    std::string _text;
    bool _active = true, _done = false, _canceled = false;
};

} // namespace orvanta
