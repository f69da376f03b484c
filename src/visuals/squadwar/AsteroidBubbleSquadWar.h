/*
 * Shows who owns a base on the war map, with rows of marks for stars and attacks, and turns button
 * presses into callbacks. SquadWarAsteroid assigns the callbacks, then calls Setup on a refresh,
 * Select when the base is chosen and Deselect when the choice ends. The simple bubble answers all
 * three with Setup, while the complex one overrides each of them and adds damage, health and the
 * base's level. The widgets and click methods are listed for reflection, so their names matter
 * beyond the class itself.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class HorizontalLayoutGroup;
class Image;
class Slider;
class SquadWarBubbleColorParams;
class ZoFontStyle;
class ZoText;

// It floats over a member's base on the map of a squad war. Its owner gives the callbacks of its buttons.
class AsteroidBubbleSquadWar : public UIBase {
public:
    AsteroidBubbleSquadWar();
    ~AsteroidBubbleSquadWar() override;
    void OnEnable() override;
    void OnRemoved() override;

    // These are left out of the described list, so they come from code alone. The owner assigns
    // all six after it takes a bubble, and each is raised by one of the On methods below.
    Callback<void()> VisitClicked, DonateClicked, EditBaseClicked, AttackClicked, RequestClicked, ResultsClicked;

    Color enemyHintColor, defaultHintColor;
    Handle<ZoFontStyle> defaultTextStyle, enemyTextStyle;
    Handle<Image> hintBack, hintArray; // the second is its arrow
    Handle<ZoText> playerName, unitsInsideText;
    Handle<SceneObject> visitButton, editButton, donateButton, requestButton, resultButton, attackButton;
    Handle<ZoText> visitButtonText, editButtonText, donateButtonText, requestButtonText, resultButtonText,
        attackButtonText;
    Handle<RectTransform> unitsInside;
    int32_t unitsInsideOversize = 10;
    Handle<SceneObject> starsGroup, flagsGroup;
    std::vector<Handle<SceneObject>> stars, flags;
    Vector2 MinHintBackSize, HintOversize;

    // The state depends on the kind of war: for the second kind a plain refresh passes
    // SquadWarState::none, while Select and Deselect pass the squad's real state. An override must
    // cope with both.
    virtual void Setup(const Ref<SquadWarMember>& member, bool enemy, SquadWarState state);
    virtual void Deselect(const Ref<SquadWarMember>& member, bool enemy, SquadWarState state) {
        Setup(member, enemy, state);
    }
    // The base does not hand availableActions on, so in the simple bubble the buttons can follow
    // only from the member, the side and the state. The span borrows the asteroid's own list,
    // which is refilled at the next selection, so an override must not keep it after it returns.
    virtual void Select(const Ref<SquadWarMember>& member, bool enemy, std::span<const std::string> availableActions,
                        SquadWarState state) {
        Setup(member, enemy, state);
    }

    void OnVisit() { VisitClicked(); }
    void OnEdit() { EditBaseClicked(); }
    void OnDonate() { DonateClicked(); }
    void OnAttack() { AttackClicked(); }
    void OnRequest() { RequestClicked(); }
    void OnResults() { ResultsClicked(); }

protected:
    virtual void SetupPlayerName(const SquadWarMember& member);
    virtual std::string GetSquadMemberRole(const SquadWarMember& member) const; // a line of its own, or ""
    void ShowName(const SquadWarMember& member, int32_t number);
    void SetupAttacksCount(int32_t count) { ShowFirst(flags, count); }
    static void ShowFirst(const std::vector<Handle<SceneObject>>& marks, int32_t count);
    // What others have sent for this war, and the most that may come. None for the other side.
    static std::optional<std::pair<int32_t, int32_t>> DonatedUnits(const SquadWarMember& member, bool enemy);

private:
    // After the bases come the public, protected and private members. Reflection sees the names as
    // written here, so renaming a field or a click method changes what it is found by.
    BOOST_DESCRIBE_CLASS(AsteroidBubbleSquadWar, (UIBase),
                         (enemyHintColor, defaultHintColor, defaultTextStyle, enemyTextStyle, hintBack, hintArray,
                          playerName, unitsInsideText, visitButton, editButton, donateButton, requestButton,
                          resultButton, attackButton, visitButtonText, editButtonText, donateButtonText,
                          requestButtonText, resultButtonText, attackButtonText, unitsInside, unitsInsideOversize,
                          starsGroup, flagsGroup, stars, flags, MinHintBackSize, HintOversize, OnVisit, OnEdit,
                          OnDonate, OnAttack, OnRequest, OnResults),
                         (), ())
};

// The second kind of squad war tells more: the base's level, its damage and what is left of it.
class AsteroidBubbleSquadWarComplex : public AsteroidBubbleSquadWar {
public:
    // One value holds both selection and attack. While it is Selected it cannot tell whether the
    // base was attacked, so that has to be worked out from the member again on Deselect.
    enum class VisualStates : int32_t { None = 0, NotAttacked, Attacked, Selected };

    AsteroidBubbleSquadWarComplex();
    ~AsteroidBubbleSquadWarComplex() override;

    Handle<SceneObject> SliderGroup, TopHousingGroup, TopStarsGroup, BottomStarsGroup, CCGroup;
    Handle<Slider> AllySlider, EnemySlider;
    Handle<HorizontalLayoutGroup> infoPanelGroup;
    Handle<ZoText> TopHousingText, CCLevelText, TopMaxDamagePrecent, BottomMaxDamagePrecent, HPAll, HPLeft;
    std::vector<Handle<SceneObject>> TopStars, BottomStars;
    // The type is written with its namespace because the field bears the same name and would
    // otherwise hide it inside the class.
    Handle<orvanta::SquadWarBubbleColorParams> SquadWarBubbleColorParams;
    Handle<Image> CCImage, CCLevelBackImage;

    // With all three overridden, nothing falls back to Setup by itself when the selection changes.
    void Setup(const Ref<SquadWarMember>& member, bool enemy, SquadWarState state) override;
    void Deselect(const Ref<SquadWarMember>& member, bool enemy, SquadWarState state) override;
    void Select(const Ref<SquadWarMember>& member, bool enemy, std::span<const std::string> availableActions,
                SquadWarState state) override;

private:
    // Private here, yet still reached when the base class makes the virtual call.
    void SetupPlayerName(const SquadWarMember& member) override;
    // The empty string tells the base that there is no role line.
    std::string GetSquadMemberRole(const SquadWarMember& member) const override { return {}; }
    void SetupCommandCenter(int32_t level);
    void SetupDamage(const SquadWarMember& member);
    void ShowParts(SquadWarVisualStates war);

    VisualStates VisualState = VisualStates::None;

    BOOST_DESCRIBE_CLASS(AsteroidBubbleSquadWarComplex, (AsteroidBubbleSquadWar),
                         (SliderGroup, TopHousingGroup, TopStarsGroup, BottomStarsGroup, CCGroup, AllySlider,
                          EnemySlider, infoPanelGroup, TopHousingText, CCLevelText, TopMaxDamagePrecent,
                          BottomMaxDamagePrecent, HPAll, HPLeft, TopStars, BottomStars, SquadWarBubbleColorParams,
                          CCImage, CCLevelBackImage),
                         (), ())
};

} // namespace orvanta
