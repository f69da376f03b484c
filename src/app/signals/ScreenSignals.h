/*
 * Tells of cameras, screen layout, touches and forms, so that parts of the interface can react
 * without knowing each other. Sender pointers are raw and may be null, so they serve to recognise
 * who spoke and do not keep it alive.
 */
#pragma once
// Cameras, the screen, and what the interface is busy with.

#include "engine/base/Ref.h"

namespace orvanta {

class SceneObject;
class SelectedObjectData;
class UiBehaviour;
enum class CameraMode : int32_t;

class GameCameraSwitchCameraSignal {
public:
    CameraMode GameCameraSwitchCameraType{};
    std::string BubblesLayer;
};

// For those who take a camera switch as a direct call. The virtual destructor allows deletion
// through this interface.
class IGameCameraSwitchCameraSignalListener {
public:
    virtual ~IGameCameraSwitchCameraSignalListener() = default;
    virtual void OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal) = 0;
};

class UiCameraShowHideGuiSignal {
public:
    bool IsActive = false;
};

class UiCameraStartedSignal {};
class SafeAreaChangedSignal {};
class OrientationChangedSignal {};

class OnClickableItemEnabledChangedSignal {
public:
    UiBehaviour* Sender = nullptr;
    bool Enabled = false;
};

class OnCutsceneChangedSignal {
public:
    bool Enabled = false;
};

class CutsceneDestroySignal {};

class ComicsInitializeSignal {
public:
    bool PreloaderMode = false;
};

class ComicsDestroySignal {};
class OnCameraReachedTargetSignal {};

class OnCursorMarkerShowSignal {
public:
    UiBehaviour* Sender = nullptr;
};

class GameObjectsTouchedSignal {
public:
    enum class TouchEventType : int32_t { None = 0, TouchDown = 1, Touch = 2 };
    // Empty braces give None, so a touch has to be given its kind by the sender.
    TouchEventType TouchType{};
    Handle<SceneObject> TouchedObject;
    // Typed only as the common counted base, so a listener has to find out the real type before
    // using it.
    Ref<RefCounted> Context;
};

class GuiVfxEffectCompletedSignal {};

class FormRecommendAchButtonStateChangedSignal {
public:
    bool Shown = false;
};

class FormPlayerTournamentScoreStateChangedSignal {
public:
    bool IsShown = false;
};

class FormSelectedObjectRefreshedSignal {
public:
    // Points to a list that the signal does not own; read it during the call and copy what is
    // needed later. Null means no form, while an empty list is a form without buttons.
    const std::vector<Ref<SelectedObjectData>>* ButtonsData = nullptr; // none: the form is gone
};

} // namespace orvanta
