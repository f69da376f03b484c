#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Animation;
class Renderer;

// Small components by which map objects find the parts of their models.

class ObjectProperties : public Component { // of older models
public:
    ~ObjectProperties() override;

    Handle<Transform> MainTransform, RotationTransform, VerticalRotationTransform;

    BOOST_DESCRIBE_CLASS(ObjectProperties, (Component), (MainTransform, RotationTransform, VerticalRotationTransform),
                         (), ())
};

class DamageProperties : public Component { // the more damage, the more of its effects are on
public:
    ~DamageProperties() override;

    std::vector<Handle<Transform>> DamageEffects;

    void TurnOffAllEffectTransforms() { ShowLevel(0); }
    void TurnOnEffectsByValue(float value); // 0 to 1

private:
    void ShowLevel(int32_t level);

    int32_t m_currentDamageLevel = 0;

    BOOST_DESCRIBE_CLASS(DamageProperties, (Component), (DamageEffects), (), ())
};

class UnitHPColor : public Component { // the colour of its bar, in place of its side's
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

class BubbleOffsetTransform : public Component { // the object's bubbles follow this part
public:
    ~BubbleOffsetTransform() override;

    Handle<Transform> BubbleTransform;

    BOOST_DESCRIBE_CLASS(BubbleOffsetTransform, (Component), (BubbleTransform), (), ())
};

class SelectionWidthHeight : public Component { // the plate under the selected object, in place of its footprint
public:
    ~SelectionWidthHeight() override;

    float Width = 0, Height = 0;
    Vector3 Offset;

    BOOST_DESCRIBE_CLASS(SelectionWidthHeight, (Component), (Width, Height, Offset), (), ())
};

class BuildsiteHideTransform : public Component { // parts that are not seen under construction
public:
    ~BuildsiteHideTransform() override;

    std::vector<Handle<Transform>> HideUnhideTransformsArray;

    void Hide() { HideUnhideAll(/*unhide=*/false); }
    void UnHide() { HideUnhideAll(/*unhide=*/true); }
    void HideUnhideAll(bool unhide);

    BOOST_DESCRIBE_CLASS(BuildsiteHideTransform, (Component), (HideUnhideTransformsArray), (), ())
};

class BuildsiteProperties : public Component { // the clips of a building site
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

class SpaceportHeight : public Component { // the cells that a large building covers, in place of its footprint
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

class MaterialEffectObjectSet : public Component { // the renderers that each material effect applies to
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
