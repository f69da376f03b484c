#pragma once

#include "engine/ui/Button.h"
#include "ui/controls/ZOBtnStyle.h"

namespace orvanta {

class Image;
class Job;
class Routine;
class ZoText;

// The game's button. Its parts come from its style and are found by their names, so another style may be set at any
// time. A click is told four ways: to listeners of OnClick, by Clicked, by a call of OnPointerClickHandlerName on this
// object and those above, and as pointer events. An auto button clicks on while it is held.
class ZO_Btn : public Button {
public:
    ZO_Btn();
    ~ZO_Btn() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;
    void MakeDefaultParts() override;

    inline static Event<const std::string&> OnBtnClickedSoundSender; // the sound's name
    static inline bool ForceValidateTransform = false, ForceValidateTileTransform = false;
    static SceneObject& CreateDefaultZoButton();

    Event<> Clicked; // also while the button is not interactable
    WiredEvent<ZO_Btn*> OnPointerDownEvent, OnPointerUpEvent, OnPointerExitEvent;
    std::string OnPointerClickHandlerName, AutoClickingFinishedHandlerName;
    std::string ContentString; // for handlers
    Handle<Object> ContentObject;
    bool isAutoButton = false;
    float autoClickDelay = 1, autoClickRepeat = 0.3f; // seconds
    bool ControlInteractableByGrayscale = false;
    bool UseBtnColliderOffset = true; // fingers hit it around its edges, too
    Vector2 BtnColliderOffset;
    bool StyleSoundIsOverride = false;
    ZOBtnStyle::BtnSoundPresetENUM BtnSoundPreset = ZOBtnStyle::BtnSoundPresetENUM::Default;
    std::string BtnSoundNameOverride;
    bool WasAutoClickBeforeOnClickEvent = false; // the click in progress comes from holding it

    Handle<ZOBtnStyle> Style() const { return m_style; }
    void SetStyle(const Handle<ZOBtnStyle>& style);
    void ValidateByStyle();
    const Handle<Image>& BorderImg() const { return m_borderImg; }
    void SetBorderImg(const Handle<Image>& border) { m_borderImg = border; }
    const Handle<ZoText>& ZoTextProp() const { return m_zoText; } // its label
    void SetZoTextProp(const Handle<ZoText>& label) { m_zoText = label; }
    void SetText(std::string_view text); // of the label, if it has one
    Handle<ZoFontStyle> ZoFontStyleCommonState() const;
    Handle<ZoFontStyle> ZoFontStyleCommonStateOverride() const { return m_zoFontStyleCommonState; }
    void SetZoFontStyleCommonStateOverride(const Handle<ZoFontStyle>& style);
    Handle<ZoFontStyle> ZoFontStyleDisableState() const;
    Handle<ZoFontStyle> ZoFontStyleDisableStateOverride() const { return m_zoFontStyleDisableStateOverride; }
    void SetZoFontStyleDisableStateOverride(const Handle<ZoFontStyle>& style) {
        m_zoFontStyleDisableStateOverride = style;
    }
    void SetFontStyle(const Handle<ZoFontStyle>& style);
    bool IsAutoClicking() const;
    RectTransform& rectTransform() const { return Rectangle(); }
    void ForceRefresh();

    void OnPointerDown(PointerData* data) override;
    void OnPointerUp(PointerData* data) override;
    void OnPointerExit(PointerData* data) override;
    void OnPointerClick(PointerData* data) override;
    void OnAnimationStateEnter() { m_animationTransitionNotBreak = true; }
    void OnAnimationStateExit(); // its animator sleeps until the next state

protected:
    void DoStateTransition(SelectionState state, bool instant) override;

private:
    void ValidateSelf();
    void ValidateParts();
    void ValidateTile();
    void ValidateLabel();
    void ValidateBorder();
    void ValidateOffsetCollider();
    SceneObject* Part(std::string_view name) const;
    SceneObject& GetOrCreatePart(std::string_view name, bool force, const Vector4& extent);
    void PlayClickedSound() const;
    void KillAutoClickJob();
    void TellEnabled(bool enabled);

    Handle<ZOBtnStyle> m_style;
    Handle<Image> m_borderImg;
    Handle<ZoText> m_zoText;
    Handle<ZoFontStyle> m_zoFontStyleCommonState, m_zoFontStyleDisableStateOverride;
    Ref<Job> autoClickJob, _sendAnimatorToSleepJob;
    bool m_animationTransitionNotBreak = false;
    BOOST_DESCRIBE_CLASS(ZO_Btn, (Button),
                         (Style, SetStyle, OnPointerDownEvent, OnPointerUpEvent, OnPointerExitEvent,
                          OnPointerClickHandlerName, AutoClickingFinishedHandlerName, ContentString, ContentObject,
                          isAutoButton, autoClickDelay, autoClickRepeat, ControlInteractableByGrayscale,
                          UseBtnColliderOffset, BtnColliderOffset, StyleSoundIsOverride, BtnSoundPreset,
                          BtnSoundNameOverride, OnAnimationStateEnter, OnAnimationStateExit),
                         (), (m_borderImg, m_zoText, m_zoFontStyleCommonState, m_zoFontStyleDisableStateOverride))
};

class Zo_BtnExpander : public MaskableGraphic { // draws nothing, and hears touches
public:
    ~Zo_BtnExpander() override;

protected:
    void BuildMesh(MeshBuilder&) override {}
};

class AnimationChangeStateEventCallerForZO_Btn : public StateBehaviour { // on the states of a button's animator
public:
    ~AnimationChangeStateEventCallerForZO_Btn() override;
    void Entered(Animator& animator) override;
    void Left(Animator& animator) override;
};

} // namespace orvanta
