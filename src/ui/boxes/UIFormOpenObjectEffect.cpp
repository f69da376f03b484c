/*
 * Presents one new thing over the whole screen. Setup fills in the texts and picks what to show: a
 * widget taken from elsewhere, a given model, a copy of a template or, failing these, an icon.
 * FadeIn and FadeOut only set the state; OnFrame then moves _shown between 0 and 1, and that value
 * drives the alpha, the frame's mask, the cover and the way of the holder. Setup has to be done
 * before FadeIn, because the movement reads the data and the start position it stores.
 */
#include "ui/boxes/UIFormOpenObjectEffect.h"

#include "assets/resources/ResourcesManager.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "render/pools/ObjectRendererConfig.h"
#include "render/pools/ObjectsPool.h"
#include "sync/commands/BuildingActions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/graphics/UIRenderer3DConfig.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Read = DictionaryUtils;
using Form = UIFormOpenObjectEffect;

static const Registered<Form> registered;

UIFormOpenObjectEffect::UIFormOpenObjectEffect() = default;
UIFormOpenObjectEffect::~UIFormOpenObjectEffect() = default;

void UIFormOpenObjectEffect::OnCreate() {
    UIForm::OnCreate();
    Content->SetAlpha(0);
    Cover->SetAlpha(0);
    // Taps still reach what lies below, until ShowCover sees enough of the new thing.
    Cover->SetBlocksRaycasts(false);
    DescriptionText->SetEmptyTimeFormatStrings();
    // The event belongs to all texts, not to this form, so OnRemoved has to take the handler off
    // again.
    ZoText::TimeBecameInThePast.Add(this, &Form::OnTimeBecameInThePast);
}

void UIFormOpenObjectEffect::OnRemoved() {
    ReleaseFrameMaterial();
    ZoText::TimeBecameInThePast.Remove(this, &Form::OnTimeBecameInThePast);
    UIForm::OnRemoved();
}

void UIFormOpenObjectEffect::OnTimeBecameInThePast(ZoText& text) {
    // Any text in the program may report here; only a countdown in one of these three ends the
    // show.
    if (&text != UpText.Get() && &text != BottomText.Get() && &text != DescriptionText.Get()) return;
    text.SetText("");
    FadeOut();
}

static const Dictionary* BuildingOf(const Form::SetupData& data) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(data.Renderer3DItemCode);
}

static const Dictionary* UnitOf(const Form::SetupData& data) {
    // A code found among the buildings counts as a building, so the units are asked only after
    // that.
    return BuildingOf(data) ? nullptr : Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(data.Renderer3DItemCode);
}

// Under which a thing is described, when its record names it and not the notice.
static std::string DescriptionKey(const Form::SetupData& data) {
    const Dictionary* record = UnitOf(data) ? UnitOf(data) : BuildingOf(data);
    // An empty key tells the callers to use the notice's own words.
    if (!record || !data.SetBottomTextAndDescriptionByItemCode) return {};
    return Read::GetValueOrDefault(record, "description_id", Read::GetValueOrDefault(record, "class_id")).ToText();
}

static std::string NameKey(const Form::SetupData& data) {
    // The prefix keeps units and buildings apart: a unit whose key is 12 is looked up as unit_12.
    return (UnitOf(data) ? "unit_" : GlobalConstants::ItemsNamesLocalizationPrefix) + DescriptionKey(data);
}

bool UIFormOpenObjectEffect::HasName(const SetupData& data) {
    // Without a key there is no text to look for, so the notice counts as named.
    return DescriptionKey(data).empty() || L10N::Contains(NameKey(data));
}

UIFormOpenObjectEffect::Words UIFormOpenObjectEffect::GetDescriptionText(const SetupData& data) {
    const std::string key = DescriptionKey(data);
    if (key.empty()) return {data.BottomLabelText, data.DescriptionText};
    // The name is fetched untested, which is what HasName is for, while a description without a
    // text becomes empty.
    return {L10N::GetLocalizedL10NInfo(NameKey(data)), L10N::Contains(key) ? L10N::GetLocalizedL10NInfo(key) : ""};
}

