/*
 * Builds a button's child parts from a style and runs its states, clicks and sounds. Validation
 * creates, updates or removes the tile, label, border and touch area, then sorts the layers. State
 * changes swap the border picture and the font style, and wake the animator, which is put to sleep
 * again once its transition has ended. A held button can click repeatedly through a job, and every
 * way of ending that job goes through KillAutoClickJob.
 */
#include "ui/controls/ZO_Btn.h"

#include "app/signals/ScreenSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/base/SignalBus.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/DefaultParts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/controls/RepeatedClicks.h"
#include "ui/text/ZoText.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

static const Registered<ZOBtnStyle> registeredStyle;
static const Registered<ZO_Btn> registered;
static const Registered<Zo_BtnExpander> registeredExpander;
static const Registered<AnimationChangeStateEventCallerForZO_Btn> registeredCaller;

ZOBtnStyle::~ZOBtnStyle() = default;
ZO_Btn::ZO_Btn() = default;
ZO_Btn::~ZO_Btn() = default;
Zo_BtnExpander::~Zo_BtnExpander() = default;
AnimationChangeStateEventCallerForZO_Btn::~AnimationChangeStateEventCallerForZO_Btn() = default;

void AnimationChangeStateEventCallerForZO_Btn::Entered(Animator& animator) {
    // The animator and the button are expected on the same object. An animator without a button is
    // ignored.
    if (ZO_Btn* button = animator.GetComponent<ZO_Btn>()) button->OnAnimationStateEnter();
}

void AnimationChangeStateEventCallerForZO_Btn::Left(Animator& animator) {
    if (ZO_Btn* button = animator.GetComponent<ZO_Btn>()) button->OnAnimationStateExit();
}

std::string_view ZOBtnStyle::SoundOf(BtnSoundPresetENUM preset, std::string_view nameOverride) {
    // A name given outright wins over the preset, even over None. An empty result means no sound.
    if (!nameOverride.empty()) return nameOverride;
    return preset == BtnSoundPresetENUM::Default ? "button_click" : "";
}

SceneObject& ZO_Btn::CreateDefaultZoButton() {
    SceneObject& object = SceneObject::Create("ZoButton");
    RectTransform::AddTo(object);
    object.AddComponent<ZO_Btn>().SetTransition(StateTransition::Animation);
    return object;
}

// ---- Its life

void ZO_Btn::OnCreate() {
    // A template names the style alone.
    if (m_style && !Part(ZOBtnStyle::PART_BORDER_NAME)) ValidateByStyle();
    // Comes after the validation, which may have just made this part. Elsewhere than on mobile it
    // stays in place but inactive.
    if (SceneObject* collider = Part(ZOBtnStyle::PART_OFFSET_COLLIDER_NAME))
        collider->SetActive(PlatformHelper::IsMobilePlatform());
}

void ZO_Btn::TellEnabled(bool enabled) {
    if (SignalBus* signals = StaticDependenciesHolder::Signals.Get())
        signals->Fire(OnClickableItemEnabledChangedSignal{.Sender = this, .Enabled = enabled});
}

void ZO_Btn::OnEnable() {
    Button::OnEnable();
    TellEnabled(true);
}

void ZO_Btn::OnDisable() {
    TellEnabled(false);
    KillAutoClickJob();
}

void ZO_Btn::OnRemoved() {
    JobHelper::kill_job(_sendAnimatorToSleepJob);
    KillAutoClickJob();
}

// Goes through a full disable and enable, so listeners hear both signals and a running auto click
// ends. The button is enabled afterwards even if it wasn't before.
void ZO_Btn::ForceRefresh() {
    SetEnabled(false);
    SetEnabled(true);
}

// ---- Touches

void ZO_Btn::OnPointerDown(PointerData* data) {
    Button::OnPointerDown(data);
    // Cleared at each press and set by the first repeated click, so it still tells after the
    // release whether the hold has clicked.
    WasAutoClickBeforeOnClickEvent = false;
    // A further press during a running auto click doesn't restart its delay.
    if (IsInteractable() && isAutoButton && !IsAutoClicking()) {
        KillAutoClickJob();
        autoClickJob =
            Job::make(RepeatedClicks(Ref(this), autoClickDelay, Owned(this, [this, data = Ref<PointerData>(data)] {
                                         // Set before the click goes out, so its handlers can
                                         // already see that it is a repeated one.
                                         WasAutoClickBeforeOnClickEvent = true;
                                         OnPointerClick(data.get());
                                         return autoClickRepeat;
                                     })));
    }
    OnPointerDownEvent(this);
}

