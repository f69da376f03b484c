#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class InputProxy;
class RectTransform;
class UIIconValueCostCounter;
class ZO_Btn;
class ZoText;

// A request to support: the player's address, and what is wrong. It can be sent once the address looks like one.
class UIFormCustomSupport : public UIForm {
public:
    struct Field {
        std::string Label;
        int32_t MaxSymbolsCount = 0;        // 0: as many as he likes
        std::string ApplyButtonEnabledMask; // A pattern that its text must match; "" asks for nothing.
    };
    struct Setup {
        std::string TitleText, ApplyButtonText, CancelButtonText;
        Field First, Second;
    };
    ~UIFormCustomSupport() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> OnApplyCallback; // with both texts
    UIAction<> OnCancelCallback;

    void SetupForm(Setup setup);
    bool ApplyButtonEnabled() const { return _applyButtonEnabled; }
    void SetEnabledToApplyButton(bool enabled);
    void ApplyClicked();
    void CancelClicked() { InvokeUIAction(OnCancelCallback); }

    Handle<ZoText> TitleTextSprite, FirstLayoutLabel, SecondLayoutLabel;
    Handle<InputProxy> MailAddressInput, DescriptionInput;
    Handle<ZO_Btn> ApplyButton, CancelButton;
    Handle<UIIconValueCostCounter> ButtonIconValueCostCounter; // the Apply button's label
    Handle<RectTransform> Window;
    float MobileUpAlignmentFormDefaultPositionY = 0;

protected:
    void AfterFormOpened() override;

private:
    void OnInputComplete(std::string text, bool cancelled); // Enter sends, or goes on to what lacks.
    std::string ControlMail(const std::string& text);
    std::string ControlDescription(const std::string& text);
    void ControlApplyButtonEnabledByMasks(const std::string& first, const std::string& second);

    Setup _setup;
    bool _applyButtonEnabled = true, _formPositionByInputTypeWasSet = false;
    BOOST_DESCRIBE_CLASS(UIFormCustomSupport, (UIForm),
                         (TitleTextSprite, FirstLayoutLabel, SecondLayoutLabel, MailAddressInput, DescriptionInput,
                          ApplyButton, CancelButton, ButtonIconValueCostCounter, Window,
                          MobileUpAlignmentFormDefaultPositionY, ApplyClicked, CancelClicked),
                         (), ())
};

} // namespace orvanta
