#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/WiredEvent.h"
#include "engine/ui/Selectable.h"

namespace orvanta {

class InputField : public Selectable, public IPointerClick {
public:
    InputField();
    ~InputField() override;
    const std::string& GetText() const { return _text; }
    void SetText(std::string_view text);              // no validation
    int32_t CharacterLimit() const { return _limit; } // 0 = none
    void SetCharacterLimit(int32_t utf16Units);
    int32_t CaretWidth() const { return _caretWidth; }
    void SetCaretWidth(int32_t pixels) { _caretWidth = pixels; }
    bool MultiLine() const { return _multiLine; }
    void SetMultiLine(bool value);
    Handle<Text> TextLabel() const { return _label; }
    void SetTextLabel(const Handle<Text>& label);
    Handle<Graphic> Placeholder() const { return _placeholder; }
    void SetPlaceholder(const Handle<Graphic>& graphic);
    void Activate();
    void Deactivate(bool clearSelection);
    bool IsFocused() const;
    bool WasCanceled() const { return _wasCanceled; } // how the last edit ended
    void MoveTextEnd(bool extendSelection);

    // (text before, position, character) -> character to insert, 0 refuses it; in UTF-16 units. None accepts all.
    Callback<char16_t(const std::string&, int32_t, char16_t)> Validate;

    WiredEvent<std::string> Selected, Deselected, EndEdit, Submitted, ValueChanged;
    WiredEvent<std::string, int32_t, int32_t> TextSelected, TextSelectionEnded; // text, begin, end
    void OnPointerClick(PointerData* data) override;

    // For this folder.
    static InputField* Focused();
    static void
    StepTyping(bool locked); // keys and typed text of this frame, and clicks that activate or take the focus
    void OnPointerDown(PointerData* data) override;
    void MakeDefaultParts() override;
    void EngineSwitched(bool on) override;

private:
    struct Editing;
    void Type(std::string_view text);
    void Press(int32_t key);
    void Erase(int32_t direction);
    void MoveCaret(int32_t to, bool extendSelection);
    void Submit();
    void Cancel();
    void Changed(bool notify);
    void TellSelection();
    void ShowText();
    void ShowCaret();
    void FollowKeyboard();
    std::u16string Units() const;

    std::string _text;
    int32_t _limit = 0, _caretWidth = 1;
    bool _multiLine = false, _wasCanceled = false;
    Handle<Text> _label;
    Handle<Graphic> _placeholder;
    std::unique_ptr<Editing> _editing; // while it has the focus
    int32_t _caret = 0, _anchor = 0;   // UTF-16 units; the selection lies between them
    bool _hadSelection = false;
    Handle<Graphic> _caretMark, _selectionMark;
};

} // namespace orvanta