void ZO_Btn::OnPointerUp(PointerData* data) {
    Button::OnPointerUp(data);
    // Comes before the event, so listeners find the auto click already ended.
    KillAutoClickJob();
    OnPointerUpEvent(this);
}

void ZO_Btn::OnPointerExit(PointerData* data) {
    Button::OnPointerExit(data);
    KillAutoClickJob();
    OnPointerExitEvent(this);
}

bool ZO_Btn::IsAutoClicking() const {
    return JobHelper::is_running(autoClickJob);
}

void ZO_Btn::KillAutoClickJob() {
    // Has to be asked before the job is killed. Only a job that was running calls the finish
    // handler, so a release followed by a disable reports once.
    const bool wasClicking = IsAutoClicking();
    // Emptied before the handler is called, so a handler that leads back here finds nothing to end
    // and isn't called again.
    JobHelper::kill_job(std::exchange(autoClickJob, nullptr));
    if (wasClicking && !AutoClickingFinishedHandlerName.empty())
        GetSceneObject().CallUpwards(AutoClickingFinishedHandlerName, Value(Ref(this)));
}

void ZO_Btn::OnPointerClick(PointerData* data) {
    // Handlers may destroy the button. This reference keeps the object in memory, so that
    // IsDestroyed can still be asked further down.
    const Ref self(this);
    // The data may be null, and such a click is never taken for one of the right button.
    if (data && data->Button == PointerButton::Right && TouchControl::isInstantinated() &&
        TouchControl::instance()->IgnoreRightMouseForTutorial)
        return;
    if (IsInteractable()) {
        if (!OnPointerClickHandlerName.empty()) GetSceneObject().CallUpwards(OnPointerClickHandlerName, Value(self));
        PlayClickedSound();
    }
    Clicked();
    if (!IsDestroyed()) Button::OnPointerClick(data);
}

void ZO_Btn::PlayClickedSound() const {
    std::string_view name;
    // The button's own pair replaces the style's as a whole: if it names no sound, the click is
    // silent and the style isn't asked.
    if (StyleSoundIsOverride)
        name = ZOBtnStyle::SoundOf(BtnSoundPreset, BtnSoundNameOverride);
    else if (m_style)
        name = ZOBtnStyle::SoundOf(m_style->BtnSoundPreset, m_style->BtnSoundNameOverride);
    if (!name.empty()) OnBtnClickedSoundSender(std::string(name));
}

// ---- States

static const ZOBtnStateDescBase& LookOf(const ZOBtnStyle& style, SelectionState state) {
    switch (state) {
    case SelectionState::Disabled:
        return style.DisabledState;
    case SelectionState::Pressed:
        return style.PressedState;
    case SelectionState::Highlighted:
        return style.HiglightedState;
    // States without a case of their own share the normal look.
    default:
        return style.NormalState;
    }
}

void ZO_Btn::DoStateTransition(SelectionState state, bool instant) {
    // Until this flag is set again, the end of an animation state doesn't put the animator to
    // sleep.
    m_animationTransitionNotBreak = false;
    // Woken before the base class starts the transition, since a disabled animator wouldn't play
    // it. The pending sleep job is killed as well, or it would switch the animator off in the
    // middle.
    if (Animator* animator = GetComponent<Animator>()) animator->SetEnabled(true);
    JobHelper::kill_job(_sendAnimatorToSleepJob);
    Button::DoStateTransition(state, instant);
    // Leaving the pressed state ends the repeated clicks, whatever caused the change.
    if (state != SelectionState::Pressed || !IsInteractable()) KillAutoClickJob();
    if (!m_style) return;
    if (m_style->BtnType == ZOBtnStyle::BtnTypeENUM::MultiLayer && m_style->NormalState.MainSprite && m_borderImg) {
        const ZOBtnStateDescBase& look = LookOf(*m_style, state);
        // A state without a picture of its own falls back to the normal one. If the normal state
        // has none either, the border is disabled by ValidateBorder and is left alone here.
        m_borderImg->SetSprite(look.MainSprite ? look.MainSprite : m_style->NormalState.MainSprite);
    }
    if (m_style->UseTextField)
        SetFontStyle(state == SelectionState::Disabled ? ZoFontStyleDisableState() : ZoFontStyleCommonState());
}

