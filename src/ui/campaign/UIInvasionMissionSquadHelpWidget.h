#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class SquadMember;
class ZO_Btn;
class ZoText;

class UIInvasionMissionSquadHelpWidget : public UIScrollItem { // This row offers a squad member's help in a mission.
public:
    static inline UIAction<> ClickEvent; // with the member's name and uid
    UIInvasionMissionSquadHelpWidget();
    ~UIInvasionMissionSquadHelpWidget() override;
    void OnEnable() override;
    void OnDisable() override;
    void Refresh(const Ref<IScrollItemData>& item) override;
    void OnJoinClick();

private:
    Handle<ZoText> _nameText, _levelText;
    Handle<ZO_Btn> _joinButton;
    Ref<SquadMember> _data;
    BOOST_DESCRIBE_CLASS(UIInvasionMissionSquadHelpWidget, (UIScrollItem), (), (), (_nameText, _levelText, _joinButton))
};

} // namespace orvanta
