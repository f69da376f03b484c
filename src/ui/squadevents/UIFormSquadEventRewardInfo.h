#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UISquadEventTrophyFundInfoWidget;
class ZoText;

class UIFormSquadEventRewardInfo : public UIForm {
public:
    ~UIFormSquadEventRewardInfo() override;
    void OnEnable() override;

    UIAction<> OnCloseEvent;
    Handle<ZoText> Title;
    Handle<UISquadEventTrophyFundInfoWidget> SquadEventTrophyFunsInfo;
    void CloseButtonClicked() { InvokeUIAction(OnCloseEvent); }

    BOOST_DESCRIBE_CLASS(UIFormSquadEventRewardInfo, (UIForm), (Title, SquadEventTrophyFunsInfo, CloseButtonClicked),
                         (), ())
};

} // namespace orvanta
