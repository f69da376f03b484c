#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/WiredEvent.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

enum class KeyCode : int32_t;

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
    bool StaysActive = false;                         // after Enter, for the next line
    void MoveTextEnd(bool extendSelection);
    void SelectAll();

    // (text before, position, character) -> character to insert, 0 refuses it; in UTF-16 units. None accepts all.
    Callback<char16_t(const std::string&, int32_t, char16_t)> Validate;

    WiredEvent<std::string> Selected, Deselected, EndEdit, Submitted, ValueChanged;
    WiredEvent<std::string, int32_t, int32_t> TextSelected, TextSelectionEnded; // text, begin, end
    void OnPointerClick(PointerData* data) override;

    // For this folder.
    static InputField* Focused();
    static void StepTyping();                       // keys and typed text of this frame
    static void PressEnded(const SceneObject* hit); // a press elsewhere takes the focus away, after its click
    void MakeDefaultParts() override;
    void EngineSwitched(bool on) override;

private:
    struct Editing;
    void Type(std::string_view typed);
    void Press(KeyCode key, bool control, bool extend);
    static Task<> Paste(Ref<InputField> self);
    void Erase(int32_t direction);
    void MoveCaret(int32_t to, bool extendSelection);
    void MoveLine(int32_t up, bool extend);
    void Submit();
    void Cancel();
    void Changed(bool notify);
    void TellSelection();
    void ShowText();
    void ShowCaret();
    std::vector<Rect> SelectedPlaces() const;
    void ShowSelection();
    void KeepInView(const Rect& caret);
    void FollowKeyboard();
    std::u16string Units() const;

    std::string _text;
    int32_t _limit = 0, _caretWidth = 1;
    bool _multiLine = false, _wasCanceled = false;
    Handle<Text> _label;
    Handle<Graphic> _placeholder, _caretMark;
    std::array<Handle<Graphic>, 3> _selectionMarks;
    std::unique_ptr<Editing> _editing; // while it has the focus
    int32_t _caret = 0, _anchor = 0;   // UTF-16 units; the selection lies between them
    std::optional<std::pair<int32_t, int32_t>> _toldSelection;
    float _labelShift = 0;
};
BOOST_DESCRIBE_STRUCT(InputField, (Selectable),
                      (CharacterLimit, SetCharacterLimit, CaretWidth, SetCaretWidth, MultiLine, SetMultiLine, TextLabel,
                       SetTextLabel, Placeholder, SetPlaceholder, GetText, SetText, Selected, Deselected, EndEdit,
                       Submitted, ValueChanged, TextSelected, TextSelectionEnded))

} // namespace orvanta
