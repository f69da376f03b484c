#pragma once

#include "ui/forms/UIForm.h"
#include "ui/settings/ContentSettingsPart.h"
#include "ui/settings/GraphicSettingsPart.h"

namespace orvanta {

class Toggle;
class ZoText;

class UIFormGraphicSettings : public UIForm { // the settings of the picture
public:
    UIAction<> CloseEvent;
    Handle<GraphicSettingsPart> Graphics;

private:
    void OnClose() { InvokeUIAction(CloseEvent); }
    BOOST_DESCRIBE_CLASS(UIFormGraphicSettings, (UIForm), (Graphics), (), (OnClose))
};

// The same with the optional content. All of it shows once its sizes are known.
class UIFormGraphicSettingsWithContent : public UIFormGraphicSettings {
public:
    ~UIFormGraphicSettingsWithContent() override;
    UIAction<> AfterFormOpenedEvent, OldWallVariantChangeEvent; // the second one with the new state
    void SetupFormContentVisibility(bool visibility);

    Handle<SceneObject> FormContent;
    Handle<ZoText> LoadingContentText;
    Handle<ContentSettingsPart> Downloads;
    Handle<Toggle> OldWallToggle;

protected:
    void AfterFormOpened() override;

private:
    void OnOldWallVariantChange(bool isOn);
    BOOST_DESCRIBE_CLASS(UIFormGraphicSettingsWithContent, (UIFormGraphicSettings),
                         (FormContent, LoadingContentText, Downloads, OldWallToggle), (), (OnOldWallVariantChange))
};

class UIFormContentSettings : public UIForm { // the optional content alone
public:
    UIAction<> CloseEvent;
    Handle<ContentSettingsPart> Downloads;

private:
    void OnClose() { InvokeUIAction(CloseEvent); }
    BOOST_DESCRIBE_CLASS(UIFormContentSettings, (UIForm), (Downloads), (), (OnClose))
};

} // namespace orvanta
