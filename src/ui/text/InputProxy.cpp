/*
 * Listens to an input field and decides which typed characters may enter it. Validate builds the
 * text as it would stand, sends it through the filters of OnInputStringChanged and refuses the
 * character if they change more than blanks. Selecting and deselecting the field switches the
 * state between work and dontwork. Two static lists, shared by all proxies, tell whether any input
 * is active and whether any draft would be lost.
 */
#include "ui/text/InputProxy.h"

#include "config/Feature.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/LineBreaks.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/text/Text.h"
#include "localisation/L10N.h"
#include "ui/text/CharsFilterHelper.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<InputProxy> registered;

void InputProxy::OnCreate() {
    if (!input) {
        input = GetComponent<InputField>();
    }
    input->Selected.Add(this, &InputProxy::OnSelected);
    input->Deselected.Add(this, &InputProxy::OnDeselected);
    input->EndEdit.Add(this, &InputProxy::OnEndEdit);
    input->Submitted.Add(this, &InputProxy::OnSubmitted);
    input->ValueChanged.Add(this, &InputProxy::OnValueChanged);
    input->TextSelected.Add(this, &InputProxy::OnTextSelected);
    input->TextSelectionEnded.Add(this, &InputProxy::OnTextSelectionEnded);
    if (!InputFilterConfigKey.empty()) {
        _filter = L10N::GetLocalizedL10NInfo(InputFilterConfigKey, false, false);
    }
    input->Validate = {this, &InputProxy::Validate};
    CharsFilterHelper::Initialize();
}

void InputProxy::OnEnable() {
    ControlInputCharacterLimit();
    input->SetCaretWidth(DefaultCaretWidth);
    SetDraft(_isDraft); // The text still stands there.
}

// The lists hold bare pointers, so the proxy must leave both. _isDraft itself stays as it was, for
// OnEnable to enter the draft again.
void InputProxy::OnDisable() {
    Leave();
    std::erase(Drafts, this);
}

// During input the draft mark stays. Otherwise it goes first, and OnValueChanged won't bring it
// back, since it marks filled texts only in the state work.
void InputProxy::SetMessage(std::string_view text) {
    if (_inputState == InputState::dontwork) SetDraft(false);
    input->SetText(text);
}

void InputProxy::SetDraft(bool isDraft) {
    _isDraft = isDraft;
    // Erasing first keeps a proxy from standing in the list twice. A disabled one only remembers
    // its mark.
    std::erase(Drafts, this);
    if (isDraft && IsActiveAndEnabled()) Drafts.push_back(this);
}

void InputProxy::ControlInputCharacterLimit() {
    input->SetCharacterLimit(MaxInputSymbolsCount());
}

void InputProxy::Join() {
    if (std::ranges::find(ActiveInputProxies, this) == ActiveInputProxies.end()) {
        ActiveInputProxies.push_back(this);
    }
}

void InputProxy::Leave() {
    std::erase(ActiveInputProxies, this);
}

void InputProxy::SetPrompt(std::string_view text) {
    _prompt = text;
    if (!input) input = GetComponent<InputField>(); // A form that opens says it before this is created.
    Graphic* placeholder = input->Placeholder().Get();
    if (auto* styled = As<ZoText>(placeholder)) {
        styled->SetText(text);
    } else if (auto* label = As<Text>(placeholder)) {
        label->SetText(text);
    }
}

void InputProxy::StartInput(std::string_view initialString) {
    if (_inputState == InputState::work || !IsActiveAndEnabled()) {
        return;
    }
    ControlInputCharacterLimit();
    input->SetText(initialString);
    // Enabling the field shows it anew.
    input->SetEnabled(false);
    input->SetEnabled(true);
    input->Activate();
    input->MoveTextEnd(true);
    // This doesn't wait for OnSelected: AnyInputIsActive is true from here on, and Join enters
    // nobody twice.
    Join();
}

