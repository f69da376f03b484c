/*
 * Shows tutorial messages that arrive as dictionaries. ApplyParams reads one into the fields,
 * starts its voice and calls UpdateWidgets, which sets buttons, picture and anchors and marks the
 * message as new. OnFrame then writes and measures the text and slides it in, while a copy of the
 * message before slides out. DequeueParamsAndApply takes the next waiting dictionary, or raises
 * CloseEvent when none is left. Nothing slides before AfterFormOpened has set _formOpened.
 */
#include "ui/story/UIFormTutorial.h"

#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "localisation/L10N.h"
#include "platform/device/TTSManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/graphics/CockpitUIGlitchImage.h"
#include "ui/story/DialogAvatars.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormTutorial;
using Read = DictionaryUtils;

static const Registered<Form> registered;

UIFormTutorial::~UIFormTutorial() = default;

static TTSManager& Voice() {
    return *StaticDependenciesHolder::TTSManager;
}

// ---- A message

void UIFormTutorial::ApplyParams(const Dictionary& params) {
    const auto text = [&](std::string_view key) { return Read::GetStringOrEmpty(&params, key); };
    // A missing or unreadable number becomes 0: "3" gives 3, "soon" gives 0.
    const auto number = [&](std::string_view key) { return Strings::ParseInt(params[key].ToText()).value_or(0); };
    Voice().StopLoadingAndPlaying();
    Params = New<Dictionary>();
    AvatarPosition = EnumNamed<AvatarPositions>(text("position")).value_or(AvatarPositions::left);
    Avatar = Strings::Trim(text("avatar"));
    CutScene = Read::GetIntOrDefault(&params, "cut_scene", 0);
    // Must be read before the texts below, because LocalizedIfWanted looks at this flag. The title
    // is taken as it is given.
    _doNotTryToLocalizeTexts = Read::GetBoolOrDefault(&params, "dont_localize", false);
    _title = text("title");
    _message = LocalizedIfWanted(text("description"));
    _continueButtonText = LocalizedIfWanted(text("button"));
    _secondButtonText = LocalizedIfWanted(text("second_button"));
    // Hidden when it has no label, since UpdateWidgets would write the default Ok on it.
    SetShown(secondButton, !_secondButtonText.empty());
    SetShown(closeButton, Read::GetBoolOrDefault(&params, "close_button", false));
    ContinueButtonIsActive = Read::GetBoolOrDefault(&params, "continue_btn_active", true);
    handlerName = text("on_button");
    Delay = number("delay");
    HandlerDelay = number("handler_delay");
    // Only a message without a delay speaks at once. The voice gets the localized text, but the
    // code falls back to the description as it was given.
    if (Delay == 0 && !Read::GetBoolOrDefault(&params, "no_tts", false)) {
        const std::string code = text("msg_code");
        Voice().LoadClipAndPlay(_message, code.empty() ? text("description") : code, Avatar).Forget();
    }
    // The caller may pass the enum value itself or its name. Anything else ends up in the center.
    const Value& alignment = params["alignment"];
    const Alignment* given = alignment.AsBoxed<Alignment>();
    _formAlignment = given ? *given : EnumNamed<Alignment>(alignment.ToText()).value_or(Alignment::center);
    for (const auto& [key, value] : params) Params->Set(key, value);
    UpdateWidgets();
    // Cuts a running slide short and keeps a copy of the old message. This works because messageIn
    // still holds the old text, which OnFrame replaces later. The 0 below then starts the new
    // slide.
    EndSlide();
    _slideTime = 0;
}

std::string UIFormTutorial::LocalizedIfWanted(const std::string& text) const {
    const std::string localized = _doNotTryToLocalizeTexts ? "" : L10N::GetLocalizedL10NInfo(text);
    // A text without a translation is shown as it came, so plain sentences work as well as keys.
    return localized.empty() ? text : localized;
}

void UIFormTutorial::DequeueParamsAndApply() {
    if (_nextMessageParams.empty()) return InvokeUIAction(CloseEvent);
    // Holds its own reference, as pop_front drops the one in the queue while the dictionary is
    // still needed.
    const Ref<Dictionary> next = _nextMessageParams.front();
    _nextMessageParams.pop_front();
    ApplyParams(*next);
}

void UIFormTutorial::OnOk() {
    OkEvent.ActionReference()(UIEventArgsWithTwoObj(this, handlerName, Params));
}

void UIFormTutorial::SetMessage(std::string text) {
    // _slideTime isn't touched, so the text changes in place without a new slide.
    _message = std::move(text);
    UpdateWidgets();
}

void UIFormTutorial::SetAllMessages(std::string title, std::string text, std::string buttonText,
                                    std::string secondButtonText) {
    _title = std::move(title);
    _continueButtonText = std::move(buttonText);
    _secondButtonText = std::move(secondButtonText);
    // Comes last, because it calls UpdateWidgets, which reads the labels set above.
    SetMessage(std::move(text));
}

void UIFormTutorial::Clear() {
    Params = New<Dictionary>();
    _title = _message = _continueButtonText = _secondButtonText = handlerName = "";
    Delay = 0;
    // Waiting messages go as well. The widgets keep their content until the next UpdateWidgets.
    _nextMessageParams.clear();
    RemoveOldMessage();
}