// The data is taken by value, since a reference could end while the coroutine waits for the pool.
// A path in the notice goes before the item code, and a special shop template before the pool's
// own.
static Task<Handle<SceneObject>> FindTemplate(Form::SetupData data, CancellationToken token) {
    using enum ObjectPrefabType;
    ObjectsPool& pool = ObjectsPool::instance();
    if (!data.Renderer3DPathForModel.empty())
        co_return co_await pool.request_obj_async(data.Renderer3DPathForModel, "", Unknown, token);
    const Dictionary* record = UnitOf(data) ? UnitOf(data) : BuildingOf(data);
    if (!record) co_return nullptr;
    const std::string version = Read::GetValueOrDefault(record, "asset_version", 1).ToText();
    if (const Handle<SceneObject> special =
            Holder::ResourcesManager->FindTemplateForShopItemObj(data.Renderer3DItemCode, version))
        co_return special;
    if (UnitOf(data)) co_return co_await pool.request_obj_async(data.Renderer3DItemCode, version, Unit, token);
    const bool isDecor = std::ranges::count(Read::GetListOrEmpty(record, "classes"), "decor") > 0;
    co_return co_await pool.request_obj_async(data.Renderer3DItemCode +
                                                  Read::GetStringOrEmpty(record, "builder_suffix"),
                                              version, isDecor ? Decor : MapObject, token);
}

Task<> UIFormOpenObjectEffect::Setup(SetupData data, CancellationToken token) {
    // The fades read this copy long after Setup has returned.
    _setupData = data;
    const Words words = GetDescriptionText(data);
    UpText->SetText(data.UpLabelText);
    // The name goes to one of the two labels and the other is cleared, so nothing stays from the
    // thing before.
    BottomText->SetText(data.NewLevelData ? "" : words.Name);
    NewLevelText->SetText(data.NewLevelData ? words.Name : "");
    DescriptionText->SetText(words.Description);
    OptionalButton->SetText(data.OptionalButtonText);
    OptionalButton->GetSceneObject().SetActive(!data.OptionalButtonText.empty());
    _startAnchoredPosition = data.FadeInStartAnchoredPosition.value_or(Vector2());

    Handle<SceneObject> model = data.TargetObject ? nullptr : data.Renderer3DObject;
    if (data.TargetObject) {
        TakeWidget();
    } else if (!model) {
        const Handle<SceneObject> source = co_await FindTemplate(data, token);
        // The form may have gone during the wait, or the call may have been cancelled, so no
        // member is touched before this test.
        if (token.IsCancelled() || IsDestroyed()) co_return;
        // What was found is a template, so a copy of it is shown.
        if (source) model = SceneObject::Instantiate(*source);
    }
    Model->GetSceneObject().SetActive(bool(model));
    if (model) ShowModel(*model, UnitOf(data) != nullptr);
    // The icon is tried only when there is neither a model nor a widget, and the card behind it
    // shows only if the atlas had the image.
    const bool hasIcon = !model && !data.TargetObject && !data.ObjectIcon.empty() &&
                         FormUtility::SetImageFromAtlas(ObjectIcon.Get(), data.ObjectIcon);
    ObjectIcon->GetSceneObject().SetActive(hasIcon);
    IconCard->SetActive(hasIcon);
    if (data.SeenClassId > 0) New<SeeUnlockBuildingAction>(data.SeenClassId)->RealRun();
}

// The widget sits in the middle of the holder, and the holder sets out from where the widget was.
void UIFormOpenObjectEffect::TakeWidget() {
    RectTransform& widget = *_setupData.TargetObject;
    // The former thing may have left another scale here, which the widget would have to make up
    // for when it keeps its place in the world.
    TargetObjectHolder->SetLocalScale({1, 1, 1});
    TargetObjectHolder->SetPosition(widget.Position());
    // This is read after the holder has moved to the widget, so without a given start the way
    // begins where the widget was.
    _startAnchoredPosition = _setupData.FadeInStartAnchoredPosition.value_or(TargetObjectHolder->AnchoredPosition());
    widget.SetParent(TargetObjectHolder.Get(), /*keepWorld=*/true);
    if (_setupData.DontChangeRectTransformSettings) return;
    constexpr Vector2 middle{0.5f, 0.5f};
    widget.SetPivot(middle);
    widget.SetAnchorMin(middle);
    widget.SetAnchorMax(middle);
    // With pivot and anchors in the middle, an offset of zero centres the widget whatever its
    // size.
    widget.SetAnchoredPosition({});
}

void UIFormOpenObjectEffect::ShowModel(SceneObject& model, bool isUnit) {
    // The notice's camera goes before the model's own settings. Only this branch sets the
    // rotation; the other leaves it as the model has it.
    if (const auto& wish = _setupData.RendererConfig) {
        auto* view = model.GetComponent<UIRenderer3DConfig>();
        if (!view) view = &model.AddComponent<UIRenderer3DConfig>();
        view->cameraPosition = wish->CameraPosition;
        view->cameraRotation = wish->CameraRotation;
        view->rotate = wish->Rotate;
    } else if (auto* view = model.GetComponent<UIRenderer3DConfig>(); view && view->FormOpenEffectSettings) {
        view->cameraPosition = view->FormOpenEffectSettings->CameraPosition;
        view->cameraRotation = view->FormOpenEffectSettings->CameraRotation;
    }
    FormUtility::PrepareForGuiRenderer(&model, nullptr, isUnit);
    Model->SetObjectToRender(&model);
    // The action comes last, so it finds the model prepared and already in the renderer.
    if (_setupData.AfterRendererSetupAction) _setupData.AfterRendererSetupAction(model);
}

