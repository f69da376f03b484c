/*
 * Declares the dialog form and the settings that lay it out for a speaker on the left or on the
 * right. Callers queue lines with SetDialogs and listen to the events, while the private tasks
 * GoOn, ShowActive and End lead each line from its start to its end. _active is the centre of it:
 * the tasks, the touches, the timer and the voice all act on the line it holds. The members given
 * to Boost.Describe can be reached by name.
 */
#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "model/world/DialogData.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class Image;
class LayoutElement;
class TextPrintSimulator;
class TweenSequence;
class UICursorMarkerWidget;
class UIRenderer3D;
class UIResourceSprite;
class UITrigger;
class ZoText;
enum class TextAlignment : int32_t;

struct DialogPicturePlace { // where the speaker stands in the box
    Vector2 AnchorMin, AnchorMax, Pivot, Position, Size;
    // The default of 1 keeps the picture's natural size when no scale is given.
    Vector3 Scale{1, 1, 1};
    BOOST_DESCRIBE_CLASS(DialogPicturePlace, (), (AnchorMin, AnchorMax, Pivot, Position, Size, Scale), (), ())
};

class FormDialogsSettings : public DataAsset { // the layout of a dialog whose speaker stands left, or right
public:
    DialogPicturePlace npcRenderer, npcIcon;
    Padding mainLayoutGroupPaddings;
    // x is left, y top, z right and w bottom, each counted inwards from its edge.
    Vector4 backgroundOffsetsLTRB;
    TextAlignment messageAlignment{}, tapLabelAlignment{}, avatarNameAlignment{};
    BOOST_DESCRIBE_CLASS(FormDialogsSettings, (DataAsset),
                         (npcRenderer, npcIcon, mainLayoutGroupPaddings, backgroundOffsetsLTRB, messageAlignment,
                          tapLabelAlignment, avatarNameAlignment),
                         (), ())
};

// The story is told here, line by line, by speakers who fade in and out. A tap leads on; a line may also end by itself.
class UIFormDialogs : public UIForm {
public:
    static constexpr float FADE_DURATION = 0.2f; // seconds
    using Completion = Callback<void()>;

    UIFormDialogs();
    ~UIFormDialogs() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;

    // DialogCompletedEvent carries the finished line. AllDialogsCompletedEvent comes only if a
    // line had been running before the end. AfterHideDialogEvent isn't a sign of the end: it also
    // comes between two speakers.
    UIAction<> AllDialogsCompletedEvent, DialogCompletedEvent, AfterFormOpenedEvent, BeforeShowDialogEvent,
        AfterHideDialogEvent;

    Handle<RectTransform> dialogTransform;
    Handle<CanvasGroup> rootAlpha, messageCanvasGroup;
    Handle<SceneObject> raycastBlocker;
    Handle<SceneObject> boxBlocker; // A tap on the box never reaches what lies behind it.
    // Switched on together with the use of rootAlpha, for lines whose CloseTriggerIsOn is set.
    Handle<UITrigger> tapTrigger;
    Handle<Image> background, _backlayer;
    Handle<LayoutGroup> mainLayout;
    Handle<ZoText> avatarName, message, tapLabel;
    Handle<LayoutElement> messageLayoutElement;
    Handle<TextPrintSimulator> textPrintSimulator;
    Handle<UIRenderer3D> npcRenderer;
    Handle<UIResourceSprite> npcIcon;
    Handle<SceneObject> subject;
    Handle<Image> subjectPicture;
    // The top offset applies to the Top alignment only. The other two shape the slide of the
    // message: 50 units within 0.5 seconds by default.
    float dialogTopAlignmentYOffset = 0, messageAppearanceDuration = 0.5f, startAppearanceYOffset = 50;
    // Paired by index with the line's CursorsData, so their order matters.
    std::vector<Handle<UICursorMarkerWidget>> CursorMarkerWidgets;
    Handle<FormDialogsSettings> formDialogsSettingsAvatarLeft, formDialogsSettingsAvatarRight;

