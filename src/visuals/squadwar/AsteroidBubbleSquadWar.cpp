/*
 * Fills the bubble over a squad war member's asteroid with name, donated units, stars and attacks
 * left. There are two kinds: the simple one works from the state it is given and fits its
 * backgrounds to the text, while the complex one asks SquadWarHelper for the stage of the war and
 * shows or hides parts by its own VisualState. Both share ShowName, DonatedUnits and ShowFirst,
 * and each overrides or supplies SetupPlayerName to choose the number before the name. Setup may
 * be called again at any change.
 */
#include "visuals/squadwar/AsteroidBubbleSquadWar.h"

#include "battle/objects/MapObject.h"
#include "config/texts/AsteroidBubbleSqaudWarConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "platform/account/UserInfo.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/forms/FormUtility.h"
#include "ui/profile/ProfileCommandCenterViewModel.h"
#include "ui/text/ZoText.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

using Simple = AsteroidBubbleSquadWar;
using Complex = AsteroidBubbleSquadWarComplex;

static const Registered<Simple> registeredSimple;
static const Registered<Complex> registeredComplex;

static void Write(const Handle<ZoText>& text, std::string_view words) {
    if (text) text->SetText(words);
}

AsteroidBubbleSquadWar::AsteroidBubbleSquadWar() = default;
AsteroidBubbleSquadWar::~AsteroidBubbleSquadWar() = default;

void AsteroidBubbleSquadWar::OnEnable() {
    using Texts = GlobalConstants::AsteroidBubbleSqaudWarConstants;
    UIBase::OnEnable();
    Write(visitButtonText, GlobalConstants::SelectedItemMenuConstants::ScoutUpperCase.Text());
    Write(editButtonText, Texts::EditText.Text());
    Write(donateButtonText, Texts::DonateText.Text());
    Write(attackButtonText, Texts::AttackText.Text());
    Write(requestButtonText, Texts::RequestText.Text());
    Write(resultButtonText, Texts::ResultText.Text());
}

void AsteroidBubbleSquadWar::OnRemoved() {
    UIBase::OnRemoved();
    MapObject::ResetBubblesRotation(&GetSceneObject());
}

// Lights the marks from the start of the list: a count of 2 out of 3 shows the first two. Zero or
// less hides them all, and a count above the size shows them all.
void AsteroidBubbleSquadWar::ShowFirst(const std::vector<Handle<SceneObject>>& marks, int32_t count) {
    for (size_t i = 0; i < marks.size(); ++i) Switch(marks[i], int32_t(i) < count);
}

// Returns units given and the limit, worked out from what is left: a limit of 50 with 20 left
// gives 30 of 50. An enemy, or a member with no online record, gives an empty result, and callers
// then hide the housing part.
std::optional<std::pair<int32_t, int32_t>> AsteroidBubbleSquadWar::DonatedUnits(const SquadWarMember& member,
                                                                                bool enemy) {
    const Ref<OnlineAndVersion> online =
        enemy ? nullptr : OnlineStateManager::Instance().GetOnlineByNameOrUid(member.name, member.uid);
    if (!online) return {};
    const int32_t most = online->GetTotalLimit(/*squadWar=*/true);
    return std::pair(most - online->GetLimitLeft(/*squadWar=*/true), most);
}