void ZO_Btn::OnAnimationStateExit() {
    // Reads and clears the flag in one go, so one transition asks for sleep at most once, and the
    // end of an interrupted one is ignored.
    if (!std::exchange(m_animationTransitionNotBreak, false)) return;
    Animator* animator = GetComponent<Animator>();
    if (!animator) return;
    JobHelper::kill_job(_sendAnimatorToSleepJob);
    // The animator is passed as a parameter because the coroutine keeps its parameters, whereas
    // captures would be gone with this temporary lambda at the first pause. The handle is checked
    // again after the pause, as the animator may have been destroyed by then.
    _sendAnimatorToSleepJob = Job::make([](Handle<Animator> animator) -> Routine {
        co_yield Step();
        if (animator) animator->SetEnabled(false);
    }(animator));
}

// ---- Style

void ZO_Btn::SetStyle(const Handle<ZOBtnStyle>& style) {
    // Setting the same style again rebuilds nothing, even if its contents have changed.
    if (m_style == style) return;
    m_style = style;
    // An existing border part is the sign that the parts were built before and now need updating.
    if (IsSwitchedOn() || Part(ZOBtnStyle::PART_BORDER_NAME)) ValidateByStyle(); // Before, its first show does so.
}

void ZO_Btn::SetText(std::string_view text) {
    if (m_zoText) m_zoText->SetText(text);
}

Handle<ZoFontStyle> ZO_Btn::ZoFontStyleCommonState() const {
    // The button's own style comes first, then that of the button style. Without either the result
    // is null.
    return m_zoFontStyleCommonState ? m_zoFontStyleCommonState : m_style ? m_style->ZoFontStyleCommonState : nullptr;
}

void ZO_Btn::SetZoFontStyleCommonStateOverride(const Handle<ZoFontStyle>& style) {
    if (m_zoFontStyleCommonState == style) return;
    m_zoFontStyleCommonState = style;
    SetFontStyle(style);
}

Handle<ZoFontStyle> ZO_Btn::ZoFontStyleDisableState() const {
    if (m_zoFontStyleDisableStateOverride) return m_zoFontStyleDisableStateOverride;
    return m_style ? m_style->ZoFontStyleDisableState : nullptr;
}

void ZO_Btn::SetFontStyle(const Handle<ZoFontStyle>& style) {
    if (m_zoText) m_zoText->SetZoFontStyle(style);
}

void ZO_Btn::ValidateByStyle() {
    if (!m_style) return;
    ValidateSelf();
    // Makes or finds the label, so it precedes SetFontStyle, which skips a missing one.
    ValidateParts();
    if (m_style->UseTextField) SetFontStyle(ZoFontStyleCommonState());
}

void ZO_Btn::ValidateSelf() {
    // A button that stays selected after a click plays the highlighted animation.
    Triggers.Selected = Triggers.Highlighted;
    if (m_style->BtnType != ZOBtnStyle::BtnTypeENUM::MultiLayer || !m_style->OverrideController) return;
    Animator& animator = GetSceneObject().GetOrAddComponent<Animator>();
    // Lets the button animate while the game's time is slowed or stopped.
    animator.SetUnscaledTime(true);
    animator.SetController(m_style->OverrideController);
    SetTransition(StateTransition::Animation);
}

SceneObject* ZO_Btn::Part(std::string_view name) const {
    const Transform* part = GetTransform().FindChild(name);
    return part ? &part->GetSceneObject() : nullptr;
}

// Fills its parent, and reaches beyond it on each side: left, top, right, bottom.
static void Place(RectTransform& part, const Vector4& extent) {
    // The sums below need a centred pivot. With 10 to the left and 30 to the right, the part gets
    // 40 wider and its centre moves right by (30 - 10) / 2 = 10, so its edges lie exactly 10 and
    // 30 outside the parent. Negative values draw the edges inwards.
    part.SetPivot({0.5f, 0.5f});
    part.ResetLocal();
    RectTransformExtensions::Expand(part);
    part.SetAnchoredPosition({(extent.z - extent.x) / 2, (extent.y - extent.w) / 2});
    part.SetSizeDelta({extent.x + extent.z, extent.y + extent.w});
}

