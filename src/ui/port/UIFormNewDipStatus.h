/*
 * Declares the window for a new rank, whose owner sets the label and icon for the rank and listens
 * to the two button actions.
 */
#pragma once

#include "features/profile/DiplomacyRanks.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class ZO_Btn;
class ZoText;

class UIFormNewDipStatus : public UIForm { // It announces a new rank at the embassy.
public:
    ~UIFormNewDipStatus() override;
    void OnEnable() override;
    // Raised by the click methods below; the form does not close itself there, so that is left to
    // the listener.
    UIAction<> OnCloseClickedEvent, OnOkClickedEvent;
    Handle<ZO_Btn> ButtonClose, ButtonOk;
    Handle<ZoText> TitleText, UpLabel, BottomLabel;
    Handle<Image> Icon;

    void SetBottomLabelText(DiplomacyRanks rank);
    void SetIcon(DiplomacyRanks rank);
    // Empty for ranks that bring no bonus.
    static std::optional<std::string> GetBonusMessage(DiplomacyRanks rank);
    void OnCloseClicked() { InvokeUIAction(OnCloseClickedEvent); }
    void OnOkClicked() { InvokeUIAction(OnOkClickedEvent); }

private:
    BOOST_DESCRIBE_CLASS(UIFormNewDipStatus, (UIForm),
                         (ButtonClose, ButtonOk, TitleText, UpLabel, BottomLabel, Icon, OnCloseClicked, OnOkClicked),
                         (), ())
};

} // namespace orvanta
