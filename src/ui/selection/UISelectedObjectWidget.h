/*
 * Declares the button that UIFormSelectedObject keeps for each action name. Its form calls Refresh
 * with a record; clicks travel back by handler name, not through a pointer to the form. The public
 * handles are the template's parts, listed in the describe macro under their exact names.
 */
#pragma once

#include "ui/forms/UIBase.h"
#include "ui/selection/SelectedObjectData.h"

namespace orvanta {

class CanvasGroup;
class Image;
class ResourceCollection;
class Slider;
class ZOBtnStyle;
class ZoFontStyle;
class ZoText;

class UISelectedObjectWidget : public UIBase { // one button of the action bar
public:
    // Has to match the name of UIFormSelectedObject::ClickHandler, which takes the action's name
    // as a string.
    static constexpr std::string_view CLICK_HANDLER_NAME = "ClickHandler";

    // Writes a fading that is still due at once, so the button does not appear with an old alpha
    // for a frame.
    void OnEnable() override { OnLateFrame(); }
    // Makes the alpha due again, so the next OnEnable writes it anew.
    void OnDisable() override { _needsFading = true; }
    void OnLateFrame() override;
    void Refresh(Ref<SelectedObjectData> data);
    // Empty before the first Refresh and after one with null.
    std::string ActionName() const { return _data ? _data->actionName : ""; }
    void OnButtonClick();
    static std::string CaptionOf(std::string_view action);

    Handle<CanvasGroup> canvasGroup;
    Handle<ZoText> mainText, additionalText1, additionalText2, additionalText3, additionalText4, energyCounterText;
    Handle<Image> mainIcon, InventoryDecorIcon, InventoryMainIcon, InventoryActionIcon, sliderFillArea;
    Handle<SceneObject> energy;
    Handle<ResourceCollection> resource1, resource2;
    Handle<Slider> slider;
    Color progressColorYellow, progressColorGreen;
    // The four resource styles may stay unset; StyleOf then falls back to availableStyle.
    Handle<ZoFontStyle> availableStyle, unavailableStyle, mineralsFontStyle, uraniumFontStyle, goldOreFontStyle,
        spiceFontStyle;
    Handle<ZOBtnStyle> acceptButtonStyle, attackButtonStyle, otherButtonStyle;

private:
    bool CanBePressed() const;
    Handle<ZOBtnStyle> ButtonStyleOf(std::string_view action) const;
    void ShowIcons(std::string_view action);
    void ShowTexts(std::string_view action);
    const Handle<ZoFontStyle>& StyleOf(SelectedObjectData::TextStyle style, ResourceType resource = {}) const;

    Ref<SelectedObjectData> _data;
    // Set by Refresh and OnDisable, cleared by OnLateFrame.
    bool _needsFading = false;
    BOOST_DESCRIBE_CLASS(UISelectedObjectWidget, (UIBase),
                         (canvasGroup, mainText, additionalText1, additionalText2, additionalText3, additionalText4,
                          energyCounterText, mainIcon, InventoryDecorIcon, InventoryMainIcon, InventoryActionIcon,
                          sliderFillArea, energy, resource1, resource2, slider, progressColorYellow, progressColorGreen,
                          availableStyle, unavailableStyle, mineralsFontStyle, uraniumFontStyle, goldOreFontStyle,
                          spiceFontStyle, acceptButtonStyle, attackButtonStyle, otherButtonStyle, OnButtonClick),
                         (), ())
};

} // namespace orvanta
