#pragma once

#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class Image;
class Material;
class UIRenderer3D;
class ZO_Btn;
class ZoText;

// It presents one new thing on the whole screen: a living model, a widget of another form, or an icon.
class UIFormOpenObjectEffect : public UIForm {
public:
    using SetupData = OpenObjectSetupData;
    struct Words {
        std::string Name, Description;
    };

    UIFormOpenObjectEffect();
    ~UIFormOpenObjectEffect() override;

    UIAction<> FadeInCompletedEvent, FadeOutCompletedEvent, OptionalButtonClickedEvent;

    Handle<ZoText> UpText, BottomText, DescriptionText, NewLevelText;
    Handle<RectTransform> TargetObjectHolder;
    Handle<CanvasGroup> Cover, Content; // All that lies over the screen, and what changes from thing to thing.
    Handle<UIRenderer3D> Model;
    Handle<Image> ObjectIcon;
    Handle<SceneObject> IconCard; // behind that
    Handle<ZO_Btn> OptionalButton;
    float FadeInSeconds = 0.6f, FadeOutSeconds = 0.25f;
    std::vector<Handle<Image>> FrameElements; // A mask bares them while the thing fades in.
    Handle<Material> FrameMaterialRef;
    Vector2 FrameMaskTextureOffsetRange{0, 1}; // hidden, and bare

    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;

    static Words GetDescriptionText(const SetupData& data);
    // Whether there is a text for what the notice is about.
    static bool HasName(const SetupData& data);
    Task<> Setup(SetupData data, CancellationToken token);
    void FadeIn();
    void FadeOut(); // It does nothing until the thing is fully shown.
    void OptionalButtonClicked() { InvokeUIAction(OptionalButtonClickedEvent); }

private:
    enum class States { None, FadeIn, Stay, FadeOut };

    void TakeWidget();
    void ShowModel(SceneObject& model, bool isUnit);
    void OnTimeBecameInThePast(ZoText& text);
    void MoveTarget();
    void CopyFrameMaterial();
    void ReleaseFrameMaterial();
    void ShowFrame();
    void ShowCover();

    SetupData _setupData;
    States _currentState = States::None;
    float _shown = 0; // 0 to 1 while the thing fades in
    Vector2 _startAnchoredPosition;
    Handle<Material> _frameAnimationMaterial; // its own copy

    BOOST_DESCRIBE_CLASS(UIFormOpenObjectEffect, (UIForm),
                         (UpText, BottomText, DescriptionText, NewLevelText, TargetObjectHolder, Cover, Content, Model,
                          ObjectIcon, IconCard, OptionalButton, FadeInSeconds, FadeOutSeconds, FrameElements,
                          FrameMaterialRef, FrameMaskTextureOffsetRange, FadeOut, OptionalButtonClicked),
                         (), ())
};

} // namespace orvanta
