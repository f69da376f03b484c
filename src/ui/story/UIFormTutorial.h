#pragma once

#include "core/values/Alignment.h"
#include "engine/base/Value.h"
#include "engine/motion/AnimationCurve.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class LayoutElement;
class UIResourceSprite;
class ZoText;

// The older dialog of tutorials: a picture of who speaks, and messages that push one another out. Each message is a
// dictionary, whose keys ApplyParams reads.
class UIFormTutorial : public UIForm {
public:
    enum class AvatarPositions : int32_t { left = 0, right = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(AvatarPositions, left, right)
    static inline AvatarPositions AvatarPosition = AvatarPositions::left; // of all these dialogs

    ~UIFormTutorial() override;
    void OnFrame() override;
    void OnRemoved() override;

    UIAction<> OkEvent, SecondEvent, CloseEvent; // OkEvent brings the handler's name and the message's parameters.
    void OnOk();
    void OnSecondButton() { InvokeUIAction(SecondEvent); }
    void OnCloseClicked() { InvokeUIAction(CloseEvent); }

    void ApplyParams(const Dictionary& params);
    void EnqueueParams(Ref<Dictionary> params) { _nextMessageParams.push_back(std::move(params)); }
    void DequeueParamsAndApply(); // It shows the next message, or raises its close event.
    void SetMessage(std::string text);
    void SetAllMessages(std::string title, std::string text, std::string buttonText, std::string secondButtonText);
    void Clear();

protected:
    void AfterFormOpened() override;

private:
    std::string LocalizedIfWanted(const std::string& text) const;
    void UpdateWidgets();
    void PlaceAvatar();
    void Slide(float time);
    void EndSlide();
    void RemoveOldMessage();

    AnimationCurve positionCurve, alphaCurve; // of a message that slides in: seconds -> its way, its opacity
    Handle<UIResourceSprite> icon;
    Handle<RectTransform> root, messageGroup, NPC;
    Handle<SceneObject> continueButton, secondButton, closeButton;
    Handle<ZoText> continueButtonText, secondButtonText, messageIn;
    Handle<LayoutElement> messageContainer;

    std::string Avatar, _title, _message, _continueButtonText, _secondButtonText, handlerName;
    int32_t CutScene = 0, Delay = 0, HandlerDelay = 0;
    bool ContinueButtonIsActive = true, _doNotTryToLocalizeTexts = false, _formOpened = false, _isNew = false;
    Alignment _formAlignment = Alignment::center;
    Ref<Dictionary> Params = New<Dictionary>();
    std::deque<Ref<Dictionary>> _nextMessageParams;
    std::optional<AvatarPositions> _cashedPosition; // as it was last laid out
    Handle<ZoText> messageOut;                      // the message before, on its way out
    Vector3 _outFrom;
    std::optional<float> _slideTime; // none: nothing slides
    BOOST_DESCRIBE_CLASS(UIFormTutorial, (UIForm), (OnOk, OnSecondButton, OnCloseClicked), (),
                         (positionCurve, alphaCurve, icon, root, messageGroup, NPC, continueButton, secondButton,
                          closeButton, continueButtonText, secondButtonText, messageIn, messageContainer))
};

} // namespace orvanta