void AsteroidBubbleSquadWar::Setup(const Ref<SquadWarMember>& member, bool enemy, SquadWarState state) {
    for (const Handle<Image>& part : {hintBack, hintArray})
        if (part) part->SetColor(enemy ? enemyHintColor : defaultHintColor);
    if (playerName) playerName->SetZoFontStyle(enemy ? enemyTextStyle : defaultTextStyle);
    // Style and name must be set before the measuring below, which reads the size of the finished
    // text.
    SetupPlayerName(*member);
    if (playerName && hintBack) {
        const Rect field = playerName->Rectangle().LocalRect();
        const auto held = [&](float size, float room) { // The letters of a long name shrink to fit.
            return playerName->AutoSize() ? std::min(size, room) : size;
        };
        // With auto size on, the text counts as no larger than its field: a width of 300 in a
        // field of 200 counts as 200, then HintOversize.x is added. MinHintBackSize keeps the back
        // from shrinking too far behind a short name.
        const float width = held(playerName->GetTextWidth(), field.width) + HintOversize.x;
        const float height = held(playerName->GetTextHeight(), field.height) + HintOversize.y;
        hintBack->Rectangle().SetSize(Axis::Horizontal, std::max(MinHintBackSize.x, width));
        hintBack->Rectangle().SetSize(Axis::Vertical, std::max(MinHintBackSize.y, height));
    }

    const auto donated = DonatedUnits(*member, enemy);
    Switch(unitsInside, donated && state == SquadWarState::preparing);
    if (donated && unitsInside && unitsInsideText) {
        // Written before the box is sized, since the box takes its width and height from this
        // text.
        Write(unitsInsideText, FormatOrAsIs(GlobalConstants::AsteroidBubbleSqaudWarConstants::UnitsInsideText.Text(),
                                            donated->first, donated->second));
        const auto margin = float(unitsInsideOversize);
        unitsInside->SetSize(Axis::Horizontal, unitsInsideText->GetTextWidth() + margin);
        unitsInside->SetSize(Axis::Vertical, unitsInsideText->GetTextHeight() + margin);
    }

    const bool isFought = state == SquadWarState::active || state == SquadWarState::results;
    Switch(starsGroup, isFought && member->GetEnemyBestAttack());
    Switch(flagsGroup, state == SquadWarState::active);
    ShowFirst(stars, member->defence_status);
    SetupAttacksCount(member->attacks_left());
}

// The player's own entry is wrapped in the #B and ## marks. Name and uid are each tried, and one
// match is enough. The role follows on a line of its own, or adds nothing if GetSquadMemberRole
// returns an empty string.
void AsteroidBubbleSquadWar::ShowName(const SquadWarMember& member, int32_t number) {
    const bool isPlayer =
        Holder::UserInfo->CheckOurNameOrUid(member.name) || Holder::UserInfo->CheckOurNameOrUid(member.uid);
    Write(playerName, Format(isPlayer ? "#B{0}. {1}##" : "{0}. {1}", number, member.name) + GetSquadMemberRole(member));
}

void AsteroidBubbleSquadWar::SetupPlayerName(const SquadWarMember& member) {
    ShowName(member, member.member_rank);
}

std::string AsteroidBubbleSquadWar::GetSquadMemberRole(const SquadWarMember& member) const {
    using enum SquadMemberRole;
    const auto role = SquadMemberRole(member.Type());
    // Members without a type and the two roles named here get no role line.
    if (!member.type || role == recruit || role == apprentice) return {};
    return Format("\n#B{0}##", L10N::GetLocalizedEnumTypeValueSquadMemberRole(role));
}

// ---- The second kind

AsteroidBubbleSquadWarComplex::AsteroidBubbleSquadWarComplex() = default;
AsteroidBubbleSquadWarComplex::~AsteroidBubbleSquadWarComplex() = default;

void AsteroidBubbleSquadWarComplex::SetupPlayerName(const SquadWarMember& member) {
    ShowName(member, member.AsteroidNumber);
}

void AsteroidBubbleSquadWarComplex::Select(const Ref<SquadWarMember>& member, bool enemy,
                                           std::span<const std::string> availableActions, SquadWarState state) {
    VisualState = VisualStates::Selected;
    Setup(member, enemy, state);
}

void AsteroidBubbleSquadWarComplex::Deselect(const Ref<SquadWarMember>& member, bool enemy, SquadWarState state) {
    // Clears Selected, which Setup would otherwise keep; Setup then picks Attacked or NotAttacked.
    VisualState = VisualStates::None;
    Setup(member, enemy, state);
}

