#pragma once

#include "core/tasks/Job.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class PopupParameters;
class PopupWarningParam;
class ZO_Btn;
class ZoText;

// A popup of the server with a time that runs out, which is the same as a choice: see UIFormPopup.
class UIFormPopupWarning : public UIForm {
public:
    UIFormPopupWarning();
    ~UIFormPopupWarning() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> OnFinished; // once for each countdown, however it ends
    UIAction<> OnBottomButtonClickedEvent;

    void InitializePopup(const PopupParameters& param, UIAction<> onActionQuery = {});
    bool IgnoreBackButton() const { return true; }
    bool PopupIsActive() const { return IsActiveAndEnabled(); }
    void BottomButtonClicked();

    void SetTitleText(std::string_view text);
    void SetMessageText(std::string_view text);
    void SetTimeText(std::string_view text);
    void SetBottomButtonText(std::string_view text);
    void SetBottomButtonVisibility(bool visible);

    std::string BottomButtonAction, BottomButtonUrl;
    bool BottomButtonDisableBlurscreen = false;

    Handle<ZoText> TitleTextSprite, MessageTextSprite, TimeTextSprite;
    Handle<Image> ProgressBarHelper; // takes the fill
    Handle<ZO_Btn> ButtonBottom;

private:
    void StartCountdown();
    void CountdownEnded(const Job* job);
    void ShowTime(float passed);
    Ref<UIEventArgs> Choice() const;
    static Routine CountDown(Handle<UIFormPopupWarning> self);
    static Routine EndLater(Handle<UIFormPopupWarning> self, int32_t seconds);

    Ref<PopupWarningParam> _warningParams;
    UIAction<> _onActionQuery;
    Handle<Job> timerJob; // kept by the job runner: what it has to tell it tells after the form's end, too
    Ref<Job> _autoHandlerJob;
    bool _app_open_url = false;
    BOOST_DESCRIBE_CLASS(UIFormPopupWarning, (UIForm),
                         (TitleTextSprite, MessageTextSprite, TimeTextSprite, ProgressBarHelper, ButtonBottom,
                          BottomButtonClicked),
                         (), ())
};

} // namespace orvanta
