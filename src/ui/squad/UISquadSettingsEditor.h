#pragma once

#include "sync/records/SquadType.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Badge;
class InputProxy;
class UIBadgeWidget;
class ZoText;

// What a squad is told apart by and who may join it, for new squads and for changes: badge, type, needed fame and
// words.
class UISquadSettingsEditor : public UIBase {
public:
    static constexpr int32_t INCREMENT_STEP = 100, MAX_FAME = 4000;

    ~UISquadSettingsEditor() override;
    void OnEnable() override;

    // Without a badge it takes a new one.
    void Setup(SquadType type, int32_t minFame, std::string_view description, const Ref<Badge>& own);
    SquadType Type() const { return _type; }
    int32_t MinFame() const { return _minFame; }
    std::string Description() const;
    Ref<Badge> ChosenBadge() const;
    static std::string ControlText(const std::string& text, int32_t most); // runs of blanks become one

    Handle<ZoText> SquadTypeSprite, SquadMinFameSprite;
    Handle<ZoText> DescriptionLabel, BadgeLabel, TypeLabel, MinFameLabel;
    Handle<UIBadgeWidget> BadgeEdit;
    Handle<InputProxy> DescriptionInput;

    void NextBadgeClicked() { StepBadge(1); }
    void PreviousBadgeClicked() { StepBadge(-1); }
    void NextSquadTypeClicked() { StepType(1); }
    void PreviousSquadTypeClicked() { StepType(-1); }
    void NextFamePointsClicked() { ChangeMinFame(INCREMENT_STEP); }
    void PreviousFamePointsClicked() { ChangeMinFame(-INCREMENT_STEP); }

private:
    void StepBadge(int32_t step);
    void StepType(int32_t step);
    void ChangeMinFame(int32_t change);
    void SetType(SquadType type);
    void SetMinFame(int32_t fame);
    void ShowBadge(const Ref<Badge>& badge) const;
    std::string ControlDescription(const std::string& text) const;

    SquadType _type{};
    int32_t _minFame = 0;
    int32_t _badgeIndex = 0; // steps away from the squad's own badge
    Ref<Badge> _own;
    BOOST_DESCRIBE_CLASS(UISquadSettingsEditor, (UIBase),
                         (SquadTypeSprite, SquadMinFameSprite, DescriptionLabel, BadgeLabel, TypeLabel, MinFameLabel,
                          BadgeEdit, DescriptionInput, NextBadgeClicked, PreviousBadgeClicked, NextSquadTypeClicked,
                          PreviousSquadTypeClicked, NextFamePointsClicked, PreviousFamePointsClicked),
                         (), ())
};

} // namespace orvanta
