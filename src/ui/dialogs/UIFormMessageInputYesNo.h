/*
 * Lets a tool describe a text question in one structure, subscribe to its callbacks and receive
 * the typed text with them. The structure is kept whole and read again at each text change, pause
 * and answer, so its options hold until the next set-up. An answer by Apply runs as a task and can
 * reach the tool after the click has returned. Handles and click handlers are described for
 * reflection, while the services and the state between calls stay private.
 */
#pragma once

#include "config/ColorsValues.h"
#include "model/world/CostValueType.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class InputProxy;
class LayoutElement;
class MessagesManager;
class PlayerPrefsManager;
class UIIconValueCostCounter;
class ZOBtnStyle;
class ZO_Btn;
class ZoFontStyle;
class ZoIdWebGLLibHelper;
class ZoText;

// The one dialog in which the player types a line. It limits and cleans the text and hands it to its tool, which also
// closes it.
class UIFormMessageInputYesNo : public UIForm {
public:
    // Passed by value and moved into the dialog. The defaults ask a plain question: no length
    // limits, a visible Apply button and nothing remembered.
    struct Setup {
        std::string TitleText, ApplyButtonText;
        std::string CancelButtonText; // Without one, the button is hidden.
        std::string PromptText;
        Ref<CostValueType> ApplyCostValue; // in place of the Apply button's text
        // An empty field then answers with the prompt, and the minimum length no longer disables
        // Apply after typing.
        bool SetupPromptTextAsMessageIfMessageIsEmpty = false;
        bool RememberOutMessageAndShowOnStartNextTime = false; // The applied text is the next prompt.
        // Zero or less means no limit. The length is taken after runs of blanks have shrunk to one
        // space.
        int32_t MaxMessageSymbolsCount = -1;
        // It also starts the typing again when the application comes back from a pause.
        bool StartInputOnEnabled = false;
        // Empty means a key shared by all dialogs that name none, so texts that must not mix need
        // keys of their own.
        std::string PlayersPrefKeyToSaveLastInputedMessage;
        // Unset means no check, and values below 1 count as 1.
        std::optional<int32_t> MinMessageSymbolsCount; // Apply is enabled from this length on.
        // Without it an empty answer raises no OnApplyCallback at all.
        bool GenerateApplyCallbackEvenIfMessageIsEmpty = false;
        bool GenerateApplyClickedEventOnMessageComplete = true; // The keyboard's submit counts as Apply.
        bool ErrorMode = false;
        // Unset brings back the size that the layout had before the first set-up.
        std::optional<Vector2> InputFieldSize;
        std::optional<ColorsValues> ApplyButtonColor; // Green and Red have styles.
        bool ShowApplyButton = true;
    };

    UIFormMessageInputYesNo();
    ~UIFormMessageInputYesNo() override;
    void Construct(ZoIdWebGLLibHelper& zoIdWebGLLibHelper, MessagesManager& messagesManager, PlayerPrefsManager& prefs);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnApplicationPause(bool paused) override;

    UIAction<> OnApplyCallback, OnInputTextChangedEvent; // with the text
    UIAction<> OnCancelCallback, OnOptionalCallback;

    // Hides the optional button and empties the text above the input, so calls that change these
    // come after it.
    void SetupForm(Setup setup);
    void SetupFormWithTextAboveInputBox(Setup setup, std::string_view messageAboveInputBox);
    void SetupFormWithTextAboveAndUpperInputBox(Setup setup, std::string_view messageAboveInputBox,
                                                std::string_view messageUpperInputBox);
    void SetMessageAboveInput(std::string_view text);
    void SetMessageUpperInput(std::string_view text);
    void ShowOptionalButton(std::string_view text, bool grayscale);

    // SetEnabledToApplyButton obeys it too: a tool that wants its own state sets that first and
    // this flag afterwards.
    bool ApplyButtonCustomControlAvailability = false; // While it is set, the Apply button stays as it is.
    bool ApplyButtonEnabled() const { return _applyButtonEnabled; }
    void SetEnabledToApplyButton(bool enabled);
    void HideSelectionAndControlPromptTextVisibility(bool stopKeyboard);
    // Changes nothing in the dialog: it returns the text with its blanks shrunk and its length
    // limited.
    std::string ControlMessageMaxSymbolsCount(const std::string& text) const;

    // The task is not awaited, so the caller learns the outcome only through OnApplyCallback.
    void ApplyClicked() { Apply().Forget(); }
    void CancelClicked();
    void OptionalButtonClicked() { InvokeUIAction(OnOptionalCallback); }
    void OnInputBoxClicked();

    Handle<ZoText> TitleTextSprite, MessageUpperInputBox, MessageAboveInputBox;
    Handle<InputProxy> input;
    Handle<SceneObject> ButtonsLayout, MessageUpperInputLayout, MessageAboveInputLayout, ErrorTitleBackground;
    Handle<ZoFontStyle> NormalTitleFontStyle, ErrorTitleFontStyle, RedApplyBtnFontStyle, GreenApplyBtnFontStyle;
    Handle<ZOBtnStyle> RedApplyButtonStyle, GreenApplyButtonStyle;
    Handle<ZO_Btn> ApplyButton, CancelButton, OptionalButton;
    Handle<UIIconValueCostCounter> ButtonIconValueCostCounter; // the Apply button's label
    Handle<LayoutElement> InputLayoutElement;
    Handle<RectTransform> Window;
    float MobileUpAlignmentFormDefaultPositionY = 0;

protected:
    void AfterFormOpened() override;

private:
    void SetupApplyButton();
    void OnInputStart(std::string);
    void OnMessageComplete(std::string, bool cancelled);
    void TextChangedEventHandler(std::string text);
    bool IsLongEnough() const;
    void ControlApplyButton();
    void TakePromptAsText();
    Task<> Apply();
    void ClearText();
    void SaveMessage(std::string_view text);

    ZoIdWebGLLibHelper* _zoIdWebGLLibHelper = nullptr;
    MessagesManager* _messagesManager = nullptr;
    PlayerPrefsManager* _prefs = nullptr;
    Setup _setup;
    // Empty until the first SetupForm, which reads it from the layout before changing the size.
    std::optional<Vector2> _inputFieldDefaultSize;
    // _isValidating is true from the tap on Apply until the verdict on the text is there, and
    // further taps are ignored meanwhile.
    bool _applyButtonEnabled = true, _formPositionByInputTypeWasSet = false, _isValidating = false;
    // Reflection sees only what is listed here, so a new handle or click handler that it should
    // find has to be added.
    BOOST_DESCRIBE_CLASS(UIFormMessageInputYesNo, (UIForm),
                         (TitleTextSprite, MessageUpperInputBox, MessageAboveInputBox, input, ButtonsLayout,
                          MessageUpperInputLayout, MessageAboveInputLayout, ErrorTitleBackground, NormalTitleFontStyle,
                          ErrorTitleFontStyle, RedApplyBtnFontStyle, GreenApplyBtnFontStyle, RedApplyButtonStyle,
                          GreenApplyButtonStyle, ApplyButton, CancelButton, OptionalButton, ButtonIconValueCostCounter,
                          InputLayoutElement, Window, MobileUpAlignmentFormDefaultPositionY, ApplyClicked,
                          CancelClicked, OptionalButtonClicked, OnInputBoxClicked),
                         (), ())
};

} // namespace orvanta
