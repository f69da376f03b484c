/*
 * Declares the view model behind the engineer's window. Its model is one EngineerData; the views
 * read the properties made from it and call back with the panel, the events of the renderer and
 * the wish to close. The end of a dialog goes out through OnCompleteDialogEvent. The constructor
 * subscribes to one of the view model's own properties, and Dispose takes that subscription back.
 */
#pragma once

#include "engine/ui/layout/LayoutGroup.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/BindingCallbacks.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/ModelViews.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/story/EngineerData.h"

namespace orvanta {

class UIEngineerItem;

// The window of the engineer. What he says next replaces the panel beside him; another kind of panel, or another
// speaker, lets the old one fade out first.
class EngineerDataViewModel : public ViewModel<Ref<EngineerData>> {
public:
    EngineerDataViewModel();
    void Dispose();

    UIAction<> OnCompleteDialogEvent;
    UIAction<Component*> OnContentChangedEvent;
    // When false, InvokeCloseEvent completes the dialog without fading the content.
    bool ShouldHideDialogContentByAlphaOnCloseEvent = true;

    Property<Ref<EngineerItemViewModel>> ContentItemViewModel;
    Property<AvatarModel> AvatarModelId;
    Property<bool> CloseTriggerIsOn, BlockRaycast;
    // Null when the model brings no content, which also means that the next content needs no
    // fade-out before it.
    Property<const ClassInfo*> ContentType; // of the panel
    Property<AlphaInstantly> ContentAlpha;
    Property<std::optional<Padding>> MainContentPadding, BackgroundExpandedOffsets;
    Property<Vector2> Renderer3DAnchoredPosition;
    Property<std::string> Renderer3DYellowLabel, Renderer3DBlueLabel;

    void InvokeCloseEvent();
    void OnContentChangedEventHandler(const Value& content);
    void OnRendererEvent(LifecycleEvents event);
    void UpdateStaticData() override;

private:
    void Complete();
    // The callback travels with this one change of alpha; an empty one means that nothing waits
    // for it.
    void ShowHideContent(bool show, bool instantly, Callback<void()> callback = {});
    bool ShouldHidePreviousContentBeforeNew() const;
    void ReplaceContent();
    void UpdateViewModelInternal();
    void RefreshContentItem();
    bool EngineerItemViewModelWasSet() const;
    Task<> ShowContentWithViewModelCheck(int32_t skipFramesCount);
    void Speak(Handle<SceneObject> speaker);

    // Can be empty, or still the panel of the previous kind, so its class is compared with the
    // content's before it is filled.
    Handle<UIEngineerItem> _item; // the panel that the window has made
    BOOST_DESCRIBE_CLASS(EngineerDataViewModel, (),
                         (ContentItemViewModel, AvatarModelId, CloseTriggerIsOn, BlockRaycast, ContentType,
                          ContentAlpha, MainContentPadding, BackgroundExpandedOffsets, Renderer3DAnchoredPosition,
                          Renderer3DYellowLabel, Renderer3DBlueLabel, InvokeCloseEvent, OnContentChangedEventHandler,
                          OnRendererEvent),
                         (), ())
};

} // namespace orvanta
