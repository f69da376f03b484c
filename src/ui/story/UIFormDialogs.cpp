/*
 * Plays a queue of dialog lines one after another through a chain of coroutines. GoOn takes the
 * next line and fades the box out when the speaker changes, ShowActive brings the speaker, the
 * texts and the box, and End clears the stage when no line is left or a line declines to start. A
 * tap, a touch anywhere and the timer all lead to StartNextDialogCallPreviousDialogsCallbacks. The
 * form or its line can change during a wait, so the tasks look at _destroyed, at the fade's token
 * and at _active before they go on.
 */
#include "ui/story/UIFormDialogs.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "platform/device/TTSManager.h"
#include "render/pools/ObjectsPool.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/UITrigger.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/graphics/UIRenderer3DConfig.h"
#include "ui/quests/TaskParts.h"
#include "ui/story/DialogAvatars.h"
#include "ui/story/Render3DRandomAnimationsController.h"
#include "ui/story/TextPrintSimulator.h"
#include "ui/story/UICursorMarkerWidget.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Form = UIFormDialogs;
using Avatar = Render3DRandomAnimationsController;
using namespace TaskParts;

static const Registered<FormDialogsSettings> settings;
static const Registered<UIFormDialogs> form;

// Fades rarely land on an exact float: 0.9995 counts as 1 here, 0.998 does not.
static bool IsAbout(float a, float b) {
    return std::abs(a - b) < 0.001f;
}

UIFormDialogs::UIFormDialogs() = default;
UIFormDialogs::~UIFormDialogs() = default;

// ---- The form's life

void UIFormDialogs::OnCreate() {
    UIForm::OnCreate();
    Show(npcRenderer, false);
    Show(npcIcon, false);
    for (const auto& text : {avatarName, message, tapLabel}) Say(text, "");
    if (messageCanvasGroup) messageCanvasGroup->SetAlpha(0);
    SwitchRaycastBlocker(false);
    // No line is active yet, so this also switches boxBlocker off. Bottom is the place until
    // FillTexts takes the line's own alignment.
    HideDialog(/*instantly=*/true, {}).Forget();
    SetupDialogAlignment(DialogData::AlignmentStyle::Bottom);
    SetupCursors(nullptr);
}

void UIFormDialogs::AfterFormOpened() {
    UIForm::AfterFormOpened();
    InvokeUIAction(AfterFormOpenedEvent);
}

void UIFormDialogs::OnRemoved() {
    // This goes first: a task that wakes up after the removal finds IsCancelled true and leaves
    // the widgets alone.
    _destroyed = true;
    // The handler is a member of this form, so it must leave the voice manager before the form
    // dies. The flag spares the call when no line has ever spoken.
    if (std::exchange(_ttsSubscribed, false)) Holder::TTSManager->SoundPlayed.Remove(this, &Form::OnSoundPlayed);
    KillMaxDuration();
    if (_appearance) _appearance->Kill();
    UIForm::OnRemoved();
}

void UIFormDialogs::OnFrame() {
    UIForm::OnFrame();
    // Touches count only while the box is fully visible. A line with CloseTriggerIsOn is left out,
    // because tapTrigger takes its taps.
    if (!_hideOnAnyTouch || !_active || _active->CloseTriggerIsOn || !rootAlpha || !IsAbout(rootAlpha->Alpha(), 1))
        return;
    if (!AnyTouch()) return;
    // Disarmed before the next line starts, so one touch can't lead on twice. ShowActive arms it
    // again for a line that wants it.
    _hideOnAnyTouch = false;
    if (_active->CompleteOnTap) StartNextDialogCallPreviousDialogsCallbacks();
}

