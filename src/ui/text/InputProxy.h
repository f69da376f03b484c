#pragma once

#include "engine/ui/InputField.h"

namespace orvanta {

enum class InputState : int32_t { work = 0, dontwork = 1 };
enum class InputType : int32_t { Mobile = 0, StandaloneOrEditorOrWeb = 1 };

// Sits beside an input field and filters all that the player types: no markup, no line breaks, nothing that the font
// can't draw or the localisation forbids. A character that doesn't pass is refused; text that is already there is left
// alone.
class InputProxy : public Component {
public:
    static constexpr int32_t DefaultCaretWidth = 2, DefaultMaxSymbolsCount = 500;

    Handle<InputField> input; // the one on the same object, unless set
    std::string InputFilterConfigKey;
    bool GenerateNotEnglishSymbolsEnteredEvent = false;
    int32_t MaxLength = -1;
    bool TakesMarkup = false; // Whoever shows the text follows none.
    bool IsSearch = false;    // No word is lost with it.
    WiredEvent<std::string> OnInputStart;
    WiredEvent<std::string, bool> OnInputComplete; // text, cancelled
    WiredEvent<std::string> OnTextChanged;

    Callback<void(InputProxy&, const std::string&, const std::string&)> TextFilteredEvent; // before and after
    Callback<void(InputProxy&)> OnNotEnglishSymbolsEnteredEvent;
    Callback<std::string(const std::string&)> InputOwnerTextControlEvent; // the owner's last filter

    InputState State() const { return _inputState; }
    static bool AnyInputIsActive() { return !ActiveInputProxies.empty(); }
    static bool AnyDraft() { return !Drafts.empty(); } // something typed would be lost with its window
    std::string Message() const { return input->GetText(); }
    void SetMessage(std::string_view text); // words that are none of the player's
    void KeepDraft() { SetDraft(true); }    // what he has typed before, here or beside
    void SelectAll() { input->SelectAll(); }
    const std::string& Prompt() const { return _prompt; }
    void SetPrompt(std::string_view text);
    int32_t MaxInputSymbolsCount() const { return MaxLength < 1 ? DefaultMaxSymbolsCount : MaxLength; }
    void StartInput(std::string_view initialString);
    void StopInput();
    static InputType GetInputType();
    // In the middle of the screen, but on a phone at its top: the keyboard covers the rest.
    static void PlaceWindow(RectTransform& window, float positionUnderTop);

    char16_t Validate(const std::string& text, int32_t pos, char16_t ch); // 0 refuses it
    std::string OnInputStringChanged(const std::string& text);

    static std::string RemoveNewLine(std::string_view text);
    static std::string FilterFromStringUtf32CharsAndControlChars(std::string_view text);
    static bool HasCharacter(char16_t ch);
    static bool CharIsControl(char16_t ch) { return ch < 32 || ch == 127; }
    static bool ContainsTextFormatHtmlTags(std::string_view text);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    BOOST_DESCRIBE_CLASS(InputProxy, (),
                         (input, InputFilterConfigKey, GenerateNotEnglishSymbolsEnteredEvent, MaxLength, OnInputStart,
                          OnInputComplete, OnTextChanged),
                         (), ())

private:
    void OnSelected(std::string text);
    void OnDeselected(std::string text);
    void OnEndEdit(std::string text);
    void OnSubmitted(std::string text);
    void OnValueChanged(std::string text);
    void OnTextSelected(std::string text, int32_t begin, int32_t end);
    void OnTextSelectionEnded(std::string text, int32_t begin, int32_t end);

    void SetDraft(bool isDraft);
    void ControlInputCharacterLimit();
    void Join();
    void Leave();
    std::string PredictString(const std::string& text, int32_t pos, char16_t ch);
    void TellOfOtherLetters(const std::string& text);

    static inline std::vector<InputProxy*> ActiveInputProxies, Drafts;
    InputState _inputState = InputState::dontwork;
    bool _isDraft = false;
    std::optional<std::pair<int32_t, int32_t>> _selection; // the last one that the field told of
    std::string _filter, _previousValueChangedText, _prompt;
};

} // namespace orvanta