// An existing part is placed anew only when forced, so a template's own layout survives
// validation. A part made here is always placed, and it takes the parent's layer.
static SceneObject& GetOrCreate(Transform& parent, std::string_view name, bool force, const Vector4& extent) {
    Transform* found = parent.FindChild(name);
    if (!found) {
        SceneObject& made = SceneObject::Create(name, &parent);
        made.SetLayer(parent.GetSceneObject().Layer());
        found = &RectTransform::AddTo(made);
        force = true;
    }
    if (force) Place(RectTransform::AddTo(found->GetSceneObject()), extent);
    return found->GetSceneObject();
}

static Image& ShowImage(SceneObject& part, const Handle<Sprite>& sprite, ImageType type, const Color& color) {
    Image& image = part.GetOrAddComponent<Image>();
    image.SetSprite(sprite);
    image.SetType(type);
    image.SetColor(color);
    // The pictures let touches through to the button or its touch area.
    image.SetRaycastTarget(false);
    return image;
}

SceneObject& ZO_Btn::GetOrCreatePart(std::string_view name, bool force, const Vector4& extent) {
    return GetOrCreate(GetTransform(), name, force, extent);
}

// What a template puts on the button beside its parts: icons, counters.
static void RaiseContent(Transform& button) {
    // The tile isn't named because it lies under the mask and so isn't a direct child of the
    // button.
    constexpr std::array parts{ZOBtnStyle::PART_BACKGROUND_MASK_NAME, ZOBtnStyle::PART_BORDER_NAME,
                               ZOBtnStyle::PART_TEXT_NAME, ZOBtnStyle::PART_OFFSET_COLLIDER_NAME};
    // Collected first, because raising a child shifts the indices of those behind it and the loop
    // would skip some. The children keep their order among themselves.
    std::vector<Transform*> content;
    for (int32_t i = 0; i < button.ChildCount(); ++i)
        if (std::ranges::find(parts, button.Child(i).Name()) == parts.end()) content.push_back(&button.Child(i));
    for (Transform* child : content) child->SetLastSibling();
}

static void RaiseLayer(Transform& button, ZOBtnStyle::BtnLayerPartENUM layer) {
    const auto raise = [&button](std::string_view name) {
        if (Transform* part = button.FindChild(name)) part->SetLastSibling();
    };
    switch (layer) {
    case ZOBtnStyle::BtnLayerPartENUM::Tile:
        // The tile moves along as the mask's child.
        return raise(ZOBtnStyle::PART_BACKGROUND_MASK_NAME);
    case ZOBtnStyle::BtnLayerPartENUM::Border:
        return raise(ZOBtnStyle::PART_BORDER_NAME);
    case ZOBtnStyle::BtnLayerPartENUM::Text:
        return raise(ZOBtnStyle::PART_TEXT_NAME);
    case ZOBtnStyle::BtnLayerPartENUM::Content:
        return RaiseContent(button);
    }
}

void ZO_Btn::ValidateParts() {
    if (m_style->BtnType != ZOBtnStyle::BtnTypeENUM::MultiLayer) {
        // Without this, a border left from an earlier style would still get its picture changed in
        // DoStateTransition.
        m_borderImg = nullptr;
        return ValidateOffsetCollider();
    }
    ValidateTile();
    ValidateLabel();
    ValidateBorder();
    using Layer = ZOBtnStyle::BtnLayerPartENUM;
    const std::vector usual{Layer::Tile, Layer::Border, Layer::Text, Layer::Content};
    // Each layer goes to the very front in turn, so the last one named ends up on top. Children
    // Text, icon, border become border, Text, icon in the usual order. Layers missing from the
    // style's list stay behind those named.
    for (const Layer layer : m_style->LayerOrder.empty() ? usual : m_style->LayerOrder)
        RaiseLayer(GetTransform(), layer);
    ValidateOffsetCollider();
    // Any graphic already there will do, so the expander is added only to a button that has none.
    if (!GetSceneObject().GetComponent<Graphic>()) // the button itself is what touches hit
        GetSceneObject().AddComponent<Zo_BtnExpander>();
}