// Who moves the map, types, changes the keyboard's language or goes to another window has not answered.
static bool AnsweringKey() {
    constexpr std::array others{KeyCode::W,       KeyCode::A,        KeyCode::S,         KeyCode::D,
                                KeyCode::Up,      KeyCode::Down,     KeyCode::Left,      KeyCode::Right,
                                KeyCode::LeftAlt, KeyCode::RightAlt, KeyCode::LeftShift, KeyCode::Control};
    // One excluded key held down is enough to refuse: W together with Space is no answer, Space
    // alone is. While a text input is active, no key counts.
    return Input::AnyKey() && !InputProxy::AnyInputIsActive() && std::ranges::none_of(others, &Input::Key);
}

// A touch has ended. On a touch screen its last place is the one that counts.
bool UIFormDialogs::AnyTouch() {
    const auto touches = Input::Touches();
    // The wheel and the right button move the map, too.
    const auto answers = [](const Touch& touch) { return !Input::IsMadeUp(touch.FingerId); };
    // A key counts as one more finger, so keys and touches share the same test for a release. One
    // finger and Space give 2.
    const int32_t count = int32_t(std::ranges::count_if(touches, answers)) + (AnsweringKey() ? 1 : 0);
    const int32_t before = std::exchange(_previousTouchesCount, count);
    // The exchange hands back the place seen at the previous call. On the frame of the release the
    // list may be empty already, and the mouse position would then stand in for the finger.
    const Vector2 last = std::exchange(_lastTouch, touches.empty() ? Input::MousePosition() : touches.front().Position);
    // True only on the step from some touches to none: the counts 0, 1, 2, 1, 0 give true at the
    // last 0 alone.
    if (before == 0 || count != 0) return false;
    // With HideOnlyIfTouchIsOutsidePopup, a release within the background is no answer. Without a
    // background every place counts as outside.
    return !HideOnlyIfTouchIsOutsidePopup || !background ||
           !background->Rectangle().Contains(last, Holder::UICamera->CameraComponent.Get());
}

// ---- Going through the lines

void UIFormDialogs::SetDialogs(const std::vector<Ref<DialogData>>& dialogs, bool startDialogs,
                               bool resetPreviousDialogs) {
    // This drops the waiting lines only. A line that is already running stays, and the new ones
    // wait behind it, as the start below needs an empty _active.
    if (resetPreviousDialogs) ResetDialogs();
    _dialogs.insert(_dialogs.end(), dialogs.begin(), dialogs.end());
    if (startDialogs && !_active) StartNextDialogOrComplete();
}

void UIFormDialogs::StartNextDialogOrComplete(Completion previousDialogHidden) {
    GoOn(std::move(previousDialogHidden)).Forget();
}

void UIFormDialogs::CompleteByTapDialogEventHandler() {
    if (_active && _active->CompleteOnTap) StartNextDialogCallPreviousDialogsCallbacks();
}

void UIFormDialogs::StartNextDialogCallPreviousDialogsCallbacks() {
    // The finished line is captured here, because GoOn puts the next one into _active at once. The
    // callback runs later, when ShowActive reaches it: after the fade, or without one if the
    // speaker stays.
    StartNextDialogOrComplete([self = Handle<Form>(this), line = _active] {
        if (!self || self->IsCancelled() || !line) return;
        line->InvokeOnDialogCompletedEvent();
        // The line's own callback may have removed the form, so the handle is asked again.
        if (self) self->InvokeUIAction(self->DialogCompletedEvent, New<UIEventArgsWithObj>(self.Get(), line));
    });
}

void UIFormDialogs::InvokeOnDialogCompletedEvent() {
    // _active is emptied before the callback runs, so a handler that calls SetDialogs finds no
    // running line and can start its own. A second call does nothing.
    if (const Ref<DialogData> line = std::exchange(_active, nullptr)) line->InvokeOnDialogCompletedEvent();
}

