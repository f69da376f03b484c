/*
 * Declares a panel of number labels: small, middle and big counts for each of four crystal kinds,
 * plus a boost count and a placed-statue count with its maximum. Numbers are pushed in from
 * outside, through one call for everything, one per group, or one that takes a UserInfo.
 * UIFormTechLab uses the UserInfo call whenever its state changes and passes the statue numbers on
 * separately.
 */
#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class UserInfo;
class ZoText;

class UICrystalsInfoPanel : public UIBase { // It lists the player's crystals, and how many statues he has placed.
public:
    // The handles are public and described below, so they can be reached by member name from
    // outside the class.
    Handle<ZoText> YouHaveTextSprite, StatuePlacedTextSprite, BoostCounterTextSprite;
    Handle<ZoText> EntitySmallCrystallsCounterTextSprite, EntityMiddleCrystallsCounterTextSprite,
        EntityBigCrystallsCounterTextSprite;
    Handle<ZoText> ShadowSmallCrystallsCounterTextSprite, ShadowMiddleCrystallsCounterTextSprite,
        ShadowBigCrystallsCounterTextSprite;
    Handle<ZoText> SpiritSmallCrystallsCounterTextSprite, SpiritMiddleCrystallsCounterTextSprite,
        SpiritBigCrystallsCounterTextSprite;
    Handle<ZoText> ImpulseSmallCrystallsCounterTextSprite, ImpulseMiddleCrystallsCounterTextSprite,
        ImpulseBigCrystallsCounterTextSprite;

    void OnEnable() override;
    // This asks whether the component is active and enabled, while SetActive switches the scene
    // object, so the two are not a plain getter and setter for one flag.
    bool Active() const { return IsActiveAndEnabled(); }
    void SetActive(bool active) { GetSceneObject().SetActive(active); }
    // Fifteen arguments share one type, so the compiler can't catch a swapped pair. The order is
    // kind first, then small, middle, big, and last the boosts, the placed statues and their
    // maximum.
    void SetupCounters(int32_t entitySmall, int32_t entityMiddle, int32_t entityBig, int32_t shadowSmall,
                       int32_t shadowMiddle, int32_t shadowBig, int32_t spiritSmall, int32_t spiritMiddle,
                       int32_t spiritBig, int32_t impulseSmall, int32_t impulseMiddle, int32_t impulseBig,
                       int32_t boostCount, int32_t statuePlacedCount, int32_t statueMaxCount);
    void UpdateCrystallCounters(const UserInfo& user); // all four kinds, and the boosters
    void UpdateEntityCrystallsCounters(int32_t small, int32_t middle, int32_t big);
    void UpdateShadowCrystallsCounters(int32_t small, int32_t middle, int32_t big);
    void UpdateSpiritCrystallsCounters(int32_t small, int32_t middle, int32_t big);
    void UpdateImpulseCrystallsCounters(int32_t small, int32_t middle, int32_t big);
    void UpdateBoostCounter(int32_t count);
    // The count comes first and the maximum second, so 2 of 5 placed statues is passed as (2, 5).
    void UpdateStatuePlacedCounters(int32_t count, int32_t max);

    // Boost.Describe exposes just the members named here, so a new text handle must be added to
    // the list before code that walks the described members can see it.
    BOOST_DESCRIBE_CLASS(UICrystalsInfoPanel, (UIBase),
                         (YouHaveTextSprite, StatuePlacedTextSprite, BoostCounterTextSprite,
                          EntitySmallCrystallsCounterTextSprite, EntityMiddleCrystallsCounterTextSprite,
                          EntityBigCrystallsCounterTextSprite, ShadowSmallCrystallsCounterTextSprite,
                          ShadowMiddleCrystallsCounterTextSprite, ShadowBigCrystallsCounterTextSprite,
                          SpiritSmallCrystallsCounterTextSprite, SpiritMiddleCrystallsCounterTextSprite,
                          SpiritBigCrystallsCounterTextSprite, ImpulseSmallCrystallsCounterTextSprite,
                          ImpulseMiddleCrystallsCounterTextSprite, ImpulseBigCrystallsCounterTextSprite),
                         (), ())
};

} // namespace orvanta
