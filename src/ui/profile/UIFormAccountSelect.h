#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class UserData;
class UIScrollList;
class ZO_Btn;
class ZoText;

class UIAccountSelectItemWidget : public UIScrollItem { // one of the player's accounts
public:
    ~UIAccountSelectItemWidget() override;
    static inline Handle<UserData> selectedAccount; // none: the account that he plays with
    void Refresh(const Ref<IScrollItemData>& data) override;

    Handle<ZoText> networkName, levelText, fameText, playerName;
    Handle<SceneObject> selected;

private:
    void SetupPlayerCounters(const UserData& account);
    Task<> ShowNetwork(Ref<UserData> account);

    BOOST_DESCRIBE_CLASS(UIAccountSelectItemWidget, (UIScrollItem),
                         (networkName, levelText, fameText, playerName, selected), (), ())
};

class UIFormAccountSelect : public UIForm { // the accounts that the server found for the player's logins
public:
    ~UIFormAccountSelect() override;
    void OnRemoved() override;

    UIAction<> CloseEvent;
    UIAction<> ChangeAccountEvent; // with the chosen UserData, or none
    void RefreshScroll(ScrollItems data);
    void ShowOrHideCloseButton(bool show);

    Handle<UIScrollList> scroll;
    Handle<ZO_Btn> closeButton;

private:
    void ItemClickHandler(UIScrollItem* item);
    void OnChangeAccount();
    void OnClose() { InvokeUIAction(CloseEvent); }

    ScrollItems _data;
    BOOST_DESCRIBE_CLASS(UIFormAccountSelect, (UIForm), (scroll, closeButton), (),
                         (ItemClickHandler, OnChangeAccount, OnClose))
};

} // namespace orvanta