Task<> UIFormDialogs::GoOn(Completion previousDialogHidden) {
    const Ref<DialogData> previous = _active;
    // The next line becomes active before the old one has faded. HideDialog relies on this to tell
    // a change of speakers from the end of the talk.
    _active = _dialogs.empty() ? nullptr : _dialogs.front();
    if (_active) _dialogs.pop_front();
    const bool avatarIsTheSame =
        previous && previous->Avatar && _active && _active->Avatar && previous->Avatar->IsEqual(*_active->Avatar);
    // If the same speaker goes on, the box stays where it is and only its content changes. With no
    // next line the test is false as well, so the last line fades out here.
    if (previous && !avatarIsTheSame) {
        const CancellationToken fade = _fade.Restart({DestroyToken()});
        co_await HideDialog(/*instantly=*/false, fade);
        // A newer run has restarted _fade, or the form is gone. The newer run carries the talk on,
        // so this one must not touch the widgets any more.
        if (IsCancelled() || fade.IsCancelled()) co_return;
    }
    co_await ShowActive(std::move(previousDialogHidden), previous != nullptr, avatarIsTheSame);
}

Task<> UIFormDialogs::ShowActive(Completion previousDialogHidden, bool hasPreviousDialog, bool avatarIsTheSame) {
    // Voice, typing and the any-touch flag belong to the line before, so they end before anything
    // of the new line begins.
    StopVoice();
    if (textPrintSimulator) textPrintSimulator->Stop(/*invokeCompletedCallback=*/false);
    _hideOnAnyTouch = false;
    if (!_active) co_return co_await End(std::move(previousDialogHidden), hasPreviousDialog, /*declined=*/false);
    if (hasPreviousDialog) previousDialogHidden();
    // Read again after the callback above, which may have emptied or replaced _active. From here
    // on, line is what the later checks compare with.
    const Ref<DialogData> line = _active;
    if (!line) co_return;
    if (line->OnBeforeDialogStart) {
        const bool goesOn = co_await line->OnBeforeDialogStart();
        if (IsCancelled()) co_return;
        // The previous line's callback has already run above, so End gets an empty one and is told
        // not to call it.
        if (!goesOn) co_return co_await End({}, hasPreviousDialog, /*declined=*/true);
    }
    // The side's layout is set before the speaker is loaded, so the model or icon appears in its
    // right place.
    SetupFormByAvatarSide(line->AvatarPosition);
    co_await UpdateAvatar(line);
    // Loading a model can take many frames. If another line has become active meanwhile, its own
    // run fills the texts.
    if (IsCancelled() || _active != line) co_return;
    FillTexts(*line);
    // A line without text isn't faded in: it only sets the tap trigger and the cursors, for
    // instance to point at something.
    if (line->Message().empty()) {
        SetBlockedRaycasts(line->CloseTriggerIsOn);
        SetupCursors(line.get());
    } else {
        const CancellationToken fade = _fade.Restart({DestroyToken()});
        co_await ShowDialog(avatarIsTheSame, fade);
        if (IsCancelled() || fade.IsCancelled() || _active != line) co_return;
        StartShowMessageByAppearanceType();
        SetupCursors(line.get());
    }
    // Armed only after the fade, so a touch during the fade doesn't end a line nobody has read.
    _hideOnAnyTouch = line->HideOnAnyTouchEvenIfNoBlockRaycast;
    StartMaxDuration(*line);
    line->OnDialogStartedEvent(*line);
}

Task<> UIFormDialogs::End(Completion previousDialogHidden, bool hasPreviousDialog, bool declined) {
    // Emptied before HideDialog, which takes boxBlocker away only when no line is active.
    _active = nullptr;
    KillMaxDuration();
    if (_appearance) _appearance->Kill();
    SetupCursors(nullptr);
    const CancellationToken fade = _fade.Restart({DestroyToken()});
    co_await HideDialog(/*instantly=*/!hasPreviousDialog, fade);
    if (IsCancelled() || fade.IsCancelled()) co_return;
    // Without a line this hides the model and the icon, and makes a model that is still loading
    // out of date.
    co_await UpdateAvatar(nullptr);
    if (IsCancelled() || !hasPreviousDialog) co_return;
    if (!declined) previousDialogHidden();
    // The callback just above may have queued and started new lines. Then _active is set again and
    // the talk isn't over, so the event stays away. A declined line raises it in any case,
    // provided another line ran before.
    if (!IsCancelled() && (declined || !_active)) InvokeUIAction(AllDialogsCompletedEvent);
}