void InputProxy::StopInput() {
    if (_inputState != InputState::dontwork) {
        input->Deactivate(false);
        Leave();
    }
}

InputType InputProxy::GetInputType() {
    return PlatformHelper::IsMobilePlatform() ? InputType::Mobile : InputType::StandaloneOrEditorOrWeb;
}

void InputProxy::PlaceWindow(RectTransform& window, float positionUnderTop) {
    const bool isMobile = GetInputType() == InputType::Mobile;
    // Pivot and both anchors share one point, so the offset counts from there: (0.5, 1) is the
    // middle of the top edge, (0.5, 0.5) the centre, where positionUnderTop is not used.
    const Vector2 anchor{0.5f, isMobile ? 1 : 0.5f};
    window.SetPivot(anchor);
    window.SetAnchorMin(anchor);
    window.SetAnchorMax(anchor);
    window.SetAnchoredPosition({0, isMobile ? positionUnderTop : 0});
}

void InputProxy::OnSelected(std::string text) {
    if (_inputState == InputState::dontwork) {
        _inputState = InputState::work;
        ControlInputCharacterLimit();
        Join();
        OnInputStart(std::move(text));
    }
}

// Losing the selection ends the input as cancelled, hence the true; OnSubmitted passes on the
// field's own answer instead.
void InputProxy::OnDeselected(std::string text) {
    if (_inputState == InputState::work) {
        _inputState = InputState::dontwork;
        Leave();
        OnInputComplete(std::move(text), true);
    }
}

void InputProxy::OnEndEdit(std::string) {
    Leave();
}

void InputProxy::OnSubmitted(std::string text) {
    if (!input->StaysActive) StopInput();
    OnInputComplete(std::move(text), input->WasCanceled());
}

void InputProxy::OnValueChanged(std::string text) {
    // An empty text is no draft, whoever emptied it. A filled one becomes a draft only during
    // input and outside a search, so words set by code at rest are not marked.
    if (text.empty() || (!IsSearch && _inputState == InputState::work)) SetDraft(!text.empty());
    // Typed letters have met the filters in Validate, but a deletion hasn't: from "abc" to "ab"
    // the callbacks hear of "ab" only through this call.
    if (Strings::Length(text) < Strings::Length(_previousValueChangedText)) {
        // It serves those who watch the text. What is left is not filtered again.
        OnInputStringChanged(text);
    }
    _previousValueChangedText = text;
    OnTextChanged(std::move(text));
}

void InputProxy::OnTextSelected(std::string, int32_t begin, int32_t end) {
    _selection.emplace(begin, end);
}

void InputProxy::OnTextSelectionEnded(std::string, int32_t, int32_t) {
    _selection.reset();
}

// Positions and lengths are UTF-16 units, as the field counts.
std::string InputProxy::PredictString(const std::string& text, int32_t pos, char16_t ch) {
    std::u16string predicted = Strings::Units(text);
    const auto length = static_cast<int32_t>(predicted.size());
    int32_t place = std::clamp(pos, 0, length);
    // The first character uses the selection up, so those after it are merely inserted. With "one
    // two" selected from 3 back to 0, the smaller end gives place 0, three units go, and "x" makes
    // "x two". The clamps keep erase and insert from throwing on a position past the end.
    if (const auto selection = std::exchange(_selection, std::nullopt)) {
        place = std::clamp(std::min(selection->first, selection->second), 0, length);
        predicted.erase(static_cast<size_t>(place),
                        static_cast<size_t>(std::abs(selection->second - selection->first)));
    }
    predicted.insert(static_cast<size_t>(place), 1, ch);
    return Strings::FromUnits(predicted);
}

// Line breaks and runs of blanks stand as typed: owners tidy them when the text is used.
static std::string Evened(const std::string& text) {
    static const Regex blanks(R"(\s+)");
    return blanks.Replace(text, " ");
}

