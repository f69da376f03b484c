#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class CostValueType;
class InputProxy;
class RectTransform;
class UserInfo;
class ZO_Btn;
class ZoText;

// The player types his name. The form goes from the input to waiting, then to success, or to an error and back.
class UIFormLoginInput : public UIForm {
public:
    ~UIFormLoginInput() override;
    void Construct(UserInfo& userInfo) { _userInfo = &userInfo; }
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnLateFrame() override;

    UIAction<> OnOkEvent; // with the text
    UIAction<> OnCloseEvent, OnInputStartedEvent, GenerateNewNameEvent;

    Ref<CostValueType> RenameCost;    // none: it is free
    bool StartInputOnEnabled = false; // The keyboard opens with the next frame.
    void SetLogin(std::string_view login);

    void GoToInitialState();
    void ShowWait();
    void ShowSuccess(std::string_view login);
    void ShowError(std::string_view checkedLogin, std::string_view error);
    bool LeaveError(); // back to the name; false when none is shown

    void RefreshOkButton();
    void SetEnabledRandomButton(bool enabled);
    static bool GenerateRandomNameAvailable();
    bool ControlLoginInitTextBySocialNameAndSuggestionName(); // true: it has proposed one
    bool NameIsValid(const std::string& name, std::string& checkedName) const;
    std::string Filtered(const std::string& text) const; // without the characters that no name may have

    Handle<ZoText> TitleText, InputBoxLabel, ErrorMessageText, UnderInputBoxText, InfoAboveInputBoxText;
    Handle<ZoText> OkVerb; // what the price on the button is for
    Handle<SceneObject> InputBox, TitleErrorSprite;
    Handle<ZO_Btn> OkButton, RandomNameButton, GoButton, CloseButton;
    Handle<InputProxy> input;
    Handle<RectTransform> Window;
    Handle<SceneObject> buttonsLayout;
    float WindowTopOffset = 0; // on phones
    bool ShowValidationErrorText = true;

private:
    struct Look { // of one state
        std::string_view Title, Error;
        bool HasInput = false, HasGo = false, CanClose = false, IsError = false;
    };
    void Show(const Look& look);
    bool MayFollow(const std::u16string& before, char16_t ch) const;
    void ControlMinTextLenght(const std::string& text);
    void OnOk();
    bool IsLongEnough(const std::string& name) const;
    void Choose(const std::string& name);
    void OnGo();
    void OnClose() { InvokeUIAction(OnCloseEvent); }
    void GenerateNewNameClicked() { InvokeUIAction(GenerateNewNameEvent); }
    void OnInputStart(std::string);
    void ShowButtonsBesideKeyboard(bool areShown);
    void OnInputComplete(std::string text, bool canceled);
    void OnTextChanged(std::string text) { ControlMinTextLenght(text); }
    std::string FilterTyped(const std::string& text);

    UserInfo* _userInfo = nullptr;
    bool _successState = false;
    BOOST_DESCRIBE_CLASS(UIFormLoginInput, (UIForm),
                         (TitleText, InputBoxLabel, ErrorMessageText, UnderInputBoxText, InfoAboveInputBoxText, OkVerb,
                          InputBox, TitleErrorSprite, OkButton, RandomNameButton, GoButton, CloseButton, input, Window,
                          buttonsLayout, WindowTopOffset, ShowValidationErrorText),
                         (), (OnOk, OnGo, OnClose, GenerateNewNameClicked))
};

} // namespace orvanta