// ---- Showing and hiding

void UIFormDialogs::SetBlockedRaycasts(bool value) {
    if (rootAlpha) rootAlpha->SetUsable(value);
    Show(tapTrigger, value);
}

void UIFormDialogs::SwitchRaycastBlocker(bool on) {
    Show(raycastBlocker, on);
}

void UIFormDialogs::SetBacklayerAlpha(float alpha) {
    if (_backlayer) _backlayer->SetColor({0, 0, 0, alpha});
}

Task<> UIFormDialogs::ShowDialog(bool instantly, CancellationToken token) {
    // CloseTriggerIsOn picks who takes the touches: the tap trigger when it is on, otherwise
    // boxBlocker. For an active line exactly one of the two is switched on.
    SetBlockedRaycasts(_active && _active->CloseTriggerIsOn);
    Show(boxBlocker, _active && !_active->CloseTriggerIsOn);
    InvokeUIAction(BeforeShowDialogEvent);
    co_await Fade(1, instantly, token);
}

// Who taps quickly through a talk hits the box while it fades, and between two speakers.
Task<> UIFormDialogs::HideDialog(bool instantly, CancellationToken token) {
    SetBlockedRaycasts(false);
    Show(boxBlocker, !instantly);
    // On false a newer run owns the box, so its blocker must stay as that run has set it, and
    // nobody is told that the box is hidden.
    if (!co_await Fade(0, instantly, token)) co_return;
    // Between two speakers _active already holds the next line, so the blocker stays up until
    // ShowDialog decides about it.
    if (!_active) Show(boxBlocker, false);
    InvokeUIAction(AfterHideDialogEvent);
}

// It gives false when a newer one has taken its place, or the form is gone.
Task<bool> UIFormDialogs::Fade(float alpha, bool instantly, CancellationToken token) {
    if (!rootAlpha) co_return !token.IsCancelled();
    // Two fades on the same group would pull its alpha in both directions.
    Tweens::KillAll(*rootAlpha);
    // Already there, for instance when End hides a box that GoOn has faded out: no 0.2 seconds are
    // spent on it.
    if (instantly || IsAbout(rootAlpha->Alpha(), alpha)) {
        rootAlpha->SetAlpha(alpha);
        co_return true;
    }
    // Unscaled time lets the talk go on while the game's time is slowed or stopped.
    const auto fading = Tweens::Fade(*rootAlpha, alpha, FADE_DURATION)->SetUnscaled();
    co_await fading->UntilEnd(token).Quietly();
    co_return !token.IsCancelled() && !IsCancelled();
}

void UIFormDialogs::FillTexts(const DialogData& line) {
    if (messageLayoutElement) {
        messageLayoutElement->SetMinWidth(line.MessageRectMinSize.x);
        messageLayoutElement->SetMinHeight(line.MessageRectMinSize.y);
    }
    Say(message, line.Message());
    Say(tapLabel, line.TapToContinueText());
    const std::string icon = line.Avatar ? line.Avatar->GetSubjectIcon() : "";
    // The subject's picture needs both a name and a sprite found under it. Otherwise the whole
    // part is hidden, so the previous line's subject can't remain.
    Show(subject, !icon.empty() && FormUtility::SetImageFromAtlas(subjectPicture.Get(), icon));
    SetupDialogAlignment(line.Alignment);
    SetupMessageBeforeAppearanceAnimation(line);
    // Sizes, texts and alignment are all set by now, so one rebuild gives the box its final shape
    // before it fades in.
    if (dialogTransform) Layout::RebuildNow(*dialogTransform);
    if (!textPrintSimulator) return;
    // All lines share one label, so a limit on visible characters left by a typed line has to be
    // lifted for a line that isn't typed.
    if (line.Appearance == DialogData::AppearanceType::TextPrintSimulator)
        textPrintSimulator->ResetMaxVisibleChars();
    else
        textPrintSimulator->RestoreMaxVisibleChars();
}

