/*
 * Declares the data that lets seasonal decorations shed particles: one component lists particle
 * systems with their start flag, and a view controller lists transforms, each tagged with a
 * season. The describe macros expose these fields to reflection by name, so a new field must be
 * added there too before it can be found that way.
 */
#pragma once

#include "engine/draw/Fwd.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

enum class TRASH_TYPE_ENUM : int32_t { EMPTY = 0, HELLOWEEN = 1, NEWYEAR = 2 };
BOOST_DESCRIBE_ENUM(TRASH_TYPE_ENUM, EMPTY, HELLOWEEN, NEWYEAR)

struct TrashPS {
    Handle<ParticleSystem> PS;
    bool EmitOnStart = false;
    float GetNextParticleSpawnInterval() const; // seconds
};
BOOST_DESCRIBE_STRUCT(TrashPS, (), (PS, EmitOnStart))

class TrashParamHolder : public Component { // the particle systems that all decorations of one season share
public:
    using TRASH_TYPE_ENUM = orvanta::TRASH_TYPE_ENUM;
    ~TrashParamHolder() override;
    std::vector<TrashPS> TrashPS_Arr;
    BOOST_DESCRIBE_CLASS(TrashParamHolder, (Component), (TrashPS_Arr), (), ())
};

struct TrashPsEmitGroup {
    // The braces start it at 0, which is EMPTY, until a season is set.
    TRASH_TYPE_ENUM TrashTypeEnum{};
    Handle<Transform> RootTr;
};
BOOST_DESCRIBE_STRUCT(TrashPsEmitGroup, (), (TrashTypeEnum, RootTr))

class TrashViewController : public EffectsControllerBase { // marks where a seasonal decoration sheds debris
public:
    ~TrashViewController() override;
    std::vector<TrashPsEmitGroup> TrashPsEmitGroupList;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    BOOST_DESCRIBE_CLASS(TrashViewController, (EffectsControllerBase), (TrashPsEmitGroupList), (), ())
};

} // namespace orvanta