// ---- What it shows

void UIFormTutorial::AfterFormOpened() {
    UIForm::AfterFormOpened();
    _formOpened = true;
    MasterAudioHelper::Play2DSound("gui", "npc_dialog");
}

void UIFormTutorial::OnRemoved() {
    Voice().StopLoadingAndPlaying();
    UIForm::OnRemoved();
}

void UIFormTutorial::UpdateWidgets() {
    const auto write = [](const Handle<ZoText>& label, const std::string& text) {
        if (label) label->SetText(text.empty() ? std::string(GlobalConstants::DialogStrings::Ok) : text);
    };
    // The text itself waits for OnFrame, so that EndSlide can still copy the old one.
    _isNew = true;
    write(continueButtonText, _continueButtonText);
    write(secondButtonText, _secondButtonText);
    SetShown(continueButton, ContinueButtonIsActive);
    if (_cashedPosition != AvatarPosition) PlaceAvatar();
    if (icon) {
        icon->SetUri(SpriteDialogAvatar("", Avatar).GetFallbackIconUrl());
        // Hidden at once and shown again, so that the picture makes its entrance with each update.
        if (auto* picture = icon->GetComponent<CockpitUIGlitchImage>()) {
            picture->Hide(/*instantly=*/true);
            picture->Show(/*instantly=*/false);
        }
    }
    static constexpr Vector2 anchors[] = {{.5f, .5f}, {0, .5f}, {1, .5f}, {.5f, 1}, {.5f, 0},
                                          {0, 1},     {0, 0},   {1, 1},   {1, 0}}; // by Alignment
    if (!root) return;
    // The enum's value is the index, so the table must follow the enum's order. Anchors and pivot
    // are the same point: index 5 gives (0, 1) and puts the form's upper left corner into that of
    // its parent.
    const Vector2 anchor = anchors[size_t(_formAlignment)];
    root->SetAnchorMin(anchor);
    root->SetAnchorMax(anchor);
    root->SetPivot(anchor);
}

void UIFormTutorial::PlaceAvatar() { // A change of the side takes the old message away at once.
    _cashedPosition = AvatarPosition;
    const bool isRight = AvatarPosition == AvatarPositions::right;
    if (NPC) {
        if (isRight)
            NPC->SetLastSibling();
        else
            NPC->SetFirstSibling();
    }
    if (messageIn) messageIn->SetAlignment(isRight ? TextAnchor::MiddleRight : TextAnchor::MiddleLeft);
    RemoveOldMessage();
}

void UIFormTutorial::RemoveOldMessage() {
    // The handle is emptied after this, so a second call finds nothing to destroy.
    if (messageOut) DestroyObject(&messageOut->GetSceneObject());
    messageOut = nullptr;
}

// ---- Messages slide, once the form is open

void UIFormTutorial::OnFrame() {
    UIForm::OnFrame();
    if (!_formOpened || !messageIn) return;
    if (std::exchange(_isNew, false)) {
        messageIn->SetText(_message);
        // Measured only after the new text is set. The width stays, and only the height follows
        // the text.
        const float height = messageIn->PreferredHeight();
        if (messageContainer) messageContainer->SetPreferredHeight(height);
        RectTransform& place = messageIn->Rectangle();
        place.SetSizeDelta({place.SizeDelta().x, height});
    }
    if (!_slideTime) return;
    // Taken once, at the first step: Slide counts each later place from here, not from the place
    // before.
    if (*_slideTime == 0 && messageOut) _outFrom = messageOut->Rectangle().Position();
    const float duration = positionCurve.Length();
    // The time is cut to the curve's end, so the last step lands exactly there: with a curve of
    // 0.5 seconds, 0.52 is drawn as 0.5, and then the slide ends.
    Slide(std::min(*_slideTime, duration));
    if (*_slideTime >= duration) return EndSlide();
    *_slideTime += Time::UnscaledDelta();
}

void UIFormTutorial::Slide(float time) {
    if (messageOut) {
        // The curve is read backwards for the old message. If it falls from 100 to 0, the new
        // message comes from 100 to 0 while the old one goes from 0 to 100 below its start.
        const float way = positionCurve.Evaluate(positionCurve.Length() - time);
        messageOut->Rectangle().SetPosition(_outFrom - Vector3{0, way, 0});
        messageOut->SetAlpha(1 - alphaCurve.Evaluate(time));
    }
    messageIn->Rectangle().SetAnchoredPosition({0, positionCurve.Evaluate(time)});
    messageIn->SetAlpha(alphaCurve.Evaluate(time));
}

// A copy of the message stays where it is, to slide out when the next one comes.
void UIFormTutorial::EndSlide() {
    // Without a running slide there is nothing to end, and the copy made at the last end stays.
    if (!_slideTime || !_formOpened || !messageIn || !root) return;
    _slideTime.reset();
    // The older copy goes first, so there is never more than one.
    RemoveOldMessage();
    messageOut = SceneObject::Instantiate(*messageIn, *root, /*keepWorld=*/true);
}

} // namespace orvanta
