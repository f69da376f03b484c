/*
 * Lets the user edit a line or a block of text by keys, clicks and the touch keyboard. One field
 * at a time has the focus, kept in a shared Focus, and it owns an Editing for as long as that
 * lasts. StepTyping activates a field that was clicked, hands the keystrokes to Type or Press,
 * takes over what the touch keyboard holds and lets the caret blink. Edits end in Changed, which
 * updates keyboard, label, caret and listeners in this order. Caret and anchor count UTF-16 units
 * while the text is stored in bytes, so places are converted on the way to and from the label.
 * Listeners may do anything, even drop the field.
 */
#include "engine/ui/InputField.h"

#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/input/TouchKeyboard.h"

namespace orvanta {

static const Registered<InputField> registered;

namespace {

constexpr double BlinkSeconds = 0.5;

struct Focus {
    Handle<InputField> Field, Awaiting; // awaiting: clicked, and to be activated when all hearers of the click ran
};
Focus& Present() {
    static Focus focus;
    return focus;
}

// Characters beyond U+FFFF take two units, a lead and a trail: U+1F600 is D83D DE00. A caret
// between them would split the character.
bool IsLead(char16_t unit) {
    return unit >= 0xD800 && unit < 0xDC00;
}
bool IsTrail(char16_t unit) {
    return unit >= 0xDC00 && unit < 0xE000;
}

// Where the label expects the caret: after the one unit of "é" that is 2.
int32_t BytesOf(const std::u16string& text, int32_t units) {
    return int32_t(Strings::FromUnits(std::u16string_view(text).substr(0, size_t(units))).size());
}

} // namespace

// Exists while the field has the focus, so the pointer to it also answers IsFocused.
struct InputField::Editing {
    Ref<TouchKeyboard> Keyboard;
    double ShownSince = 0; // the caret is seen right after each change
};

InputField::InputField() = default;
InputField::~InputField() = default;

InputField* InputField::Focused() {
    return Present().Field.Get();
}

bool InputField::IsFocused() const {
    return _editing != nullptr;
}

std::u16string InputField::Units() const {
    return Strings::Units(_text);
}

// Also tells the listeners when code sets the text. The early return for an equal text keeps
// listeners that write the same value back from going round in circles.
void InputField::SetText(std::string_view text) {
    const std::string limited = _limit > 0 ? Strings::Cut(text, _limit) : std::string(text);
    if (limited == _text) return;
    const int32_t former = Strings::Length(_text), length = Strings::Length(limited);
    _text = limited;
    // A caret at the end stays at the end: 5 of 5 becomes 8 when the new text has 8 units, while 2
    // of 5 stays 2.
    _caret = _caret >= former ? length : std::min(_caret, length);
    _anchor = _caret;
    Changed(true);
}

// 0 or less means no limit. A text that is already too long is cut at once.
void InputField::SetCharacterLimit(int32_t utf16Units) {
    _limit = std::max(0, utf16Units);
    if (_limit > 0 && Strings::Length(_text) > _limit) SetText(Strings::Cut(_text, _limit));
}

void InputField::SetMultiLine(bool value) {
    _multiLine = value;
}

void InputField::SetTextLabel(const Handle<Text>& label) {
    if (_label == label) return;
    _label = label;
    ShowText();
}

void InputField::SetPlaceholder(const Handle<Graphic>& graphic) {
    if (_placeholder == graphic) return;
    _placeholder = graphic;
    ShowText();
}

// Ends the field that had the focus first, so its listeners hear of the end before this one's hear
// of the start. The reference keeps this field alive while they run.
void InputField::Activate() {
    if (_editing || !IsActiveAndEnabled() || !IsInteractable()) return;
    const Ref<InputField> self(this);
    if (InputField* other = Focused()) other->Deactivate(false);
    if (_editing) return; // a handler of the other one did it
    Present().Field = this;
    _editing = std::make_unique<Editing>();
    _editing->ShownSince = Time::RealExact();
    _wasCanceled = false;
    if (Application::IsMobile()) _editing->Keyboard = TouchKeyboard::Open(_text, {.MultiLine = _multiLine});
    SetSelected(true);
    MoveTextEnd(false);
    ShowCaret();
    Selected(std::string(_text));
}

void InputField::Deactivate(bool clearSelection) {
    if (!_editing) return;
    const Ref<InputField> self(this);
    if (Present().Field.Get() == this) Present().Field = {};
    // Taken out before anything is told: from here on the field counts as not focused, and a
    // listener that calls Deactivate again returns at once.
    const std::unique_ptr<Editing> ended = std::move(_editing);
    // A field without a keyboard of its own ends the latest one, if there is any.
    if (TouchKeyboard* keyboard = ended->Keyboard ? ended->Keyboard.get() : TouchKeyboard::Latest())
        keyboard->End(_wasCanceled);
    if (clearSelection) _anchor = _caret;
    // With no Editing left this hides the caret and the selection.
    ShowCaret();
    SetSelected(false);
    TellSelection();
    // Handlers clear the field while their argument is still on its way.
    const std::string text = _text;
    EndEdit(text);
    Deselected(text);
}

void InputField::MoveTextEnd(bool extendSelection) {
    MoveCaret(Strings::Length(_text), extendSelection);
}

// The anchor goes first, since MoveTextEnd reports the selection between the two.
void InputField::SelectAll() {
    _anchor = 0;
    MoveTextEnd(true);
}

// The time is reset so that the caret is visible while it moves.
void InputField::MoveCaret(int32_t to, bool extendSelection) {
    _caret = std::clamp(to, 0, Strings::Length(_text));
    if (!extendSelection) _anchor = _caret;
    if (_editing) _editing->ShownSince = Time::RealExact();
    TellSelection();
    ShowCaret();
}

// Reports changes only. Growing a selection from 0..3 to 0..4 calls TextSelected twice, and
// dropping it calls TextSelectionEnded with 0 and 4, the range told last. The record is updated
// before each call, so a listener that comes back here causes no repeat.
void InputField::TellSelection() {
    const bool hasSelection = _caret != _anchor && _editing;
    const std::pair<int32_t, int32_t> selection(_anchor, _caret);
    if (hasSelection && _toldSelection != selection) {
        _toldSelection = selection;
        TextSelected(std::string(_text), _anchor, _caret);
    } else if (!hasSelection && _toldSelection) {
        const auto [begin, end] = *std::exchange(_toldSelection, std::nullopt);
        TextSelectionEnded(std::string(_text), begin, end);
    }
}

// Each unit goes through the filter with the text as it is then; the two of one character come in together or not at
// all.
void InputField::Type(std::string_view typed) {
    const std::u16string coming = Strings::Units(typed);
    std::u16string text = Units();
    const int32_t first = std::min(_caret, _anchor), last = std::max(_caret, _anchor);
    const bool erased = first != last;
    text.erase(size_t(first), size_t(last - first));
    _caret = _anchor = first;
    if (erased) {
        _text = Strings::FromUnits(text);
        // Filters are asked about the text without the selection.
        TellSelection();
    }
    bool changed = erased;
    for (size_t i = 0; i < coming.size(); ++i) {
        std::u16string accepted;
        const bool isPair = IsLead(coming[i]) && i + 1 < coming.size() && IsTrail(coming[i + 1]);
        const size_t count = isPair ? 2 : 1;
        // A pair needs room for both units: with a limit of 5 and 4 units present it does not fit,
        // and typing stops there.
        if (_limit > 0 && text.size() + count > size_t(_limit)) break;
        for (size_t unit = i; unit < i + count; ++unit) {
            char16_t character = coming[unit] == '\r' ? u'\n' : coming[unit];
            // The second unit of a pair is asked about at the next place, though the first is not
            // in the text yet.
            if (Validate) character = Validate(_text, _caret + int32_t(unit - i), character);
            // In a single line a line break becomes a space if there is a filter and is dropped if
            // there is none; 0 stands for refused.
            if (character == '\n' && !_multiLine) character = Validate ? u' ' : u'\0';
            if (character != 0) accepted.push_back(character);
        }
        i += count - 1;
        if (accepted.size() != count) continue;
        text.insert(size_t(_caret), accepted);
        _caret += int32_t(count);
        _anchor = _caret;
        // Stored at once, because the filter sees this text with the next character.
        _text = Strings::FromUnits(text);
        changed = true;
    }
    // One report for the whole input, however many letters it had.
    if (changed) Changed(true);
}

// A selection is removed whatever the direction. Otherwise one character goes, and a pair goes
// whole: behind "a" and U+1F600 the caret is at 3, 2 would be a trail, so 1 to 3 is erased. At
// either end of the text nothing happens.
void InputField::Erase(int32_t direction) {
    std::u16string text = Units();
    int32_t first = std::min(_caret, _anchor), last = std::max(_caret, _anchor);
    if (first == last) {
        int32_t other = std::clamp(_caret + direction, 0, int32_t(text.size()));
        if (other > 0 && other < int32_t(text.size()) && IsTrail(text[size_t(other)])) other += direction;
        first = std::min(_caret, other);
        last = std::max(_caret, other);
        if (first == last) return;
    }
    const int32_t from = first, count = last - first;
    text.erase(size_t(from), size_t(count));
    _text = Strings::FromUnits(text);
    _caret = _anchor = from;
    Changed(true);
}

void InputField::Changed(bool notify) {
    const Ref<InputField> self(this);
    if (_editing) {
        _editing->ShownSince = Time::RealExact();
        // The keyboard gets the same text, or FollowKeyboard would find a difference and bring the
        // old one back.
        if (TouchKeyboard* keyboard = _editing->Keyboard ? _editing->Keyboard.get() : TouchKeyboard::Latest())
            keyboard->SetText(_text);
    }
    ShowText();
    ShowCaret();
    TellSelection();
    // Comes last, so that listeners find label and caret up to date, and gets a copy, as they may
    // change the text.
    if (notify) ValueChanged(std::string(_text));
}

void InputField::Submit() {
    const Ref<InputField> self(this);
    Submitted(std::string(_text));
    // Looked up after the listeners ran, since they may have ended the editing; Deactivate then
    // does nothing.
    const bool hasPhoneKeyboard = _editing && _editing->Keyboard; // It would cover what he has written.
    if (!StaysActive || hasPhoneKeyboard) Deactivate(false);
}

// The mark is set first because Deactivate passes it to the keyboard. The text stays as typed.
void InputField::Cancel() {
    _wasCanceled = true;
    Deactivate(false);
}

void InputField::Press(KeyCode key, bool control, bool extend) {
    const std::u16string text = Units();
    // Goes one character and not one unit, stepping over a pair as Erase does.
    const auto step = [&](int32_t direction) {
        int32_t to = std::clamp(_caret + direction, 0, int32_t(text.size()));
        if (to > 0 && to < int32_t(text.size()) && IsTrail(text[size_t(to)])) to += direction;
        return to;
    };
    const auto selected = [&] {
        const int32_t first = std::min(_caret, _anchor), last = std::max(_caret, _anchor);
        return Strings::FromUnits(std::u16string_view(text).substr(size_t(first), size_t(last - first)));
    };
    if (control) {
        if (key == KeyCode::A) SelectAll();
        // Copied before X erases, which moves caret and anchor together and leaves no selection to
        // copy.
        if ((key == KeyCode::C || key == KeyCode::X) && _caret != _anchor) Application::SetClipboardText(selected());
        if (key == KeyCode::X && _caret != _anchor) Erase(-1);
        // Runs on by itself; the reference keeps the field alive until the clipboard has answered.
        if (key == KeyCode::V) Paste(Ref<InputField>(this)).Forget();
        return;
    }
    switch (key) {
    case KeyCode::Enter:
        if (_multiLine) return Type("\n");
        return Submit();
    case KeyCode::Escape:
        // The window stays, with all that he has typed. A phone's back key comes once its keyboard is gone.
        if (!Application::IsMobile()) Input::UseUp(key);
        return Cancel();
    case KeyCode::Backspace:
        return Erase(-1);
    case KeyCode::Delete:
        return Erase(1);
    case KeyCode::Left:
        return MoveCaret(step(-1), extend);
    case KeyCode::Right:
        return MoveCaret(step(1), extend);
    case KeyCode::Home:
        return MoveCaret(0, extend);
    case KeyCode::End:
        return MoveCaret(int32_t(text.size()), extend);
    case KeyCode::Up:
    case KeyCode::Down:
        return MoveLine(key == KeyCode::Up ? 1 : -1, extend);
    default:
        return;
    }
}

// The clipboard may answer later, so whether the field is still being edited is asked after the
// wait.
Task<> InputField::Paste(Ref<InputField> self) {
    std::string text = co_await Application::ClipboardText();
    text = Strings::Replace(Strings::Replace(text, "\r\n", "\n"), "\t", " ");
    // The filters take their time for each letter, also for those that they refuse.
    if (self->_limit > 0) text = Strings::Cut(text, 2 * self->_limit);
    if (self->_editing) self->Type(text);
}

// Aims at the middle of the neighbouring line: with a caret 20 high at y 0, up is y 30 and down is
// y -10. The label answers in bytes, which are counted back into units.
void InputField::MoveLine(int32_t up, bool extend) {
    if (!_label || !_multiLine) return;
    const std::u16string text = Units();
    const Rect caret = _label->CaretAt(BytesOf(text, _caret), 0);
    const int32_t place = _label->PlaceAt({caret.x, caret.y + caret.height * (0.5f + float(up))});
    MoveCaret(Strings::Length(std::string_view(_text).substr(0, size_t(place))), extend);
}

void InputField::ShowText() {
    if (_label) {
        _label->SetPlain(true);
        _label->SetText(_text);
    }
    if (_placeholder) _placeholder->SetEnabled(_text.empty());
}

// A child of the label, so it moves along when the label is shifted. It takes no raycasts, which
// leaves clicks to what is below.
static Graphic& CreateMark(std::string_view name, Text& label) {
    SceneObject& object = SceneObject::Create(name, &label.GetTransform());
    object.SetLayer(label.GetSceneObject().Layer());
    auto& mark = object.AddComponent<Image>();
    mark.SetRaycastTarget(false);
    mark.Rectangle().SetPivot({0, 0});
    return mark;
}

// From the label's own space to distances from its left and top edge: in a label from -10 to 30, a
// mark at y 5 and 20 high is 5 below the top.
static void Place(Graphic& mark, const Rect& place, const Rect& label) {
    mark.Rectangle().SetInsetAndSize(Edge::Left, place.x - label.x, place.width);
    mark.Rectangle().SetInsetAndSize(Edge::Top, label.y + label.height - place.y - place.height, place.height);
}

// A thin bar that blinks, made when it is first needed. Text longer than its room is moved until the caret is in view.
void InputField::ShowCaret() {
    if (!_label || (!_editing && !_caretMark)) return;
    if (!_caretMark) _caretMark = &CreateMark("Caret", *_label);
    // Shown in even half seconds since the last change: after 0.7 s the count is 1 and it is
    // hidden, after 1.2 s it is 2 and it is seen.
    const bool isShown = _editing && int64_t((Time::RealExact() - _editing->ShownSince) / BlinkSeconds) % 2 == 0;
    _caretMark->SetRendererAlpha(isShown ? 1 : 0);
    ShowSelection();
    if (!_editing) return;
    _caretMark->SetColor(_label->GetColor());
    const Rect caret = _label->CaretAt(BytesOf(Units(), _caret), float(std::max(1, _caretWidth)));
    Place(*_caretMark, caret, _label->Rectangle().LocalRect());
    KeepInView(caret);
}

// Works for either side of the caret, as text may run both ways.
static Rect Between(const Rect& caret, float x) {
    return {std::min(caret.x, x), caret.y, std::abs(caret.x - x), caret.height};
}

// Its first line, its last, and all between. Arabic runs to the left.
std::vector<Rect> InputField::SelectedPlaces() const {
    if (!_editing || _caret == _anchor) return {};
    const std::u16string text = Units();
    const auto caretAt = [&](int32_t place) { return _label->CaretAt(BytesOf(text, place), 0); };
    const int32_t first = std::min(_caret, _anchor), last = std::max(_caret, _anchor);
    const Rect from = caretAt(first), to = caretAt(last);
    if (from.y == to.y) return {Between(from, to.x)};
    // The carets one unit further in show which way the text runs on the first and the last line,
    // and so to which side each of these is filled.
    const Rect next = caretAt(first + 1), before = caretAt(last - 1), label = _label->Rectangle().LocalRect();
    const float right = label.x + label.width, top = to.y + to.height;
    const bool goesLeft = next.y == from.y && next.x < from.x, comesFromRight = before.y == to.y && before.x > to.x;
    return {Between(from, goesLeft ? label.x : right),
            Between(to, comesFromRight ? right : label.x),
            {label.x, top, label.width, from.y - top}};
}

void InputField::ShowSelection() {
    const std::vector<Rect> places = SelectedPlaces();
    // Marks are made when first needed and afterwards hidden by their alpha, ready for the next
    // selection.
    for (size_t i = 0; i < _selectionMarks.size(); ++i) {
        Handle<Graphic>& mark = _selectionMarks[i];
        const bool isShown = i < places.size();
        if (!mark && isShown) mark = &CreateMark("Selection", *_label);
        if (mark) mark->SetRendererAlpha(isShown ? 0.35f : 0);
        if (isShown) Place(*mark, places[i], _label->Rectangle().LocalRect());
    }
}

// How far what goes from `low` to `high` has to move into a view
static float WayInto(float begin, float size, float low, float high) {
    // For a view from 0 to 100, a low of -10 gives 10 and a high of 120 gives -20; what is inside
    // gives 0.
    if (low < begin) return begin - low;
    return std::min(begin + size - high, 0.0f);
}

void InputField::KeepInView(const Rect& caret) {
    RectTransform& label = _label->Rectangle();
    const RectTransform* room = RectTransform::Of(label.Parent());
    if (!room) return;
    const Rect view = room->LocalRect(), own = label.LocalRect();
    const float left = label.LocalPosition().x + caret.x, bottom = label.LocalPosition().y + caret.y;
    // Earlier shifts changed the label's size, and this takes them out again. A label 200 wide
    // that was shifted by -30 is now 230, and 230 - 30 is 200.
    const bool fits = _multiLine ? _label->PreferredHeight() <= own.height - _labelShift
                                 : _label->PreferredWidth() <= own.width + _labelShift;
    // A text that fits goes back to where it began, by undoing the sum of the shifts.
    const float shift = fits         ? -_labelShift
                        : _multiLine ? WayInto(view.y, view.height, bottom, bottom + caret.height)
                                     : WayInto(view.x, view.width, left, left + caret.width);
    if (shift == 0) return;
    _labelShift += shift;
    // The text begins at this edge. The opposite one stays, since what lies outside the field is not drawn.
    if (_multiLine)
        label.SetOffsetMax(label.OffsetMax() + Vector2{0, shift});
    else
        label.SetOffsetMin(label.OffsetMin() + Vector2{shift, 0});
}

// May come without data, as a click made by code. A field that is not edited yet is only noted
// here; PressEnded or the next StepTyping activates it.
void InputField::OnPointerClick(PointerData* data) {
    if ((data && data->Button != PointerButton::Left) || !IsActiveAndEnabled() || !IsInteractable()) return;
    if (!_editing) {
        Present().Awaiting = this;
        return;
    }
    Vector2 point;
    if (!data || !_label || !_label->Rectangle().ScreenToLocal(data->Position, nullptr, point)) return;
    const int32_t place = _label->PlaceAt(point);
    MoveCaret(Strings::Length(std::string_view(_text).substr(0, size_t(place))), false);
}

// A press on the field or anything below it in the tree keeps the focus; one elsewhere, or on
// nothing, ends it. The old field ends before the clicked one is activated.
void InputField::PressEnded(const SceneObject* hit) {
    if (InputField* field = Focused()) {
        const Transform* at = hit ? &hit->GetTransform() : nullptr;
        while (at && at != &field->GetTransform()) at = at->Parent();
        if (!at) field->Deactivate(false);
    }
    if (const Handle<InputField> awaiting = std::exchange(Present().Awaiting, {})) awaiting->Activate();
}

void InputField::StepTyping() {
    if (const Handle<InputField> awaiting = std::exchange(Present().Awaiting, {}))
        awaiting->Activate(); // clicked by code
    // A copy, since listeners run while it is gone through.
    const std::vector<Input::Keystroke> strokes(Input::Typing().begin(), Input::Typing().end());
    for (const Input::Keystroke& stroke : strokes) {
        // Looked up for each stroke, because Enter or a listener may end or move the focus; the
        // strokes that remain go to the field that has it then.
        const Ref<InputField> field(Focused());
        if (!field) return;
        if (stroke.Key == KeyCode::None)
            field->Type(stroke.Text);
        else
            field->Press(stroke.Key, stroke.Control, stroke.Shift);
    }
    if (InputField* field = Focused()) {
        field->FollowKeyboard();
        field->ShowCaret();
    }
}

// What others wrote into the keyboard's record, or its end.
void InputField::FollowKeyboard() {
    // Held here because Cancel and Submit can drop the Editing that owns it.
    const Ref<TouchKeyboard> keyboard = _editing->Keyboard;
    if (!keyboard) return;
    if (keyboard->GetText() != _text) SetText(keyboard->GetText());
    // SetText ran listeners, which may have ended the editing; there is nothing left to finish
    // then.
    if (keyboard->Active() || !_editing) return;
    if (keyboard->WasCanceled())
        Cancel();
    else
        Submit();
}

void InputField::EngineSwitched(bool on) {
    // Comes first, so that the editing ends and is reported before the base class switches off.
    if (!on) Deactivate(false);
    Selectable::EngineSwitched(on);
    if (on) ShowText();
}

} // namespace orvanta
