/*
 * Declares a form that adds a title, an optional button and a way to close to the contents it
 * inherits. Clicks are only passed on as UI actions, so whoever listens decides what happens.
 */
#pragma once

#include "ui/dialogs/UIFormInvariantContent.h"

namespace orvanta {

class ZO_Btn;
class ZoText;

class UIFormInvariantContentGui : public UIFormInvariantContent { // It puts a window's frame around the content.
public:
    ~UIFormInvariantContentGui() override;
    void OnEnable() override;

    UIAction<> OnOptionalButtonClickedEvent, OnCloseEvent;
    Handle<ZoText> Title;
    Handle<ZO_Btn> OptionalButton;

    void SetTitle(std::string_view text);
    void SetupFormCommonElements(std::string_view title, std::string_view optionalButtonText); // "" hides the button.
    void ShowHideOptionalButton(bool show);
    void OnOptionalButtonClicked() { InvokeUIAction(OnOptionalButtonClickedEvent); }
    void CloseClicked() { InvokeUIAction(OnCloseEvent); }

private:
    // Reflection sees these members by name, so renaming one changes the name it is found by.
    BOOST_DESCRIBE_CLASS(UIFormInvariantContentGui, (UIFormInvariantContent),
                         (Title, OptionalButton, OnOptionalButtonClicked, CloseClicked), (), ())
};

} // namespace orvanta