char16_t InputProxy::Validate(const std::string& text, int32_t pos, char16_t ch) {
    // A line break is settled before the filters, which would turn it into a blank. A label
    // without word wrap gets the blank; a field without a label keeps the break.
    if (ch == u'\n') {
        const Handle<Text> label = input->TextLabel();
        return !label || label->WordWrap() ? u'\n' : u' ';
    }
    const std::string predicted = PredictString(text, pos, ch);
    // Both sides are evened because the filters put the text on one line: with "a\nb" in the
    // field, a typed "c" gives "a bc" against "a\nbc", and without this it would be refused.
    return Evened(OnInputStringChanged(predicted)) == Evened(predicted) ? ch : u'\0';
}

void InputProxy::TellOfOtherLetters(const std::string& text) {
    static const Regex word(R"(((\w+)(?=(.*?)))+)"), otherLetter(R"([^\dA-Za-z_])");
    // Nothing is searched unless the event is wanted. Only the first word is tested, so "ok é"
    // raises nothing.
    const RegexMatch first = GenerateNotEnglishSymbolsEnteredEvent ? word.First(text) : RegexMatch();
    if (first && otherLetter.Test(first.Text())) {
        OnNotEnglishSymbolsEnteredEvent(*this);
    }
}

static std::string RemoveFontUnavailableChars(const std::string& text) {
    std::u16string units = Strings::Units(text);
    std::erase_if(units, [](char16_t unit) { return !InputProxy::HasCharacter(unit); });
    return Strings::FromUnits(units);
}

std::string InputProxy::OnInputStringChanged(const std::string& text) {
    // A text with a tag is emptied whole. So after "<b" a typed ">" makes "<b>", the result is "",
    // and Validate refuses the ">".
    const std::string before = RemoveNewLine(!TakesMarkup && ContainsTextFormatHtmlTags(text) ? "" : text);
    std::string filtered = before;
    TellOfOtherLetters(filtered);
    if (!Feature::DontFilterInputByFontAvailableChars()) {
        filtered = RemoveFontUnavailableChars(filtered);
    }
    if (!Feature::FilterNamesChars() && !_filter.empty()) {
        filtered = Regex(_filter, true).Replace(filtered, "");
    }
    filtered = FilterFromStringUtf32CharsAndControlChars(filtered);
    // The owner comes last and sees text that the other filters have been through; what it returns
    // still decides whether Validate takes the character.
    if (InputOwnerTextControlEvent) {
        filtered = InputOwnerTextControlEvent(filtered);
    }
    // Watchers hear of refused characters too, since Validate filters a text that may never stand
    // in the field.
    TextFilteredEvent(*this, before, filtered);
    return filtered;
}

std::string InputProxy::RemoveNewLine(std::string_view text) {
    return OnOneLine(text);
}

// The field hands in signs beyond 16 bits by halves, and a half alone reads as U+FFFD.
std::string InputProxy::FilterFromStringUtf32CharsAndControlChars(std::string_view text) {
    std::string kept;
    // Going by whole elements drops a letter together with its mark, and leaves no half of a pair
    // behind.
    for (const std::string_view element : Strings::Elements(text)) {
        const std::u16string units = Strings::Units(element);
        if (units.size() == 1 && !CharIsControl(units[0]) &&
            units[0] != 0xFFFD) { // letters with marks and signs beyond 16 bits are longer
            kept += element;
        }
    }
    return kept;
}

bool InputProxy::HasCharacter(char16_t ch) {
    return CharsFilterHelper::ContainsChar(ch);
}

bool InputProxy::ContainsTextFormatHtmlTags(std::string_view text) {
    // Three shapes count: a ">" with "</" after it, "<...>" without blanks, and a tag name
    // followed by a blank or "=". "1 < 2 > 0" fits none, as a blank follows its "<".
    static const Regex tags(R"(([>].*?[<][/])|(<\S+>)|(<[A-Za-z]+[\s=][^<>]*>))");
    return tags.Test(text);
}

} // namespace orvanta
