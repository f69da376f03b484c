/*
 * Shows a queue of new things one by one, each with a fade in, a spoken text and a fade out.
 * _currentSetupDataIndex points at the item on screen; the form's fade-out event moves it on, and
 * CheckNextSteps either lets the next item start or closes the tool and runs the completion
 * callback. Assets for the queue are loaded once, before the first item. After each wait the code
 * checks again whether tool and form still exist.
 */
#include "tools/rewards/OpenObjectEffectTool.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Strings.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/L10N.h"
#include "platform/device/TTSManager.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/boxes/UIFormOpenObjectEffect.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = OpenObjectEffectTool;
using Form = UIFormOpenObjectEffect;
using Texts = GlobalConstants::DialogStrings;

Ref<Tool> OpenObjectEffectTool::Create(MapView* view, Items objects, Callback<void()> completed) {
    return FactorySlot<Tool>().Create(view, std::move(objects), std::move(completed));
}

OpenObjectEffectTool::OpenObjectEffectTool(MapView* view, Items objects, Callback<void()> completed)
    : ToolBase(view)
    , _fadeOutCompletedCallback(std::move(completed)) {
    // Goes through AddItems so that the first items pass the same name filter as later ones.
    AddItems(std::move(objects));
}

void OpenObjectEffectTool::AddItems(Items objects) {
    // Newer rules may bring things that have no name here yet.
    std::ranges::copy_if(std::move(objects), std::back_inserter(_data), &Form::HasName);
}

void OpenObjectEffectTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    // Fetched before the teardown and held by a Ref, because the pass season is started on this
    // view only after the tool has ended.
    const Ref<MapView> view = View();
    Holder::GUIVfxEffectController->StopAll();
    Holder::TTSManager->StopLoadingAndPlaying();
    ToolBase::Destroy(stopAllJobs);
    if (view) OrvantaPassHelper::TryStartPassSeason(*view);
}

void OpenObjectEffectTool::AddAllForms() {
    // With an empty list CheckNextSteps has already closed the tool and run the callback, so no
    // form is created.
    if (CheckNextSteps())
        RegisterProxy<Form>([this](Form& form) { SetupFormOpenObjectEffect(form); })->Show("TopCanvas");
}

// Returns true while an item is left to show. With three items the indices 0 to 2 pass; index 3
// ends the tool.
bool OpenObjectEffectTool::CheckNextSteps() {
    if (_currentSetupDataIndex < _data.size()) return true;
    // Taken out of the member first, so that it outlives Destroy and can run only once. It is
    // called last, when this tool is already closing and the caller may open something else.
    const auto completed = std::exchange(_fadeOutCompletedCallback, {});
    Destroy(false);
    if (completed) completed();
    return false;
}

void OpenObjectEffectTool::SetupFormOpenObjectEffect(Form& form) {
    Subscribe(form.FadeInCompletedEvent, &Tool::FadeInCompletedEventHandler);
    Subscribe(form.FadeOutCompletedEvent, &Tool::FadeOutCompletedEventHandler);
    Subscribe(form.OptionalButtonClickedEvent, &Tool::OptionalButtonClickedEventHandler);
    // Started after the subscriptions, so that no fade event of the first item is missed.
    ShowCurrentSetupData().Forget();
}

Task<> OpenObjectEffectTool::Prewarm() {
    std::vector<std::string> labels;
    for (const OpenObjectSetupData& item : _data) {
        const Dictionary* record = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(item.Renderer3DItemCode);
        // A code may belong to a unit or to an item; one found in neither table adds no label.
        if (!record) record = Holder::ConfigQueryHelpers->GetConfigItemByCode(item.Renderer3DItemCode);
        if (!record) continue;
        const int32_t classId = DictionaryUtils::GetIntOrDefault(record, "class_id", 0);
        const std::string common = Format(GlobalConstants::CommonFormat, classId);
        // The label shared by a class is added once, and not at all for class 0. Two items of
        // class 5 and one without a class give one common label and three labels of their own.
        if (classId > 0 && std::ranges::count(labels, common) == 0) labels.push_back(common);
        labels.push_back(item.Renderer3DItemCode);
    }
    return Holder::ResourcesManager->CatalogPrewarmLabelsAsync(std::move(labels), MapState::Both,
                                                               ToolCancellationToken(), /*showDownloadSpinner=*/true);
}

// What the narrator says: the name and the description, else the text that one of the codes has.
static std::string SpeechFor(const OpenObjectSetupData& item) {
    const bool isLevel =
        item.UpLabelText == Texts::NewLevelCapital.Text() || item.UpLabelText == Texts::NewLevelTitle.Text();
    // Three cases replace this key: a new level uses its bottom label, a received ruby its model
    // path, and an item without a fallback code its item code together with the words from its
    // description.
    std::string key = item.FallbackTTSCode;
    Form::Words words{item.BottomLabelText, item.DescriptionText};
    if (isLevel) {
        key = item.BottomLabelText;
    } else if (item.UpLabelText == Texts::RubyReceivedTitle.Text()) {
        key = item.Renderer3DPathForModel;
    } else if (key.empty()) {
        key = item.Renderer3DItemCode;
        words = Form::GetDescriptionText(item);
    }
    if (key.empty()) return {};
    // Complete words win over the key: "Archer" and "Shoots far." become "Archer! Shoots far.". If
    // one is missing, a numeric key with a localised text is used, then ClassOrCode, and otherwise
    // nothing is said.
    if (!words.Name.empty() && !words.Description.empty()) return words.Name + "! " + words.Description;
    if (Strings::ParseInt(key) && L10N::Contains(key)) return L10N::GetLocalizedL10NInfo(key);
    const std::string code = std::to_string(item.ClassOrCode);
    return item.ClassOrCode > 0 && L10N::Contains(code) ? L10N::GetLocalizedL10NInfo(code) : "";
}

// When the assets cannot be had, the sequence ends as if all had been shown.
Task<> OpenObjectEffectTool::ShowCurrentSetupData() {
    // A copy, because AddItems may enlarge _data during the waits below and so move its elements.
    const OpenObjectSetupData item = _data[_currentSetupDataIndex];
    const auto isOver = [this] { return IsDestroying() || !GetForm<Form>(); };
    try {
        if (_currentSetupDataIndex == 0) co_await Prewarm();
        if (!isOver()) co_await GetForm<Form>()->Setup(item, ToolCancellationToken());
    } catch (const std::exception& failure) {
        // A failure during teardown is expected, for example from the cancelled token, and is not
        // logged.
        if (IsDestroying()) co_return;
        zoLog::Error(this, failure.what());
        // Moving the index to the end makes CheckNextSteps close the tool and run the callback. It
        // also keeps CameTooEarly false.
        _currentSetupDataIndex = _data.size();
        CheckNextSteps();
    }
    if (isOver()) co_return;
    GetForm<Form>()->FadeIn();
    Holder::TTSManager->LoadClipAndPlay(SpeechFor(item), item.FallbackTTSCode, "narrator").Forget();
}

void OpenObjectEffectTool::FadeOutCompletedEventHandler() {
    // The index is past 0 from here on, so ShowCurrentSetupData does not prewarm again.
    ++_currentSetupDataIndex;
    if (CheckNextSteps()) ShowCurrentSetupData().Forget();
}

void OpenObjectEffectTool::OptionalButtonClickedEventHandler() {
    // Copied before the call, since the action may change _data. The tool then closes without
    // showing the remaining items and without running the completion callback.
    if (const auto action = _data[_currentSetupDataIndex].OptionalButtonAction) action();
    Destroy(false);
}

} // namespace orvanta