void ZO_Btn::ValidateTile() {
    if (!m_style->UseTileBack) return DestroyObject(Part(ZOBtnStyle::PART_BACKGROUND_MASK_NAME));
    SceneObject& mask = GetOrCreatePart(ZOBtnStyle::PART_BACKGROUND_MASK_NAME, ForceValidateTransform, {});
    if (m_style->MaskSprite) {
        ShowImage(mask, m_style->MaskSprite, m_style->StretchedBtn ? ImageType::Sliced : ImageType::Simple,
                  {1, 1, 1, 1});
        // The shape cuts the tile but isn't drawn itself.
        mask.GetOrAddComponent<Mask>().SetShowGraphic(false);
    } else {
        // The mask works through the image, so it is removed before it.
        DestroyObject(mask.GetComponent<Mask>());
        DestroyObject(mask.GetComponent<Image>());
    }
    const Vector4& inset = m_style->TileTransformRectOffset;
    // The style gives insets while the placing expects extents, hence the signs: an inset of 4 on
    // the left moves that edge 4 inwards.
    SceneObject& tile =
        GetOrCreate(mask.GetTransform(), ZOBtnStyle::PART_BACKGROUND_TILE_NAME,
                    ForceValidateTransform || ForceValidateTileTransform, {-inset.x, -inset.y, -inset.z, -inset.w});
    // A tile picture with borders is stretched between its corners, and one without them is
    // repeated.
    const bool isSliced = m_style->TileSprite && !(m_style->TileSprite->Settings().Border == Vector4{});
    ShowImage(tile, m_style->TileSprite, isSliced ? ImageType::Sliced : ImageType::Tiled,
              m_style->NormalState.MainColor);
}

void ZO_Btn::ValidateLabel() {
    if (!m_style->UseTextField) {
        DestroyObject(Part(ZOBtnStyle::PART_TEXT_NAME));
        m_zoText = nullptr;
        return;
    }
    // Leaves 8 free at each side and 2 above and below: a button of 200 by 44 gets a label of 184
    // by 40. The placing isn't forced, so a label moved in a template stays where it is.
    SceneObject& part = GetOrCreatePart(ZOBtnStyle::PART_TEXT_NAME, false, {-8, -2, -8, -2});
    // Only a new label gets these settings. An existing one keeps its alignment and sizes.
    if (!part.GetComponent<ZoText>()) {
        ZoText& label = part.AddComponent<ZoText>();
        label.SetAlignment(TextAnchor::MiddleCenter);
        label.SetAutoSizeMin(10);
        label.SetAutoSizeMax(m_style->ZoFontStyleCommonState ? float(m_style->ZoFontStyleCommonState->FontSize) : 18);
        // Other languages need more room.
        label.SetAutoSize(true);
    }
    m_zoText = part.GetComponent<ZoText>();
}

void ZO_Btn::ValidateBorder() {
    // Made even when the style has no border picture, because OnCreate and SetStyle look for this
    // part to see whether the button is built.
    SceneObject& part = GetOrCreatePart(ZOBtnStyle::PART_BORDER_NAME, ForceValidateTransform, {});
    m_borderImg =
        &ShowImage(part, m_style->NormalState.MainSprite, m_style->StretchedBtn ? ImageType::Sliced : ImageType::Simple,
                   m_style->NormalState.BorderColor);
    // Without a picture the border would be a plain area.
    m_borderImg->SetEnabled(bool(m_style->NormalState.MainSprite));
}

void ZO_Btn::ValidateOffsetCollider() {
    const Vector2& offset = BtnColliderOffset;
    // One positive side is enough to keep the area. If neither is positive, an area left from
    // before is removed.
    if (!UseBtnColliderOffset || (offset.x <= 0 && offset.y <= 0))
        return DestroyObject(Part(ZOBtnStyle::PART_OFFSET_COLLIDER_NAME));
    // Always placed anew, so a changed offset takes effect. An offset of 10 and 5 makes the area
    // 20 wider and 10 higher than the button.
    GetOrCreatePart(ZOBtnStyle::PART_OFFSET_COLLIDER_NAME, true, {offset.x, offset.y, offset.x, offset.y})
        .GetOrAddComponent<Zo_BtnExpander>();
}

void ZO_Btn::MakeDefaultParts() {
    Rectangle().SetSizeDelta({200, 44});
    if (const Handle<ZOBtnStyle> style = Resources::Load<ZOBtnStyle>("ButtonStyles/Blue")) {
        // Set directly because SetStyle may put off the validation, while the label has to exist
        // before SetText.
        m_style = style;
        ValidateByStyle();
        SetText(DefaultParts::Readable(Name()));
    } else {
        Button::MakeDefaultParts();
    }
}

} // namespace orvanta