void UIFormDialogs::SetupMessageBeforeAppearanceAnimation(const DialogData& line) {
    if (_appearance) _appearance->Kill();
    // A sliding line starts invisible and startAppearanceYOffset away, by default 50, and
    // StartShowMessageByAppearanceType brings it to 0. Other lines are put at their end state at
    // once, so a slide killed halfway leaves no trace.
    const bool slides = line.Appearance == DialogData::AppearanceType::AlphaWithPositionAnimation;
    if (messageCanvasGroup) messageCanvasGroup->SetAlpha(slides ? 0 : 1);
    if (message) message->Rectangle().SetAnchoredPosition({0, slides ? startAppearanceYOffset : 0});
}

void UIFormDialogs::StartShowMessageByAppearanceType() {
    if (!_active) return zoLog::Error(this, "StartShowMessageByAppearanceType called but ActiveDialogData is null");
    if (_active->Appearance == DialogData::AppearanceType::TextPrintSimulator) {
        if (textPrintSimulator)
            textPrintSimulator->PrintCharacters({}, _active->PrintSimulatorInterval,
                                                /*delayBeforeCompletedCallback=*/0.4f, /*startDelay=*/0);
        return;
    }
    if (!message || !messageCanvasGroup) return;
    _appearance = TweenSequence::Create();
    // Append and Join start together: within messageAppearanceDuration the text moves to its place
    // while it fades in. For a line that is already at 0 and fully visible, nothing changes to the
    // eye.
    _appearance->Append(Tweens::AnchoredMove(message->Rectangle(), {0, 0}, messageAppearanceDuration));
    _appearance->Join(Tweens::Fade(*messageCanvasGroup, 1, messageAppearanceDuration));
    _appearance->SetUnscaled();
}

void UIFormDialogs::SetupDialogAlignment(DialogData::AlignmentStyle alignment) {
    if (!dialogTransform) return;
    // Pivot and anchors share one height, so the box clings to that edge with its own edge. Top
    // gives (0.5, 1) and moves by dialogTopAlignmentYOffset; Center gives (0.5, 0.5) and Bottom
    // (0.5, 0), both without an offset.
    const float height = alignment == DialogData::AlignmentStyle::Top      ? 1
                         : alignment == DialogData::AlignmentStyle::Center ? 0.5f
                                                                           : 0;
    dialogTransform->SetPivot({0.5f, height});
    dialogTransform->SetAnchorMin({0.5f, height});
    dialogTransform->SetAnchorMax({0.5f, height});
    dialogTransform->SetAnchoredPosition(
        {0, alignment == DialogData::AlignmentStyle::Top ? dialogTopAlignmentYOffset : 0});
}

// Size and position are measured from the anchors and the pivot, so they are written after them.
static void Place(RectTransform& picture, const DialogPicturePlace& place) {
    picture.SetLocalScale(place.Scale);
    picture.SetAnchorMin(place.AnchorMin);
    picture.SetAnchorMax(place.AnchorMax);
    picture.SetPivot(place.Pivot);
    picture.SetSizeDelta(place.Size);
    picture.SetAnchoredPosition(place.Position);
}

