#pragma once

#include "assets/resources/LoadingProgressState.h"
#include "engine/motion/Tween.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class ZO_Btn;
class ZoIdWebGLLibHelper;
class ZoText;

// The loading screen: a bar that glides to the share that was reported, what is going on, a hint, and ships that fly
// in and drift on with the progress. PreloaderTool tells it what to show.
class UIFormPreloader : public UIForm {
public:
    static constexpr float START_VAL = 0.1f, ShowSupportButtonDelay = 15; // seconds
    static constexpr std::string_view PROGRESS_GROUP_NAME = "progress";

    UIFormPreloader();
    ~UIFormPreloader() override;
    void Construct(ZoIdWebGLLibHelper& zoIdWebGLLibHelper);
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnRemoved() override;

    UIAction<> CancelLoadingLandEvent, SupportEvent;
    bool PauseProgress = false; // bar and ships stand still

    void SetLoadingText(std::string_view text);
    void SetTargetValue(float newValue); // 0 to 1; a lower one than shown changes nothing
    void EnableText();                   // the font of the player's language is there
    void RefreshHint();
    void EnableProgressAndHints() { EnableLogicalGroup(PROGRESS_GROUP_NAME); }
    void DisableProgressAndHints() { DisableLogicalGroup(PROGRESS_GROUP_NAME); }
    void ResetPreloader();
    void ReloadData(); // the bar starts anew towards the same target
    void ShowCancelButton();
    void HideCancelButton();
    void ShowSupportButton(bool show);
    bool ProgressElementsVisibility() const { return _progressElementsVisibility; }
    void SetProgressElementsVisibility(bool visible);
    void HideProgress() { SetProgressElementsVisibility(false); }
    void ShowProgress() { SetProgressElementsVisibility(true); }
    void OnCancelButtonClick() { InvokeUIAction(CancelLoadingLandEvent); }
    void OnSupportButtonClicked() { InvokeUIAction(SupportEvent); }
    void Log(PreloaderState state);
    static std::string GetLocaleByHintsCheck(); // the player's language, if there are hints in it, else "en"
    static std::string GetRandomHint(std::string_view locale);

    Handle<ZoText> loadingText, hintText, helpText, SupportButonText;
    Handle<RectTransform> hintBack, LogoRectTransform;
    Vector2 LogoPosition;
    Handle<Image> progress;
    Handle<ZO_Btn> CancelButton, SupportButton;
    Handle<SceneObject> tstoreGracIcon;
    Vector3 LeftShipInstStartPosition, LeftShipStartPosition, LeftShipEndPosition; // made, flown in, at full progress
    Vector3 CenterShipStartPosition, CenterShipEndPosition;
    Vector3 RightShipInstStartPosition, RightShipStartPosition, RightShipEndPosition;
    Vector3 LeftShipRotation, CenterShipRotation, RightShipRotation;
    bool EnableShips = true;
    float progressSpeed = 0.2f;

private:
    struct Ship {
        Handle<SceneObject> Object;
        Ref<Tween> Arrival;
        bool Moved = false;
    };
    void Initialize();
    void ShowHideText(bool state);
    void ControlTStoreGUI();
    Task<> OnEnableShips(std::string left, std::string right);
    void ShipArrived(Ship& ship, SceneObject* object, const Vector3& to, float seconds);
    void ReleaseShips();
    void SetProgressWidth();
    void MoveShip(const Ship& ship, const Vector3& from, const Vector3& to) const;

    ZoIdWebGLLibHelper* _zoIdWebGLLibHelper = nullptr;
    Ship _left, _center, _right;
    float value = START_VAL, targetValue = START_VAL, _currentSpeed = 0, shipValue = 0, _previousTime = 0;
    PreloaderState _previousState = PreloaderState::Initializing;
    bool _progressElementsVisibility = true, _fontLoaded = false, _shipLoaded = false, _preloader_inited = false;
    BOOST_DESCRIBE_CLASS(UIFormPreloader, (UIForm),
                         (loadingText, hintText, helpText, SupportButonText, hintBack, LogoRectTransform, LogoPosition,
                          progress, CancelButton, SupportButton, tstoreGracIcon, LeftShipInstStartPosition,
                          LeftShipStartPosition, LeftShipEndPosition, CenterShipStartPosition, CenterShipEndPosition,
                          RightShipInstStartPosition, RightShipStartPosition, RightShipEndPosition, LeftShipRotation,
                          CenterShipRotation, RightShipRotation, EnableShips, progressSpeed, OnCancelButtonClick,
                          OnSupportButtonClicked),
                         (), ())
};

} // namespace orvanta
