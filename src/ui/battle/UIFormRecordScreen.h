#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZO_Btn;

class UIFormRecordScreen : public UIForm { // It has the buttons of the device's screen recorder.
public:
    UIAction<> recordEvent, stopRecordEvent, playEvent;
    Handle<ZO_Btn> recordButton, stopRecordButton, playButton;

    void SetupButtons(bool record);
    void ShowPlayButton(bool show); // Hiding it shows both others, so SetupButtons follows.
    void HideButtons();
    void EnableRecordButton(bool enable);

    void OnRecord() { InvokeUIAction(recordEvent); }
    void OnStopRecord() { InvokeUIAction(stopRecordEvent); }
    void OnPlay() { InvokeUIAction(playEvent); }

    BOOST_DESCRIBE_CLASS(UIFormRecordScreen, (UIForm),
                         (recordButton, stopRecordButton, playButton, OnRecord, OnStopRecord, OnPlay), (), ())
};

} // namespace orvanta