void UIFormDialogs::SetupFormByAvatarSide(DialogData::AvatarSide side) {
    const auto& chosen =
        side == DialogData::AvatarSide::Right ? formDialogsSettingsAvatarRight : formDialogsSettingsAvatarLeft;
    // Without settings for this side the layout of the line before stays.
    if (!chosen) return;
    if (mainLayout) mainLayout->SetPadding(chosen->mainLayoutGroupPaddings);
    if (background) {
        // The offsets are left, top, right and bottom.
        const Vector4& offsets = chosen->backgroundOffsetsLTRB;
        // Offsets count inwards from the edges, so right and top turn negative: (10, 20, 30, 40)
        // gives a minimum of (10, 40) and a maximum of (-30, -20).
        background->Rectangle().SetOffsetMin({offsets.x, offsets.w});
        background->Rectangle().SetOffsetMax({-offsets.z, -offsets.y});
    }
    const auto rectangleOf = [](const auto& part) { return part->template GetComponent<RectTransform>(); };
    if (npcRenderer) Place(*rectangleOf(npcRenderer), chosen->npcRenderer);
    if (npcIcon) Place(*rectangleOf(npcIcon), chosen->npcIcon);
    if (avatarName) avatarName->SetAlignment(chosen->avatarNameAlignment);
    if (message) message->SetAlignment(chosen->messageAlignment);
    if (tapLabel) tapLabel->SetAlignment(chosen->tapLabelAlignment);
}

void UIFormDialogs::SetupCursors(const DialogData* line) {
    for (size_t i = 0; i < CursorMarkerWidgets.size(); ++i) {
        UICursorMarkerWidget* cursor = CursorMarkerWidgets[i].Get();
        if (!cursor) continue;
        // Cursors and data are paired by index. With three widgets and two entries the third
        // widget is switched off; entries beyond the last widget are not shown. A null line
        // switches all of them off.
        if (line && i < line->CursorsData.size()) {
            cursor->Setup(line->CursorsData[i], /*activate=*/true);
            continue;
        }
        cursor->ResetTarget();
        cursor->GetSceneObject().SetActive(false);
    }
}

void UIFormDialogs::KillMaxDuration() {
    // The member is emptied before Kill, so the form never holds a timer that is already dead.
    if (const auto timer = std::exchange(_maxDuration, nullptr)) timer->Kill();
}

void UIFormDialogs::StartMaxDuration(const DialogData& line) {
    KillMaxDuration();
    // A line without a duration waits for a touch or a call from outside.
    if (!line.ShowMaxDuration) return;
    _maxDuration = TweenSequence::Create();
    _maxDuration->Wait(*line.ShowMaxDuration);
    // The end of the time does the same as a tap, but doesn't ask for CompleteOnTap. The timer
    // belongs to the scene object and is killed in OnRemoved as well.
    _maxDuration->SetUnscaled()->SetOwner(GetSceneObject())->OnComplete(Owned(this, [this] {
        StartNextDialogCallPreviousDialogsCallbacks();
    }));
}

// ---- The speaker and his voice

