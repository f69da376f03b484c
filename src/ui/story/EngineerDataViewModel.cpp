/*
 * Drives the engineer's window from one thing he says to the next. A new model either replaces the
 * properties at once or, if the panel or the speaker changes, first fades the old content out and
 * lets the end of that fade call ReplaceContent. Content and panel arrive separately, one by a
 * property and the other through OnContentChangedEventHandler, and RefreshContentItem joins them
 * when both are there and match. Only a panel that holds a view model is faded in.
 */
#include "ui/story/EngineerDataViewModel.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "platform/device/DialogsHelper.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/story/EngineerItems.h"

namespace orvanta {

using Window = EngineerDataViewModel;

static const BindableViewModel<Window> members;

EngineerDataViewModel::EngineerDataViewModel() {
    // Hidden at once, so that the first content has something to fade in from.
    ContentAlpha.SetValue(New<Mvvm2Param<float, bool>>(0.f, /*instantly=*/true));
    ContentItemViewModel.OnValueChanged.Add(this, &Window::RefreshContentItem);
}

void EngineerDataViewModel::Dispose() {
    ContentItemViewModel.OnValueChanged.Remove(this, &Window::RefreshContentItem);
}

// ---- The end of one thing to say

void EngineerDataViewModel::InvokeCloseEvent() {
    // Without the fade the dialog completes within this call; with it, Complete waits as the
    // callback of the fade.
    if (!ShouldHideDialogContentByAlphaOnCloseEvent) return Complete();
    ShowHideContent(/*show=*/false, /*instantly=*/false, {this, &Window::Complete});
}

void EngineerDataViewModel::Complete() {
    OnCompleteDialogEvent.ActionReference()(UIEventArgs(this));
}

void EngineerDataViewModel::ShowHideContent(bool show, bool instantly, Callback<void()> callback) {
    ContentAlpha.SetValue(New<Mvvm2Param<float, bool>>(show ? 1.f : 0.f, instantly, std::move(callback)));
}

// ---- The next one

void EngineerDataViewModel::UpdateStaticData() {
    if (!Model) return;
    if (ShouldHidePreviousContentBeforeNew())
        return ShowHideContent(/*show=*/false, /*instantly=*/false, {this, &Window::ReplaceContent});
    UpdateViewModelInternal();
    ShowContentWithViewModelCheck(/*skipFramesCount=*/1).Forget();
}

bool EngineerDataViewModel::ShouldHidePreviousContentBeforeNew() const {
    // No panel has been chosen yet, so there is nothing to fade out.
    if (!ContentType.Value()) return false;
    const EngineerItemViewModel* next = Model->ContentViewModel.get();
    const AvatarModel& speaker = AvatarModelId.Value();
    // A second message by the same speaker is swapped in place. A titled message after a plain
    // one, another render model or a model without content fades first.
    return Model->GetContentType() != ContentType.Value() ||
           (next ? next->Avatar.RenderModelId : "") != (speaker ? speaker->Value1 : "");
}

void EngineerDataViewModel::ReplaceContent() {
    // Model is read only now, after the fade, so until then the properties still describe the old
    // content.
    UpdateViewModelInternal();
    ShowContentWithViewModelCheck(/*skipFramesCount=*/0).Forget();
}

void EngineerDataViewModel::UpdateViewModelInternal() {
    const Ref<EngineerItemViewModel> content = Model->ContentViewModel;
    const AvatarSetup avatar = content ? content->Avatar : AvatarSetup();
    CloseTriggerIsOn.SetValue(Model->CloseTriggerIsOn);
    BlockRaycast.SetValue(Model->BlockRaycast);
    // Set before the content: a panel made in answer to this is then already known when the
    // content's change calls RefreshContentItem.
    ContentType.SetValue(Model->GetContentType());
    ContentItemViewModel.SetValue(content);
    Renderer3DYellowLabel.SetValue(content ? avatar.GetAvatarYellowLabelValue() : "");
    Renderer3DBlueLabel.SetValue(content ? avatar.GetAvatarBlueLabelValue() : "");
    const auto speaker = New<Mvvm3Param<std::string, ObjectPrefabType, ShownModel>>();
    speaker->Value1 = avatar.RenderModelId;
    speaker->Value2 = ObjectPrefabType::Tutorial;
    // Speech waits for the speaker's scene object. Speak takes the text from ContentItemViewModel,
    // which therefore has to be set before this.
    speaker->Callback = {this, &Window::Speak};
    AvatarModelId.SetValue(speaker);
    MainContentPadding.SetValue(avatar.MainContentPadding);
    BackgroundExpandedOffsets.SetValue(avatar.BackgroundOffset);
    Renderer3DAnchoredPosition.SetValue(avatar.RendererPosition);
}

void EngineerDataViewModel::Speak(Handle<SceneObject> speaker) {
    StaticDependenciesHolder::DialogsHelper->PlayTTSOnEngineerItemViewModel(ContentItemViewModel.Value(), speaker);
}

void EngineerDataViewModel::OnRendererEvent(LifecycleEvents event) {
    if (event == LifecycleEvents::Disabled) StaticDependenciesHolder::DialogsHelper->ResetTTS();
}

// ---- The panel

void EngineerDataViewModel::OnContentChangedEventHandler(const Value& content) {
    _item = content.AsObject<UIEngineerItem>();
    // The content may have been set before its panel existed, and that change found no panel to
    // fill.
    RefreshContentItem();
    OnContentChangedEvent.ActionReference()(content.AsObject<Component>());
}

void EngineerDataViewModel::RefreshContentItem() {
    const Ref<EngineerItemViewModel> content = ContentItemViewModel.Value();
    // The classes must be the same, not merely related. This keeps new content out of the old
    // panel while that one is still in place.
    if (!_item || !content || &ClassInfo::Of(*_item) != &content->GetWidgetType()) return;
    // Read before the view model is set, since afterwards it would be true. A panel already filled
    // is left to UpdateStaticData or ReplaceContent to show.
    const bool wasSet = EngineerItemViewModelWasSet();
    _item->SetViewModel(content);
    if (!wasSet) ShowContentWithViewModelCheck(/*skipFramesCount=*/0).Forget();
}

bool EngineerDataViewModel::EngineerItemViewModelWasSet() const {
    return _item && _item->ViewModel();
}

Task<> EngineerDataViewModel::ShowContentWithViewModelCheck(int32_t skipFramesCount) {
    // Nothing to show yet; RefreshContentItem calls again once the panel gets its first view
    // model.
    if (!EngineerItemViewModelWasSet()) co_return;
    if (skipFramesCount >= 1) co_await Frame::Skip(skipFramesCount);
    ShowHideContent(/*show=*/true, /*instantly=*/false);
}

} // namespace orvanta
