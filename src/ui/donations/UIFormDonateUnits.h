#pragma once

#include "engine/base/OrderedMap.h"
#include "features/army/UnitDetails.h"
#include "sync/records/ChatMessage.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class Image;
class ZO_Btn;
class ZoText;

class UIDonateUnitsItemWidget : public UIBase { // a kind of unit that can be given
public:
    ~UIDonateUnitsItemWidget() override;
    void Refresh(const Ref<UnitDetails>& unit, const ChatMessage& request, int32_t unitsInside);
    const Ref<UnitDetails>& Unit() const { return _unit; }

    Handle<Image> Icon;
    Handle<ZoText> UnitsLeftSprite, LevelCounter, UnitsInsideCounter, CanNotDonateReson;
    Handle<SceneObject> UnitsInsideLayout;
    Handle<CanvasGroup> GlobalCanvasGroup;
    Handle<ZO_Btn> OrderButton;
    float LockedAlphaValue = 0.5f;

private:
    Ref<UnitDetails> _unit;
    BOOST_DESCRIBE_CLASS(UIDonateUnitsItemWidget, (UIBase),
                         (Icon, UnitsLeftSprite, LevelCounter, UnitsInsideCounter, CanNotDonateReson, UnitsInsideLayout,
                          GlobalCanvasGroup, OrderButton, LockedAlphaValue),
                         (), ())
};

class UIFormDonateUnits : public UIForm { // all kinds of units, for a squad member who has asked for some
public:
    using Units = std::vector<Ref<UnitDetails>>;
    using Counts = OrderedMap<std::string, int32_t>; // by code

    ~UIFormDonateUnits() override;
    void OnEnable() override;

    UIAction<> OnCloseClickedEvent;
    UIAction<Ref<UnitDetails>> OnDonateUnitClickedEvent;

    void UpdateUnitsInfo(Units unitsInfo, const Counts& onlineUnitsInside, const Ref<ChatMessage>& message);
    void Refresh(const Counts& unitsInside, const Ref<ChatMessage>& message);

    Handle<UIDonateUnitsItemWidget> DonateUnitsPrefab;
    Handle<SceneObject> UnitsGroup;
    Handle<ZoText> DonateUnitsLabelSprite, DonateUnitsCounterSprite;

    void CloseClicked() { InvokeUIAction(OnCloseClickedEvent); }
    void OnDonateUnitClicked(Component* sender);

private:
    void SetColumns() const;

    Units _unitsInfo;
    std::map<int32_t, Handle<UIDonateUnitsItemWidget>> _allDonateUnits; // by class
    BOOST_DESCRIBE_CLASS(UIFormDonateUnits, (UIForm),
                         (DonateUnitsPrefab, UnitsGroup, DonateUnitsLabelSprite, DonateUnitsCounterSprite, CloseClicked,
                          OnDonateUnitClicked),
                         (), ())
};

} // namespace orvanta