void AsteroidBubbleSquadWarComplex::Setup(const Ref<SquadWarMember>& member, bool enemy, SquadWarState state) {
    const SquadWarVisualStates war = Holder::SquadWarHelper->CurrentSquadWarVisualState();
    const Ref<SquadWarAttack> attack = member->GetEnemyBestAttack(member->SquadInfo.Get());
    // A selection outlives a refresh, and only Select and Deselect change it. This has to be
    // settled before ShowParts, which reads it.
    if (VisualState != VisualStates::Selected)
        VisualState = attack ? VisualStates::Attacked : VisualStates::NotAttacked;
    if (AllySlider) Switch(Handle<SceneObject>(&AllySlider->GetSceneObject()), !enemy);
    if (EnemySlider) Switch(Handle<SceneObject>(&EnemySlider->GetSceneObject()), enemy);
    SetupPlayerName(*member);
    SetupCommandCenter(member->cc_level);
    SetupDamage(*member);

    const auto donated = DonatedUnits(*member, enemy);
    Switch(TopHousingGroup, donated && war == SquadWarVisualStates::Preparing);
    if (donated) Write(TopHousingText, Format("{0}/{1}", donated->first, donated->second));
    // Both rows get the same count, and ShowParts then shows at most one of them.
    ShowFirst(TopStars, attack ? attack->stars : 0);
    ShowFirst(BottomStars, attack ? attack->stars : 0);
    SetupAttacksCount(war == SquadWarVisualStates::Active ? member->attacks_left() : 0);
    ShowParts(war);
}

void AsteroidBubbleSquadWarComplex::SetupCommandCenter(int32_t level) {
    FormUtility::SetImageFromAtlas(CCImage.Get(), ProfileCommandCenterViewModel::GetCommandCenterIcon(level));
    Write(CCLevelText, std::to_string(level));
    const auto* colors = SquadWarBubbleColorParams ? SquadWarBubbleColorParams->GetCColorParams(level) : nullptr;
    // Without colours for this level the icon and number are already updated, and the earlier
    // colours stay.
    if (!colors) return;
    if (CCLevelBackImage) CCLevelBackImage->SetColor(colors->CCLevelBackColor);
    if (CCLevelText) CCLevelText->SetZoFontStyle(colors->CCLevelTextFontStyle);
}

void AsteroidBubbleSquadWarComplex::SetupDamage(const SquadWarMember& member) {
    // Health is raised to at least 0 first, because std::clamp needs an upper bound no lower than
    // its lower one. With 300 health and 100 damage, lost is a third: the texts say 33%, 200 and
    // 300, and the bar stands at about 0.67. Rounding down keeps 299 of 300 at 99%. Zero health
    // gives 0% and an empty bar, without a division by zero.
    const int32_t health = std::max(member.HealthDefence, 0), damage = std::clamp(member.DamageDefence, 0, health);
    const float lost = health > 0 ? float(damage) / float(health) : 0;
    const std::string percent = Format("{0}%", Maths::FloorToInt(lost * 100));
    Write(TopMaxDamagePrecent, percent);
    Write(BottomMaxDamagePrecent, percent);
    Write(HPLeft, FormUtility::FormatedDigitsToSeparatoredText(health - damage));
    Write(HPAll, FormUtility::FormatedDigitsToSeparatoredText(health));
    for (const Handle<Slider>& bar : {AllySlider, EnemySlider})
        if (bar) bar->SetValue(health > 0 ? 1 - lost : 0);
}

void AsteroidBubbleSquadWarComplex::ShowParts(SquadWarVisualStates war) {
    using enum SquadWarVisualStates;
    // The range test relies on the order of the enumerators: the stages from Active to Truce must
    // stay next to each other. Preparing is added by itself, so the slider can show before the
    // fighting while the stars cannot.
    const bool isSelected = VisualState == VisualStates::Selected, hasBegun = war >= Active && war <= Truce,
               isWar = hasBegun || war == Preparing;
    if (infoPanelGroup) infoPanelGroup->SetChildAlignment(isWar ? TextAnchor::UpperCenter : TextAnchor::LowerCenter);
    Switch(TopStarsGroup, hasBegun && isSelected);
    Switch(BottomStarsGroup, hasBegun && VisualState == VisualStates::Attacked);
    Switch(SliderGroup, isWar && isSelected);
    Switch(flagsGroup, war == Active);
    Switch(CCGroup, isSelected);
}

} // namespace orvanta