Task<> UIFormDialogs::UpdateAvatar(Ref<DialogData> line) {
    const Ref<IDialogAvatar> avatar = line ? line->Avatar : nullptr;
    const std::string path = avatar ? avatar->GetPrefabPath() : "", icon = avatar ? avatar->GetFallbackIconUrl() : "";
    Say(avatarName, avatar ? avatar->GetTitle() : "");
    if (!npcRenderer) co_return;
    // The number is taken before any early return, so even a line without a speaker makes an older
    // load out of date.
    const int32_t request = npcRenderer->BeginModelRequest();
    // Neither a model nor an icon: the stage is cleared, the name too, but a speaker without a
    // picture can still be heard.
    if (path.empty() && icon.empty()) {
        Show(npcRenderer, false);
        Show(npcIcon, false);
        Say(avatarName, "");
        _lastNpcAvatarId.clear();
        StopVoice();
        if (avatar) PlayTTS(line).Forget();
        co_return;
    }
    // The line can't be null from here on: without one, both path and icon are empty and the
    // method has returned above.
    const auto play = [&](const SceneObject* model) {
        Avatar::PlayAvatarAnimations(model, line->NpcAvatarMainAnimationIndex,
                                     line->NpcAvatarRandomNoAttentionAnimation);
    };
    // The same model is still on stage, so it only gets the new line's animation. An icon hides
    // the renderer without clearing _lastNpcAvatarId, which is why the path alone proves nothing.
    if (path == _lastNpcAvatarId && npcRenderer->IsActiveAndEnabled() && npcRenderer->ObjectToRender()) {
        play(npcRenderer->ObjectToRender());
        PlayTTS(line).Forget();
        co_return;
    }
    ObjectsPool& pool = ObjectsPool::instance();
    Handle<SceneObject> model;
    if (!path.empty())
        model = co_await pool.request_obj_instance_async(path, "", {}, {}, ObjectPrefabType::Unknown, DestroyToken(),
                                                         {}, /*ignoreObjectsTakenStats=*/true);
    // A quick tap can ask for speaker B while A still loads. A's number is then no longer the
    // latest, so its model goes back to the pool and never covers B.
    if (IsCancelled() || !npcRenderer || !npcRenderer->IsLatestModelRequest(request))
        co_return pool.disable_obj(model.Get(), ObjectPrefabType::Tutorial, /*forceDelete=*/true);
    Show(npcRenderer, bool(model));
    // Otherwise the last speaker's picture would stay.
    Show(npcIcon, !model && !icon.empty() && Resources::Load<Sprite>(icon));
    if (model) {
        if (auto* camera = model->GetComponent<UIRenderer3DConfig>()) {
            camera->rotate = false;
            // Without an override the camera keeps the place that the model's own config gives it.
            if (const auto own = avatar->GetCameraConfigOverride()) {
                camera->cameraPosition = own->Position;
                camera->cameraRotation = own->Rotation;
            }
        }
        npcRenderer->SetObjectToRender(model.Get());
        play(model.Get());
        // Remembered only once the model is really on stage, so a failed load is tried again by
        // the next line.
        _lastNpcAvatarId = path;
    } else if (npcIcon) {
        npcIcon->SetUri(icon);
    }
    PlayTTS(line).Forget();
}

void UIFormDialogs::StopVoice() {
    Holder::TTSManager->StopLoadingAndPlaying();
    Holder::TTSManager->ResetLastPlayedClipInfo();
}

Task<> UIFormDialogs::PlayTTS(Ref<DialogData> line) {
    TTSManager& voice = *Holder::TTSManager;
    voice.StopLoadingAndPlaying();
    // Subscribed at the first voice and only once; a second subscription would call the handler
    // twice for one sound.
    if (!std::exchange(_ttsSubscribed, true)) voice.SoundPlayed.Add(this, &Form::OnSoundPlayed);
    const std::string text = line->Message();
    // Without a code of its own, the message text serves as the code.
    co_await voice.LoadClipAndPlay(text, line->TTSMessageCode.empty() ? text : line->TTSMessageCode,
                                   line->Avatar ? line->Avatar->GetTTSProfile() : "");
    // The talking animation belongs to this line only. If the talk has moved on during the load,
    // the new speaker must not move his lips to it.
    if (IsCancelled() || _active != line || !line->Avatar || !npcRenderer) co_return;
    Avatar::PlayAvatarAnimations(npcRenderer->ObjectToRender(), 0, /*randomNoAttention=*/false,
                                 line->Avatar->GetTalkAnimationIndex());
}

void UIFormDialogs::OnSoundPlayed(bool) {
    const SceneObject* model = npcRenderer ? npcRenderer->ObjectToRender() : nullptr;
    if (!model) return;
    // Takes the talking animation away and returns to the line's own one. With no active line,
    // index 0 without the random animations is used.
    Avatar::StopForcedAnimation(model);
    Avatar::PlayAvatarAnimations(model, _active ? _active->NpcAvatarMainAnimationIndex : 0,
                                 _active && _active->NpcAvatarRandomNoAttentionAnimation);
}

} // namespace orvanta