void UIFormOpenObjectEffect::FadeIn() {
    // _shown is not reset: a fade in goes on from where the value stands, which is 0 after a full
    // fade out.
    _currentState = States::FadeIn;
    CopyFrameMaterial();
}

void UIFormOpenObjectEffect::FadeOut() {
    if (_currentState == States::Stay) _currentState = States::FadeOut;
}

void UIFormOpenObjectEffect::OnFrame() {
    if (_currentState != States::FadeIn && _currentState != States::FadeOut) return;
    const bool comes = _currentState == States::FadeIn;
    // The negative duration turns the step round. A frame of 0.06 seconds adds 0.1 at 0.6 seconds
    // in, and takes away 0.24 at 0.25 seconds out.
    _shown = std::clamp(_shown + Time::UnscaledDelta() / (comes ? FadeInSeconds : -FadeOutSeconds), 0.0f, 1.0f);
    Content->SetAlpha(_shown);
    ShowFrame();
    if (comes) {
        ShowCover();
        MoveTarget();
    }
    // The clamp gives exactly 0 or 1 at the ends, so this comparison is reliable.
    if (_shown != (comes ? 1 : 0)) return;
    // The state changes before the event goes out, so a listener may start the next fade from it.
    _currentState = comes ? States::Stay : States::None;
    // The form took the widget over from its former parent, so it also has to destroy it.
    if (!comes && _setupData.TargetObject) DestroyObject(&_setupData.TargetObject->GetSceneObject());
    InvokeUIAction(comes ? FadeInCompletedEvent : FadeOutCompletedEvent);
}

// Who taps before he can have seen that something comes means what he saw until then. From then on the screen stays
// covered, also between two things.
void UIFormOpenObjectEffect::ShowCover() {
    constexpr float isSeen = 0.5f;
    // The next thing starts again from 0, and the larger value keeps the cover from growing
    // lighter then.
    Cover->SetAlpha(std::max(Cover->Alpha(), _shown));
    if (_shown >= isSeen) Cover->SetBlocksRaycasts(true);
}

void UIFormOpenObjectEffect::MoveTarget() {
    // The way is fast at first and slow at the end: at a _shown of 0.5 it is 1 - 0.125 = 0.875, so
    // a path of 200 units has 175 behind it.
    const float way = 1 - std::pow(1 - _shown, 3.0f);
    const float scale =
        Maths::Lerp(_setupData.FadeInStartScale.value_or(1), _setupData.FadeInCompletedScale.value_or(1), way);
    TargetObjectHolder->SetAnchoredPosition(
        _startAnchoredPosition + (_setupData.FadeInCompletedAnchoredPosition - _startAnchoredPosition) * way);
    TargetObjectHolder->SetLocalScale({scale, scale, 1});
}

// ---- The frame

void UIFormOpenObjectEffect::CopyFrameMaterial() {
    // Each fade in makes a new copy, so the one before has to go first.
    ReleaseFrameMaterial();
    if (!FrameMaterialRef) return;
    // The mask's offset is written every frame, and on the shared material it would change every
    // other user of it.
    _frameAnimationMaterial = FrameMaterialRef->Copy();
    for (const Handle<Image>& part : FrameElements) part->SetMaterial(_frameAnimationMaterial);
}

void UIFormOpenObjectEffect::ReleaseFrameMaterial() {
    // The handle is emptied as the copy is destroyed, so a second call does nothing.
    if (_frameAnimationMaterial) DestroyObject(std::exchange(_frameAnimationMaterial, {}));
}

void UIFormOpenObjectEffect::ShowFrame() {
    static const int32_t mask = Shader::PropertyId("_MaskTex_ST");
    const auto [hidden, bare] = FrameMaskTextureOffsetRange;
    // The scale stays 1, 1 and only the horizontal offset moves: with a range of 0 to 1, a _shown
    // of 0.25 gives 0.25.
    if (_frameAnimationMaterial) _frameAnimationMaterial->SetVector(mask, {1, 1, Maths::Lerp(hidden, bare, _shown), 0});
}

} // namespace orvanta
