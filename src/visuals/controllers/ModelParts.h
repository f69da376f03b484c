#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Animation;
class Renderer;

// Small components by which map objects find the parts of their models.

// Stands on older models.
class ObjectProperties : public Component {
public:
    ~ObjectProperties() override;

    Handle<Transform> MainTransform, RotationTransform, VerticalRotationTransform;

    BOOST_DESCRIBE_CLASS(ObjectProperties, (Component), (MainTransform, RotationTransform, VerticalRotationTransform),
                         (), ())
};

// Switches on more of its effects the more damage there is.
class DamageProperties : public Component {
public:
    ~DamageProperties() override;

    std::vector<Handle<Transform>> DamageEffects;

    void TurnOffAllEffectTransforms() { ShowLevel(0); }
    // The value runs from 0 to 1.
    void TurnOnEffectsByValue(float value);

private:
    void ShowLevel(int32_t level);

    int32_t m_currentDamageLevel = 0;

    BOOST_DESCRIBE_CLASS(DamageProperties, (Component), (DamageEffects), (), ())
};

// Gives the unit's bar a colour in place of its side's.
class UnitHPColor : public Component {
public:
    ~UnitHPColor() override;

    Color HPColor;

    BOOST_DESCRIBE_CLASS(UnitHPColor, (Component), (HPColor), (), ())
};

class ReferenceHolder : public Component {
public:
    ~ReferenceHolder() override;

    Handle<SceneObject> Reference;

    BOOST_DESCRIBE_CLASS(ReferenceHolder, (Component), (Reference), (), ())
};

// Marks the part that the object's bubbles follow.
class BubbleOffsetTransform : public Component {
public:
    ~BubbleOffsetTransform() override;

    Handle<Transform> BubbleTransform;

    BOOST_DESCRIBE_CLASS(BubbleOffsetTransform, (Component), (BubbleTransform), (), ())
};

// Gives the size of the plate under the selected object, in place of its footprint.
class SelectionWidthHeight : public Component {
public:
    ~SelectionWidthHeight() override;

    float Width = 0, Height = 0;
    Vector3 Offset;

    BOOST_DESCRIBE_CLASS(SelectionWidthHeight, (Component), (Width, Height, Offset), (), ())
};

class BuildsiteHideTransform : public Component {
public:
    ~BuildsiteHideTransform() override;

    std::vector<Handle<Transform>> HideUnhideTransformsArray;

    void Hide() { HideUnhideAll(/*unhide=*/false); }
    void UnHide() { HideUnhideAll(/*unhide=*/true); }
    void HideUnhideAll(bool unhide);

    BOOST_DESCRIBE_CLASS(BuildsiteHideTransform, (Component), (HideUnhideTransformsArray), (), ())
};

class BuildsiteProperties : public Component {
public:
    ~BuildsiteProperties() override;

    Handle<Animation> AnimationItem;
    std::string FirstStageDeployAnimation;
    std::vector<std::string> FirstStageWorkAnimations;
    int32_t FirstStageWorkAnimationCountToPlay = 2;
    std::string SecondStageDeployAnimation;
    std::vector<std::string> SecondStageWorkAnimations;
    std::string MoveBeamsDownAnimation, MoveBeamsUpAnimation, SecondStageWaitAnimation;
    Handle<SceneObject> DustEffectRootMid, DustEffectRootBig;

    BOOST_DESCRIBE_CLASS(BuildsiteProperties, (Component),
                         (AnimationItem, FirstStageDeployAnimation, FirstStageWorkAnimations,
                          FirstStageWorkAnimationCountToPlay, SecondStageDeployAnimation, SecondStageWorkAnimations,
                          MoveBeamsDownAnimation, MoveBeamsUpAnimation, SecondStageWaitAnimation, DustEffectRootMid,
                          DustEffectRootBig),
                         (), ())
};

// Tells the cells that a large building covers, in place of its footprint.
class SpaceportHeight : public Component {
public:
    ~SpaceportHeight() override;

    int32_t Width = 0, OffsetX = 0, Height = 0, OffsetY = 0;
    std::vector<Vector2> Excluded;
    Vector3 PositionOffset;

    BOOST_DESCRIBE_CLASS(SpaceportHeight, (Component), (Width, OffsetX, Height, OffsetY, Excluded, PositionOffset), (),
                         ())
};

class SpaceportStorageRopesSetter : public Component {
public:
    ~SpaceportStorageRopesSetter() override;

    Handle<SceneObject> RopeObject;

    void SetAirShipRope(bool enable);

    BOOST_DESCRIBE_CLASS(SpaceportStorageRopesSetter, (Component), (RopeObject), (), ())
};

class MaterialEffectObjectSet : public Component {
public:
    ~MaterialEffectObjectSet() override;

    std::vector<Handle<Renderer>> m_boost, m_higlight, m_damaged, m_freeze;

    BOOST_DESCRIBE_CLASS(MaterialEffectObjectSet, (Component), (m_boost, m_higlight, m_damaged, m_freeze), (), ())
};

class FillStages : public Component {
public:
    ~FillStages() override;

    BOOST_DESCRIBE_CLASS(FillStages, (Component), (), (), ())
};

} // namespace orvanta