    // While the old line still fades out, this is already the next one.
    const Ref<DialogData>& ActiveDialogData() const { return _active; }
    bool DialogIsRunning() const { return _active != nullptr; }
    bool HideOnlyIfTouchIsOutsidePopup = false;

    // Adds the lines at the end of the queue. Starting has an effect only when no line is running.
    void SetDialogs(const std::vector<Ref<DialogData>>& dialogs, bool startDialogs, bool resetPreviousDialogs);
    void ResetDialogs() { _dialogs.clear(); }
    // Goes on without telling the old line that it is completed. The callback runs when the old
    // line is out of the way.
    void StartNextDialogOrComplete(Completion previousDialogHidden = {});
    // Goes on and then raises the completed events of the line that was left.
    void StartNextDialogCallPreviousDialogsCallbacks();
    void CompleteByTapDialogEventHandler();
    // Clears the active line and calls its callback, but leaves the box on the screen and the
    // queue as they are.
    void InvokeOnDialogCompletedEvent();
    // Reads _active to choose what blocks the touches, so the line must be set before.
    Task<> ShowDialog(bool instantly, CancellationToken token);
    Task<> HideDialog(bool instantly, CancellationToken token);
    void SetBlockedRaycasts(bool value);
    void SwitchRaycastBlocker(bool on);
    void SetBacklayerAlpha(float alpha);

protected:
    void AfterFormOpened() override;

private:
    Task<> GoOn(Completion previousDialogHidden);
    Task<> ShowActive(Completion previousDialogHidden, bool hasPreviousDialog, bool avatarIsTheSame);
    Task<> End(Completion previousDialogHidden, bool hasPreviousDialog, bool declined);
    Task<bool> Fade(float alpha, bool instantly, CancellationToken token);
    Task<> UpdateAvatar(Ref<DialogData> line);
    Task<> PlayTTS(Ref<DialogData> line);
    void OnSoundPlayed(bool);
    void StopVoice();
    void FillTexts(const DialogData& line);
    void SetupMessageBeforeAppearanceAnimation(const DialogData& line);
    void StartShowMessageByAppearanceType();
    void SetupDialogAlignment(DialogData::AlignmentStyle alignment);
    void SetupFormByAvatarSide(DialogData::AvatarSide side);
    void SetupCursors(const DialogData* line);
    void StartMaxDuration(const DialogData& line);
    void KillMaxDuration();
    bool AnyTouch();
    // True from OnRemoved on; tasks ask it after their waits.
    bool IsCancelled() const { return _destroyed; }

    // The lines still to come. The running one has been taken out and lives in _active.
    std::deque<Ref<DialogData>> _dialogs;
    Ref<DialogData> _active;
    // Restarting it cancels the token of the run before, so only the newest run may finish its
    // fade.
    RunSlot _fade;
    // Kept so that a newer line, the end of the talk or the form's removal can kill them.
    Ref<TweenSequence> _maxDuration, _appearance;
    std::string _lastNpcAvatarId; // the template of the model that stands there
    Vector2 _lastTouch;
    // The count at the last call of AnyTouch, which needs it to notice that the last finger has
    // gone.
    int32_t _previousTouchesCount = 0;
    bool _hideOnAnyTouch = false, _destroyed = false, _ttsSubscribed = false;

    BOOST_DESCRIBE_CLASS(UIFormDialogs, (UIForm),
                         (dialogTransform, rootAlpha, messageCanvasGroup, raycastBlocker, boxBlocker, tapTrigger,
                          background, _backlayer, mainLayout, avatarName, message, tapLabel, messageLayoutElement,
                          textPrintSimulator, npcRenderer, npcIcon, subject, subjectPicture, dialogTopAlignmentYOffset,
                          messageAppearanceDuration, startAppearanceYOffset, CursorMarkerWidgets,
                          formDialogsSettingsAvatarLeft, formDialogsSettingsAvatarRight,
                          CompleteByTapDialogEventHandler),
                         (), ())
};

} // namespace orvanta
