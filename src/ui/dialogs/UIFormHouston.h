#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Errors;
class ZO_Btn;
class ZoText;

// The problem report: what the server found wrong, one after the other, or a general text with a way to the support.
class UIFormHouston : public UIForm {
public:
    UIFormHouston();
    ~UIFormHouston() override;

    UIAction<> ReportEvent, CloseEvent;

    void InitErrors(std::vector<Ref<Errors>> errors);
    void InitDefaultError();
    void ButtonRefreshClicked(); // the next error, or the end
    void ButtonReportClicked() { InvokeUIAction(ReportEvent); }

    void SetMessageTitle(std::string_view text);
    void SetMessageText(std::string_view text);
    void SetRefreshButtonText(std::string_view text);
    void SetReportButtonText(std::string_view text);

    Handle<ZoText> TitleTextSprite, MessageTextSprite;
    Handle<ZO_Btn> RefreshButton, ReportButton;

private:
    void ShowTexts(std::string_view message, std::string_view refresh, bool canReport);

    std::deque<Ref<Errors>> _errors; // still to be shown
    BOOST_DESCRIBE_CLASS(UIFormHouston, (UIForm),
                         (TitleTextSprite, MessageTextSprite, RefreshButton, ReportButton, ButtonRefreshClicked,
                          ButtonReportClicked),
                         (), ())
};

} // namespace orvanta
