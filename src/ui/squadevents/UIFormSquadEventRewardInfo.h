/*
 * Declares two forms about squad event rewards that hand their closing to whoever shows them. The
 * buttons only raise a UI action, and neither form closes itself here. The first-place form also
 * takes a list of rewards and can explain a single one in a popup.
 */
#pragma once

#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

class PassRewardDataItem;
class UIScrollList;
class UISquadEventTrophyFundInfoWidget;
class ZO_Btn;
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

class UIFormSquadEventFirstPlaceRewardInfo : public UIFormWithInfoPopup { // what the first squad gets
public:
    ~UIFormSquadEventFirstPlaceRewardInfo() override;
    void OnEnable() override;

    UIAction<> OnCloseClickedEvent;
    // loadingTextSprite carries the text for an empty reward list, and SetupForm decides whether
    // it shows.
    Handle<ZoText> titleSprite, yourRewardsLabel, loadingTextSprite;
    Handle<ZO_Btn> okButton;
    Handle<UIScrollList> itemsScroll;

    // May be called again: the rows are built afresh from the given rewards.
    void SetupForm(const std::vector<Ref<PassRewardDataItem>>& rewards);
    void Explain(std::string text, RectTransform* reward); // again closes it
    void CloseClicked() { InvokeUIAction(OnCloseClickedEvent); }

    BOOST_DESCRIBE_CLASS(UIFormSquadEventFirstPlaceRewardInfo, (UIFormWithInfoPopup),
                         (titleSprite, yourRewardsLabel, loadingTextSprite, okButton, itemsScroll, CloseClicked), (),
                         ())
};

} // namespace orvanta
